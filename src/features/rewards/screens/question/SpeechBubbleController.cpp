/*
 * Shows a line of speech in a bubble that tweens in, stays for a while and tweens out. One tween
 * serves both directions: PlayTween swaps its ends when needed and returns its length, which Speak
 * uses to time its steps.
 */
#include "features/rewards/screens/question/SpeechBubbleController.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "ui/widgets/motion/UITween.h"

namespace Tessarine {

using Kestro::Audio::AudioEventList;
using Kestro::Audio::PlaySound;

void SpeechBubbleController::Describe(Engine::Fields<SpeechBubbleController>& fields)
{
    fields.Add("content", &SpeechBubbleController::content);
    fields.Add("textField", &SpeechBubbleController::textField);
    fields.Add("introTween", &SpeechBubbleController::introTween);
    fields.Add("defaultDuration", &SpeechBubbleController::defaultDuration);
}

void SpeechBubbleController::ShowSpeechBubble(std::string_view locKey, float duration)
{
    // An empty key leaves the bubble as it is. A duration of 0 stands for the default.
    if (!locKey.empty()) {
        App::Localizer().UpdateTextWithLocalizedString(*textField, locKey);
        StartRoutine(Speak(duration == 0 ? defaultDuration : duration));
    }
}

Engine::Routine SpeechBubbleController::Speak(float duration)
{
    content->SetActive(true);
    PlaySound(AudioEventList::PLAY_UI_QUESTIONOFTHEDAY_SPEECHBUBBLE_SHOW);
    co_await Engine::Seconds(PlayTween(true) + duration);

    PlaySound(AudioEventList::PLAY_UI_QUESTIONOFTHEDAY_SPEECHBUBBLE_HIDE);
    co_await Engine::Seconds(PlayTween(false));
    // The content goes off only after the closing tween, or that would not be seen.
    content->SetActive(false);
}

float SpeechBubbleController::PlayTween(bool forward)
{
    // The flag tells which way the ends now lie, so they are swapped only on a change of
    // direction. Opening twice in a row swaps nothing the second time.
    if (std::exchange(isTweenReversed, !forward) == forward) {
        std::swap(introTween->startVector, introTween->stopVector);
    }
    introTween->Restart();
    return introTween->time + introTween->delay;
}

} // namespace Tessarine
