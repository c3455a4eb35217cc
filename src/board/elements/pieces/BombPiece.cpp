/*
 * Shows a bomb's countdown and raises its danger signs as the count falls. The count comes from a
 * model sequencer, whose change event calls SetDetonationCount; that stores it, updates the label
 * and picks the effects.
 */
#include "board/elements/pieces/BombPiece.h"

#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "board/elements/pieces/DangerSigns.h"
#include "board/model/BombModelSequencer.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/TextRenderer.h"

namespace Tessarine::View {

using namespace Engine;

namespace {
/// Light enough to be read on the dark dial.
constexpr Color FUSE_RED{1, 0.27f, 0.25f, 1};
} // namespace

void BombPiece::Describe(Fields<BombPiece>& fields)
{
    fields.Base<ViewPiece>();
    fields.Add("countdownParticles", &BombPiece::countdownParticles);
    fields.Add("contentPrefab", &BombPiece::contentPrefab);
    fields.Add("ShakeIntensity", &BombPiece::shakeIntensity);
    fields.Add("DetonationCount", &BombPiece::DetonationCount);
    fields.Add("WarningCount", &BombPiece::WarningCount);
}

std::unique_ptr<Model::IModelSequencer> BombPiece::CreateSequencer() const
{
    return std::make_unique<Model::BombModelSequencer>(DetonationCount);
}

// Leaves the old sequencer before joining the new one, so only one feeds the count. Null just
// detaches.
void BombPiece::SetSequencer(Model::IModelSequencer* newSequencer)
{
    if (sequencer) {
        sequencer->OnCounterChanged.Remove(this, &BombPiece::SetDetonationCount);
    }
    sequencer = newSequencer;
    if (sequencer) {
        sequencer->OnCounterChanged.Add(this, &BombPiece::SetDetonationCount);
    }
}

void BombPiece::OnFirstRun()
{
    ViewPiece::OnFirstRun();
    if (contentPrefab && BaseGem) {
        countdownLabel = Instantiate(contentPrefab, BaseGem)->FindInChildren<TextRenderer>();
    }
    SetDetonationCount(sequencer ? sequencer->GetCurrentCount() : DetonationCount);
    // Needed although SetDetonationCount also shows the count: that returns early when the number
    // is unchanged, which would leave the new label unwritten.
    ShowCount();
}

void BombPiece::SetDetonationCount(int count)
{
    if (std::exchange(DetonationCount, count) == count) {
        return;
    }
    ShowCount();
    // With a WarningCount of 3, a count of 4 is calm, while 3, 2 and 1 tremble with particles and
    // sound. At 0 the sound is left out.
    if (count > WarningCount) {
        DangerSigns::Calm(*this);
    } else {
        DangerSigns::Tremble(*this, shakeIntensity, DangerSigns::UNEASY_SPEED);
        if (countdownParticles) {
            countdownParticles->SetActive(true);
        }
        if (count > 0) {
            Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_FROSTBLOOM_COUNTDOWN, Owner());
        }
    }
    // Comes after Calm, which clears the tag: with a WarningCount of 0, a count of 1 would
    // otherwise lose its alarm.
    if (count <= 1) {
        DangerSigns::RaiseAlarm(*this);
    }
}

void BombPiece::HideLabel()
{
    if (countdownLabel) {
        countdownLabel->Owner().SetActive(false);
    }
}

void BombPiece::ShowCount()
{
    if (countdownLabel) {
        countdownLabel->SetText(std::to_string(DetonationCount));
        countdownLabel->SetColor(DetonationCount > WarningCount ? Color::White() : FUSE_RED);
    }
}

void BombPiece::OnDestroyedByGame()
{
    // Takes the alarm tag off, so that a destroyed bomb doesn't keep the cell outlines pulsing.
    DangerSigns::Calm(*this);
}

} // namespace Tessarine::View
