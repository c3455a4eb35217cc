#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Animator;
class Image;
class Label;
} // namespace Engine

namespace Tessarine {

class IInventoryItem;
class InventoryItem;

/// Shows how much of a currency the player holds, with a button that leads to the store.
class CurrencyWidget : public Engine::Component {
public:
    static void Describe(Engine::Fields<CurrencyWidget>& fields);

    /// The newest of the widgets that have run; false when there is none.
    static Engine::Handle<CurrencyWidget> LastInstance();

    /// Keeps the old balance on show, so that it can jump with the collect animation.
    void DisableUpdates(bool disable);
    /// Ends by showing the balance and following it again.
    void PlayCollectAnimation();
    void EnableAddButton(bool enable);
    void OnClick();
    void SetCurrencyText(int value);
    void SetCurrencyTextToCurrent();

private:
    void OnFirstRun() override;
    void HandleOnInventoryChanged(const IInventoryItem* item, int quantity);
    Engine::Routine Collect();

    /// Keeps the template's icon in place of the currency's own.
    bool staticIcon = false;
    InventoryItem* Currency = nullptr;
    Engine::Handle<Engine::Label> QuantityLabel;
    Engine::Handle<Engine::Image> CurrencyIcon;
    Engine::Handle<Engine::SceneObject> AddButton;
    Engine::Handle<Engine::Animator> CollectionAnimator;
    bool updatesDisabled = false;
};

} // namespace Tessarine
