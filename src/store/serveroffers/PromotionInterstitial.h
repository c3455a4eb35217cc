#pragma once

#include <memory>

#include "engine/core/Event.h"
#include "ui/dialogs/Dialog.h"

namespace Engine {
class Image;
class Label;
} // namespace Engine

namespace Tessarine {

class Promotion;

/// Shows a promotion's picture as large as the screen allows, and tells the promotion of a tap or a close.
class PromotionInterstitial : public Dialog {
public:
    static void Describe(Engine::Fields<PromotionInterstitial>& fields);

    /// The promotion must have its picture.
    void Setup(std::shared_ptr<Promotion> shown);
    void HandleClick();
    void HandleClose();
    void OnCloseClick() override { HandleClose(); }

    /// Someone else has destroyed the dialog before the player answered.
    Engine::Event<> OnAbandoned;

private:
    void OnResized() override { FitPicture(); }
    void OnDestroy() override;

    void FitPicture();
    void Answer(void (Promotion::*handler)());

    Engine::Handle<Engine::Image> ad;
    /// May be absent.
    Engine::Handle<Engine::Label> priceText;
    /// Null once the player has answered.
    std::shared_ptr<Promotion> promotion;
};

} // namespace Tessarine
