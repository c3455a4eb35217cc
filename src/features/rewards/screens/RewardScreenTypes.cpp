/*
 * Hands the component types of the reward screens to the engine's type registry in one call. The
 * lists go from the shared hub parts, through the prize and stamp parts, to the components of the
 * separate daily features. The function keeps nothing itself; the registry passed in receives it
 * all.
 */
#include "features/rewards/screens/RewardScreenTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "features/rewards/screens/challenge/DailyChallengeDialog.h"
#include "features/rewards/screens/challenge/DailyChallengesLiveHubWidget.h"
#include "features/rewards/screens/chicken/SurpriseChickenDialog.h"
#include "features/rewards/screens/hub/DailyCheckers.h"
#include "features/rewards/screens/hub/DailyHubButton.h"
#include "features/rewards/screens/hub/HorizontalScrollSnap.h"
#include "features/rewards/screens/hub/LiveHub.h"
#include "features/rewards/screens/hub/LiveHubNavButton.h"
#include "features/rewards/screens/hub/LiveHubPage.h"
#include "features/rewards/screens/hub/LiveHubWidget.h"
#include "features/rewards/screens/hub/MessagesCheckers.h"
#include "features/rewards/screens/prizes/EggPrizeDialog.h"
#include "features/rewards/screens/prizes/GiftboxController.h"
#include "features/rewards/screens/prizes/PotentialLootWidget.h"
#include "features/rewards/screens/prizes/PrizeDialog.h"
#include "features/rewards/screens/prizes/RareRewardBanner.h"
#include "features/rewards/screens/question/CharacterMoodController.h"
#include "features/rewards/screens/question/QuestionOfTheDayLiveHubWidget.h"
#include "features/rewards/screens/question/SpeechBubbleController.h"

namespace Tessarine {

// A new component for these screens needs its header included above and its type named in one of
// these lists.
void RegisterRewardScreenTypes(Engine::TypeRegistry& types)
{
    types.Add<HorizontalScrollSnap, LiveHub, LiveHubPage, LiveHubNavButton, LiveHubWidget>();
    types.Add<LiveHubBadgeController, LiveHubNavButtonLocker>();
    // Badge and lock checkers come in pairs, one of each for messages, the chicken, the challenge
    // and the question.
    types.Add<MessagesLiveHubBadgeChecker, MessagesLiveHubNavButtonLockChecker>();

    types.Add<EggPrizeDialog, RewardEgg, RewardEggText, EggMainPrizeController>();
    types.Add<RareRewardBanner, RareRewardBannerSpawner, PotentialLootWidget, SurpriseLootCell>();
    types.Add<PrizeDialog, DailyChallengePrizeDialog, QuestionOfTheDayPrizeDialog>();
    // StampProgressWidget is also the base of DailyChallengeProgressWidget, which is still listed
    // below in its own right.
    types.Add<StampProgressWidget, StampProgressCell, GiftboxController, GiftboxWidget, UISizemosisRegulatorWidget>();

    types.Add<DailyHubButton, DailyHubLessonScript>();
    types.Add<SurpriseChickenDialog, SurpriseChickenLiveHubBadgeChecker, SurpriseChickenNavButtonLockChecker>();
    types.Add<DailyChallengesLiveHubWidget, DailyChallengeProgressWidget, DailyChallengeDialog>();
    types.Add<DailyChallengeLiveHubBadgeChecker, DailyChallengeNavButtonLockChecker>();
    types.Add<QuestionOfTheDayLiveHubWidget, QuestionOfTheDayProgressWidget>();
    types.Add<QuestionOfTheDayLiveHubBadgeChecker, QuestionOfTheDayNavButtonLockChecker>();
    types.Add<CharacterMoodController, SpeechBubbleController>();
}

} // namespace Tessarine
