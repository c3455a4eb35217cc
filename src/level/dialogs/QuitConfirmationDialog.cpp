#include "level/dialogs/QuitConfirmationDialog.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "board/view/ViewBoard.h"
#include "content/levels/CampaignList.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "profile/IMetagame.h"

namespace Tessarine {

void QuitConfirmationDialog::Describe(Engine::Fields<QuitConfirmationDialog>& fields)
{
    using Self = QuitConfirmationDialog;
    fields.Base<Dialog>();
    fields.Add("descriptionText", &Self::descriptionText);
    fields.Add("lossAversionText", &Self::lossAversionText);
    fields.Add("buttonWithHeart", &Self::buttonWithHeart);
    fields.Add("buttonNoHeart", &Self::buttonNoHeart);
    fields.Method("OnQuitClick", &Self::OnQuitClick);
    fields.Method("OnCancelClick", &Self::OnCancelClick);
}

void QuitConfirmationDialog::OnFirstRun()
{
    const Meta::IMetagame& metagame = App::LocalPlayer().Metagame();
    const bool isFree = metagame.IsInfiniteLivesActiveThisGame();
    buttonWithHeart->SetActive(!isFree);
    buttonNoHeart->SetActive(isFree);
    descriptionText->SetText(App::Localizer().GetLocalizedString(isFree ? DescriptionNoLifeLost : DescriptionNormal));

    const bool resetsProgress = metagame.ActiveCampaign()->ResetProgressionOnLoss;
    descriptionText->Owner().SetActive(!resetsProgress);
    lossAversionText->Owner().SetActive(resetsProgress);
}

void QuitConfirmationDialog::OnQuitClick()
{
    if (!IsClosing()) {
        shouldQuit = true;
        Close();
    }
}

void QuitConfirmationDialog::OnDestroy()
{
    if (!shouldQuit || !Engine::World::Instance().IsPlaying()) {
        return;
    }
    const auto board = View::ViewBoard::Instance();
    App::EventManager().SendEvent(Events::PlayerQuitLevel{board ? board->TheLevelDescription : nullptr});
    App::LocalPlayer().Metagame().MapFromEndOfLevel(false);
}

} // namespace Tessarine
