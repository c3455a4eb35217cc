#pragma once

#include "ui/dialogs/Dialog.h"

#include <functional>

namespace Tessarine {

class IOffer;

/// Lists the items of a reward, or marks it as collected.
class RewardBundleWidget : public Engine::Component {
public:
    static void Describe(Engine::Fields<RewardBundleWidget>& fields);

    void Setup(const IOffer* offer, bool showCompleted);

private:
    /// Carries a StoreConfirmationCell.
    Engine::Handle<Engine::SceneObject> ItemCellPrefab;
    Engine::Handle<Engine::SceneObject> cellsTransform;
    /// May be absent.
    Engine::Handle<Engine::SceneObject> completedContainer;
};

/// Presents a reward that the player has just been given.
class RewardDialog : public Dialog {
public:
    static void Describe(Engine::Fields<RewardDialog>& fields);

    void Initialize(const IOffer* offer, std::function<void()> onDismissed);
    void OnCloseClick() override;

private:
    Engine::Handle<RewardBundleWidget> rewardWidget;
    std::function<void()> dismissAction;
};

} // namespace Tessarine
