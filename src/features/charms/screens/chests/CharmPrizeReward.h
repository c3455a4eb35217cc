#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Canvas;
class Label;
} // namespace Engine

namespace Tessarine {

class CharmDescription;
class CharmsSetWidget;
class FadeCanvasGroup;
class RewardMoment;
class SurpriseLootDescription;
class TreasureChest;

/// The dialog in which a chest is tapped open. It takes the chest from its owner, and destroys it in the end.
///
/// It has a set's row award the bonus charm; any other prize is for the owner to grant.
class CharmPrizeReward : public Engine::Component {
public:
    using ChestHandle = Engine::Handle<TreasureChest>;

    static void Describe(Engine::Fields<CharmPrizeReward>& fields);

    /// Whether the charm is new is decided here, so it may be granted at any time afterwards.
    void Load(const CharmDescription* charm, ChestHandle chest);
    void Load(const SurpriseLootDescription& loot, ChestHandle chest);
    void Load(Engine::Handle<CharmsSetWidget> setWidget, const std::string& charmKey, ChestHandle chest);

    void OnChestClicked();
    void OnCloseButtonClicked();

    Engine::Event<> OnPrizeRevealed;

private:
    enum class Stage { Waiting, Opening, Revealed, Closing };

    void UpdateChest(ChestHandle chest);
    void OnBackButtonPress();
    Engine::Routine OpenChest();
    void OnChestOpened();
    void CheckDownloads() const;
    Engine::Routine CollectAndLeave();

    Engine::Handle<Engine::Label> descriptionText;
    Engine::Handle<Engine::Label> charmNameText;
    Engine::Handle<Engine::Label> tapToOpenText;
    /// Its button takes the tap.
    ObjectHandle treasureChestAnchor;
    ObjectHandle closeButtonGO;
    ObjectHandle specialCharmEffects;
    ObjectHandle regularCharmEffects;
    Engine::Vec3 treasureChestObjectScale{1};
    ObjectHandle explosionEffect;
    Engine::Handle<Engine::Canvas> canvas;
    float moveTime = 0.5f;
    ObjectHandle errorDialogPrefab;
    /// These two may be absent.
    Engine::Handle<RewardMoment> rewardMoment;
    Engine::Handle<FadeCanvasGroup> fadeForegroundCanvas;

    ChestHandle treasureChest;
    Engine::Handle<CharmsSetWidget> charmSetWidget;
    const CharmDescription* charmPrize = nullptr;
    bool isNewCharm = false;
    Stage stage = Stage::Waiting;
};

} // namespace Tessarine
