#pragma once

#include <functional>

#include "engine/scene/SceneObject.h"
#include "ui/dialogs/Dialog.h"

namespace Engine {
class Label;
}

namespace Tessarine {

class ConstellationDescription;
class PowerFormula;
class RecipeDescription;
class RewardEgg;

namespace Ui {

class ConstellationRewardItemCell;

/// Presents a completed constellation: its art, and the recipe that it unlocks or else its rewards.
class ConstellationCompleteDialog : public Dialog {
public:
    /// Who grants the completion pack. The panel does so itself, together with its commit.
    enum class Payer { Dialog, Opener };

    static void Describe(Engine::Fields<ConstellationCompleteDialog>& fields);

    /// The recipe that makes the item; null if there is none.
    static const RecipeDescription* FindRecipeDescription(const Engine::Asset* item);

    void Initialize(const ConstellationDescription& description, std::function<void()> onDismissed,
                    Payer packPayer = Payer::Dialog);
    bool HasConstellationCompleteRewards() const;

    /// Only the first press counts.
    void OnDismissClicked();
    void OnCloseClick() override { OnDismissClicked(); }

private:
    void OnDestroy() override;
    void LoadImagePrefab(const std::string& conceptId);
    void OnImagePrefabLoaded(const std::string& conceptId, ObjectHandle asset);
    void MakeCardPassive();
    void PopulateStarCount();
    void PopulateUnlockItem();
    void NameUnlockedItem();
    const RecipeDescription* UnlockedRecipe() const;

    Engine::Handle<Engine::Label> titleText;
    Engine::Handle<Engine::Label> nameText;
    Engine::Handle<Engine::Label> bodyText;
    Engine::Handle<Engine::Label> unlockNameText;
    Engine::Handle<PowerFormula> powerFormula;
    Engine::Handle<Engine::Label> starCountText;
    bool showUnlockNameInBodyText = false;
    ObjectHandle imageContainer;
    Engine::Handle<ConstellationRewardItemCell> rewardCellPrefab;
    Engine::Handle<RewardEgg> rewardEggPrefab;
    ObjectHandle GodRay;
    /// Both count from the ray's parent.
    Engine::Vec3 BoostUnlockGodRayPosition{};
    Engine::Vec3 ItemUnlockGodRayPosition{};
    ObjectHandle IconAwardContainer;

    const ConstellationDescription* constellationDescription = nullptr;
    std::function<void()> dismissAction;
    Payer payer = Payer::Dialog;
    /// Asked for or held; empty after a failure.
    std::string artConceptId;
    ObjectHandle art;
};

} // namespace Ui
} // namespace Tessarine
