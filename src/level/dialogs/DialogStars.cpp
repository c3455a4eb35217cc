/*
 * Shows a row of stars, either at once or filling one after another in a routine. The objects in
 * Stars mean different things by mode: on an objective banner an active one is a star earned,
 * otherwise it is one still waiting.
 */
#include "level/dialogs/DialogStars.h"

#include <fmt/format.h>

#include "audio/SoundManager.h"
#include "content/levels/LevelDescription.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

void DialogStars::Describe(Engine::Fields<DialogStars>& fields)
{
    fields.Add("Stars", &DialogStars::Stars);
    fields.Add("FillAnim", &DialogStars::FillAnim);
    fields.Add("Particles", &DialogStars::Particles);
    fields.Add("IsObjectiveBanner", &DialogStars::IsObjectiveBanner);
    fields.Add("delayAtStart", &DialogStars::delayAtStart);
    fields.Add("delayBetweenStars", &DialogStars::delayBetweenStars);
}

void DialogStars::InitializeToMaxEarnedForLevel(const LevelDescription& level)
{
    SetNumberOfStars(Progress().GetStarsEarnedForLevel(level.SceneFilename));
}

void DialogStars::SetNumberOfStars(int number)
{
    if (IsObjectiveBanner) {
        DisplayStarsNoAnimation(number);
        return;
    }
    for (size_t index = 0; index < Stars.size(); ++index) {
        // With three stars and a number of 2, only the third is active; with 0 all are. The cmp
        // functions compare int with size_t correctly even for a negative number.
        Stars[index]->SetActive(std::cmp_greater_equal(index, number));
    }
}

void DialogStars::DisplayStarsNoAnimation(int number)
{
    // This only switches stars on, so a lower number does not hide those already shown.
    for (size_t index = 0; index < Stars.size() && std::cmp_less(index, number); ++index) {
        Stars[index]->SetActive(true);
    }
}

void DialogStars::AnimateStarsEarned(int number)
{
    // The choir has a sound for zero stars too, so it plays before the test.
    Kestro::Audio::PlaySound(fmt::format("Play_CatChoir_Stars_{}", number));
    if (number > 0) {
        StartRoutine(FillStars(number));
    }
}

Engine::Routine DialogStars::FillStars(int number)
{
    co_await Engine::Seconds(delayAtStart);
    // All particles go off first, so that FillStar can switch each on in its turn.
    for (const auto& particles : Particles) {
        UIUtils::SafeSetActive(particles, false);
    }
    for (size_t index = 0; FillAnim && index < Stars.size() && std::cmp_less(index, number); ++index) {
        FillStar(index);
        co_await Engine::Seconds(delayBetweenStars);
    }
}

void DialogStars::FillStar(size_t index)
{
    if (const auto animator = Stars[index]->Find<Engine::Animator>()) {
        animator->SetEnabled(true);
        animator->SetTrigger("animate");
        Kestro::Audio::PlaySound(fmt::format("Play_LastHurrah_StarFill_{}", index + 1));
    }
    // There may be fewer particles than stars.
    if (index < Particles.size()) {
        UIUtils::SafeSetActive(Particles[index], true);
    }
}

} // namespace Tessarine
