/*
 * Fills in the dialog after a lost level and handles its two buttons. The base class initializes
 * first, and then the reason for the loss decides which picture and text are shown. Both buttons
 * go through the base class's one-press guard, so a single press settles whether the player goes
 * back to the map or tries again.
 */
#include "level/dialogs/LosePostGameDialog.h"

#include "app/localization/LocalText.h"
#include "content/maps/LossDescriptions.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "profile/meta/DynamicDifficulty.h"
#include "store/lives/Lives.h"

namespace Tessarine {

void LosePostGameDialog::Describe(Engine::Fields<LosePostGameDialog>& fields)
{
    using Self = LosePostGameDialog;
    fields.Base<GameOverDialog>();
    fields.Add("butterFliesEscapedGraphic", &Self::butterFliesEscapedGraphic);
    fields.Add("objectiveStatusText", &Self::objectiveStatusText);
    fields.Add("lostHeart", &Self::lostHeart);
    fields.Add("lossText", &Self::lossText);
    fields.Method("HandleBackButtonClicked", &Self::HandleBackButtonClicked);
    fields.Method("HandleTryAgainButton", &Self::HandleTryAgainButton);
}

void LosePostGameDialog::Initialize()
{
    GameOverDialog::Initialize();
    DynamicDifficulty::Instance().LoadDynamicDifficulty(currentLevel);
    const bool haveButterfliesEscaped = lossReason == LossDescriptions::ButterfliesEscaped();
    lostHeart->Owner().SetActive(!haveButterfliesEscaped && Lives::IsOneAtStake());
    butterFliesEscapedGraphic->SetActive(haveButterfliesEscaped);
    // Running out of time swaps the text but keeps the heart if a life was at stake, whereas
    // escaped butterflies replace both. For other reasons this method leaves the two texts as they
    // were.
    if (haveButterfliesEscaped || lossReason == LossDescriptions::OutOfTime()) {
        objectiveStatusText->SetActive(false);
        lossText->Owner().SetActive(true);
        lossText->SetText(Localized(lossReason->GetUserFacingLossStringID()));
    }
}

void LosePostGameDialog::HandleBackButtonClicked()
{
    HandleButtonClickedWithAction([this] { CloseThenReturnToMap(false); });
}

void LosePostGameDialog::HandleTryAgainButton()
{
    HandleButtonClickedWithAction([this] { ReplayLevel(); });
}

} // namespace Tessarine
