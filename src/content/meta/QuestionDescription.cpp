#include "content/meta/QuestionDescription.h"

#include "app/localization/LocalText.h"
#include "features/charms/CharmDescription.h"
#include "features/rewards/loot/SurpriseLootTableDescription.h"

namespace Tessarine {

// Binds the questions, their campaigns and their schedule to the field names used in asset data,
// and looks up the texts that players read. The names in quotes are the stored ones and need not
// match the members, so changing one cuts existing data off from its member. The texts do not come
// from the bound source fields: they are found by string IDs made from the asset's name.
void QuestionDescription::Describe(Engine::Fields<QuestionDescription>& fields)
{
    fields.Add("_Key", &QuestionDescription::key);
    fields.Add("_Name", &QuestionDescription::sourceName);
    fields.Add("_Question", &QuestionDescription::sourceQuestion);
    fields.Add("PreferredAnswers", &QuestionDescription::PreferredAnswers);
}

std::string QuestionDescription::DisplayName() const
{
    // The ID follows the asset's name, not `Key()`: an asset named "Pets" needs the string
    // "Pets_Name", even if its key differs. Renaming the asset therefore means renaming its
    // strings.
    return Localized(GenerateNameStringID());
}

std::string QuestionDescription::Question() const
{
    return Localized(GenerateQuestionStringID());
}

void QuestionListDescription::Describe(Engine::Fields<QuestionListDescription>& fields)
{
    fields.Add("Title", &QuestionListDescription::Title);
    fields.Add("QuestionDescriptions", &QuestionListDescription::QuestionDescriptions);
}

void DailyChallengeCampaignStartDate::Describe(Engine::Fields<DailyChallengeCampaignStartDate>& fields)
{
    fields.Add("day", &DailyChallengeCampaignStartDate::day).Tunable();
    fields.Add("month", &DailyChallengeCampaignStartDate::month).Tunable();
    fields.Add("year", &DailyChallengeCampaignStartDate::year).Tunable();
}

void QuestionCampaignDescription::Describe(Engine::Fields<QuestionCampaignDescription>& fields)
{
    // The list and the loot table are pointers to assets of their own, while the start date is
    // held by value.
    fields.Add("campaign", &QuestionCampaignDescription::campaign);
    fields.Add("lootTable", &QuestionCampaignDescription::lootTable);
    fields.Add("startDate", &QuestionCampaignDescription::startDate).Tunable();
    fields.Add("loop", &QuestionCampaignDescription::loop).Tunable();
    fields.Add("campaignID", &QuestionCampaignDescription::campaignID);
}

void QuestionScheduleDescription::Describe(Engine::Fields<QuestionScheduleDescription>& fields)
{
    fields.Add("CampaignDescriptions", &QuestionScheduleDescription::CampaignDescriptions).Tunable();
    fields.Add("unlockAfterLevel", &QuestionScheduleDescription::unlockAfterLevel).Tunable();
    fields.Add("stampsForPrize", &QuestionScheduleDescription::stampsForPrize).Tunable();
}

} // namespace Tessarine
