/*
 * Builds a sheet from a template, fills in its labels and passes one answer to the caller. Both
 * buttons and the back key lead to Answer, which ignores presses until the canvas group is
 * interactable. The first press after that takes the callback, starts the outro and calls back
 * before the object is destroyed.
 */
#include "standins/phone/PaymentSheet.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/InputCover.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "standins/phone/SystemStrings.h"

namespace StandIns {

namespace {

// The time the Outro animation has before the object is destroyed.
constexpr float SECONDS_TO_LEAVE = 0.25f;

} // namespace

void PaymentSheet::Ask(const std::string& title, const std::string& price, std::string_view language, Callback onAnswer)
{
    const Engine::Handle<Engine::SceneObject> object = Engine::Instantiate(Engine::LoadTemplate("PaymentSheet"));
    object->SetName("PaymentSheet");
    object->KeepAcrossScenes();
    const auto write = [&](std::string_view label, const std::string& text) {
        object->FindDescendant(label)->Find<Engine::Label>()->SetText(text);
    };
    write("Title", title);
    write("Price", price);
    write("Note", SystemString("payment_demo_text", language));
    write("PayButton/Text", SystemString("payment_buy_btn_text", language));
    write("DeclineButton/Text", SystemString("payment_cancel_btn_text", language));

    PaymentSheet* sheet = object->Add<PaymentSheet>().Get();
    sheet->onAnswer = std::move(onAnswer);
    object->FindDescendant("PayButton")->Find<Engine::Button>()->Clicked.Add(sheet, [sheet] { sheet->Answer(true); });
    const auto decline = [sheet] { sheet->Answer(false); };
    object->FindDescendant("DeclineButton")->Find<Engine::Button>()->Clicked.Add(sheet, decline);
    object->Find<Engine::InputCover>()->BackPressed.Add(sheet, decline);
}

void PaymentSheet::Answer(bool isPaying)
{
    // What is pressed before the sheet has come was meant for the game.
    const bool isReady = Owner().Find<Engine::CanvasGroup>()->IsInteractable();
    // An early press leaves onAnswer in place, so the sheet can still be answered; a second press
    // finds it empty and returns.
    const Callback callback = isReady ? std::exchange(onAnswer, {}) : Callback();
    if (!callback) {
        return;
    }
    // The game goes on at once, while the sheet is still sliding away.
    Owner().Find<Engine::InputCover>()->SetEnabled(false);
    Owner().Find<Engine::Animator>()->Play("Outro");
    // Unscaled, so the sheet goes away even if the game's time is stopped.
    Engine::Tween::After(Owner(), SECONDS_TO_LEAVE, [this] { Engine::Destroy(Owner()); }).Unscaled();
    callback(isPaying);
}

} // namespace StandIns
