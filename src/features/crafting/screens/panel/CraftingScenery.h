// What moves behind the crafting panel's card: the sky, the storm, and the motes of the empty workshop.
#pragma once

#include "engine/scene/SceneObject.h"
#include "features/crafting/screens/CraftingSupport.h"

namespace Engine {
class Image;
}

namespace Tessarine {

class MultiStateUIGradient;

/// Shows what a recipe makes.
class RecipeBoostIcon : public Engine::Component {
public:
    static void Describe(Engine::Fields<RecipeBoostIcon>& fields);

    void SetBoost(const RecipeDescription& recipe);

private:
    Engine::Handle<Engine::Label> recipeName;
    Engine::Handle<Engine::Image> mainIcon;
};

/// Keeps an effect behind its object's children while that is active.
class EmptryCraftingEffectState : public Engine::Component {
public:
    static void Describe(Engine::Fields<EmptryCraftingEffectState>& fields);

private:
    void OnEnable() override;
    void OnDisable() override { Destroy(std::exchange(effect, {})); }

    Engine::Handle<Engine::SceneObject> effectPrefab;
    Engine::Handle<Engine::SceneObject> effect;
};

namespace Crafting {

/// The storm that a craft brews in: it shows the halo gems that went into it, and carries the results.
class CraftingStormController : public Engine::Component {
public:
    struct RecipeInputMapObject {
        static void Describe(Engine::Fields<RecipeInputMapObject>& fields);

        InventoryItem* item = nullptr;
        Descriptor* RecipeItem = nullptr;
    };

    static void Describe(Engine::Fields<CraftingStormController>& fields);

    /// The recipe's colours appear one after another.
    void PlayCraftingUse(const RecipeDescription& recipe);
    void HideAllGems();
    void ShowGemInProgress(const InventoryItem* item, bool show);
    /// One icon, or three for a recipe that yields three.
    void ShowResults(const RecipeDescription& recipe);

private:
    Engine::Routine StaggerGems(std::vector<Descriptor*> inputs);
    ObjectHandle GemOf(const InventoryItem* item) const;

    ObjectHandle BlueGemInProgress;
    ObjectHandle RedGemInProgress;
    ObjectHandle WhiteGemInProgress;
    ObjectHandle YellowGemInProgress;
    ObjectHandle GreenGemInProgress;
    ObjectHandle PurpleGemInProgress;
    ObjectHandle OrangeGemInProgress;
    std::vector<RecipeInputMapObject> RecipeInputMap;
    Engine::Handle<RecipeBoostIcon> CraftingResult1;
    Engine::Handle<RecipeBoostIcon> CraftingResult2;
    Engine::Handle<RecipeBoostIcon> CraftingResult3;
};

} // namespace Crafting

namespace Ui {

/// Colours the sky by the state of the lab, with lightning while a craft runs.
class CraftingBackgroundController : public Engine::Component {
public:
    static void Describe(Engine::Fields<CraftingBackgroundController>& fields);

    void SetCraftingStarted() { BlendTo(backgroundStateWorking); }
    void SetCraftingSelected() { BlendTo(backgroundStateSelected); }
    void SetCraftingFinished() { BlendTo(backgroundStateCollect); }
    void SetCraftingCollected() { BlendTo(backgroundStateEmpty); }
    void SetFlashEnabled(bool enabled);
    void SnapToCurrentState();

private:
    static constexpr const char* backgroundStateEmpty = "empty";
    static constexpr const char* backgroundStateSelected = "selected";
    static constexpr const char* backgroundStateWorking = "working";
    static constexpr const char* backgroundStateCollect = "collect";
    static constexpr const char* backgroundStateFlash = "flash";

    void OnEnable() override;
    void OnDisable() override { listening.Stop(); }

    void BlendTo(const std::string& look);
    Engine::Routine SnapNextFrame();
    Engine::Routine Flash();

    Engine::Handle<MultiStateUIGradient> gradient;
    float transitionDuration = 1.5f;
    float minPauseBetweenFlashes = 2;
    float maxPauseBetweenFlashes = 5;
    float flashInDuration = 0.1f;
    float flashOutDuration = 0.4f;

    Engine::RoutineHandle flashes;
    Crafting::Listening listening;
};

} // namespace Ui
} // namespace Tessarine
