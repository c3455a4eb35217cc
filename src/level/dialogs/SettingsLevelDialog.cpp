/*
 * Holds the level paused while showing its objective, and leads to the question about quitting.
 * Whoever opens the dialog must set levelDescription before the first run, which dereferences it
 * unchecked. The first run begins the pause and OnDestroy ends it, whichever way the dialog goes.
 * Leaving the level is the confirmation dialog's work.
 */
#include "level/dialogs/SettingsLevelDialog.h"

#include "app/App.h"
#include "app/ITimeScaleManager.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/localization/ILocalizer.h"
#include "content/levels/LevelDescription.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "level/LevelQueries.h"
#include "level/dialogs/QuitConfirmationDialog.h"
#include "level/objective/ObjectiveAnimation.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

void SettingsLevelDialog::Describe(Engine::Fields<SettingsLevelDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("QuitButton", &SettingsLevelDialog::QuitButton);
    fields.Add("QuitConfirmationDialogPrefab", &SettingsLevelDialog::QuitConfirmationDialogPrefab);
    fields.Add("levelNumber", &SettingsLevelDialog::levelNumber);
    fields.Add("description", &SettingsLevelDialog::description);
    fields.Add("objectiveAnimation", &SettingsLevelDialog::objectiveAnimation);
    fields.Method("OnPlayClick", &SettingsLevelDialog::OnPlayClick);
    fields.Method("OnQuitClick", &SettingsLevelDialog::OnQuitClick);
}

void SettingsLevelDialog::OnFirstRun()
{
    const LevelDescription& level = *levelDescription;
    objectiveAnimation->levelDescription = &level;
    App::Localizer().UpdateTextWithString(*levelNumber,
                                          IsDailyChallenge(level) ? level.Title() : LevelNumberText(level));
    App::Localizer().UpdateTextWithString(*description, level.GenerateGoalsAndLimitsString());
    // The dialog makes no sense without its level, so it goes too, and its destruction ends the
    // pause.
    App::EventManager().RegisterListenerForEvent<Events::LevelUnloaded>(this, [this](auto&) { Destroy(Owner()); });
    App::TimeScaleManager().PauseBegin(this);
    hasPaused = true;
    // Before the first win there is no map to quit to.
    QuitButton->SetInteractable(Progress().HasWonLevel(0));
}

void SettingsLevelDialog::OnDestroy()
{
    // A dialog destroyed before its first run has begun no pause and must not end one.
    if (hasPaused) {
        App::TimeScaleManager().PauseEnd(this);
    }
}

void SettingsLevelDialog::OnQuitClick()
{
    // This dialog stays open beneath the question, so a player who cancels comes back to it with
    // the level still paused.
    const auto question = DialogManager::Instance()->ShowDialog<QuitConfirmationDialog>(QuitConfirmationDialogPrefab);
    // Uncovered, the panel would come back for a moment before the clouds close.
    question->OnQuit.Add(this, [this] { Owner().FindChild("Panel")->SetActive(false); });
}

} // namespace Tessarine
