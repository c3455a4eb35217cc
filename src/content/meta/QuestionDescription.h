#pragma once

#include "engine/assets/Asset.h"

#include <string>
#include <vector>

namespace Tessarine {

class CharmDescription;
class SurpriseLootTableDescription;

/// One question of the day, which the player answers with a charm.
class QuestionDescription : public Engine::Asset {
public:
    static void Describe(Engine::Fields<QuestionDescription>& fields);

    const std::string& Key() const { return key.empty() ? Name() : key; }
    std::string DisplayName() const;
    std::string Question() const;

    std::string GenerateNameStringID() const { return Name() + "_Name"; }
    std::string GenerateQuestionStringID() const { return Name() + "_Question"; }

    std::vector<CharmDescription*> PreferredAnswers;

private:
    std::string key;

    /// Notes for authors; the player reads the localized texts.
    std::string sourceName;
    std::string sourceQuestion;
};

/// A run of questions, one a day.
class QuestionListDescription : public Engine::Asset {
public:
    static void Describe(Engine::Fields<QuestionListDescription>& fields);

    std::string Title;
    std::vector<QuestionDescription*> QuestionDescriptions;
};

/// The day on which a run of daily challenges or questions begins.
struct DailyChallengeCampaignStartDate {
    static void Describe(Engine::Fields<DailyChallengeCampaignStartDate>& fields);

    int day = 0;
    int month = 0;
    int year = 0;
};

/// A run of questions with its date and its prizes.
struct QuestionCampaignDescription {
    static void Describe(Engine::Fields<QuestionCampaignDescription>& fields);

    QuestionListDescription* campaign = nullptr;
    SurpriseLootTableDescription* lootTable = nullptr;
    DailyChallengeCampaignStartDate startDate;

    /// After its last question the run starts again.
    bool loop = false;
    int campaignID = 0;
};

/// When which questions are asked.
class QuestionScheduleDescription : public Engine::Asset {
public:
    static void Describe(Engine::Fields<QuestionScheduleDescription>& fields);

    std::vector<QuestionCampaignDescription> CampaignDescriptions;
    int unlockAfterLevel = 0;
    int stampsForPrize = 0;
};

} // namespace Tessarine
