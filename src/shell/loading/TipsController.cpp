/*
 * Picks a tip by index and writes its localized text into the label. The index starts at random,
 * moves on by one at every sixth load and wraps at both ends. The loaded list serves only for its
 * length, since the text is looked up by an ID made from the index.
 */
#include "shell/loading/TipsController.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "app/localization/ILocalizer.h"
#include "content/meta/MetagameDescription.h"
#include "engine/ui/Label.h"
#include "engine/util/Random.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

namespace {

/// A load shows its tip for half a second, and most tips take about three to read.
constexpr int LOADS_PER_TIP = 6;

} // namespace

void TipsController::Describe(Engine::Fields<TipsController>& fields)
{
    fields.Add("loadingTipText", &TipsController::loadingTipText);
    fields.Method("LoadTips", &TipsController::LoadTips);
    fields.Method("RandomTip", &TipsController::RandomTip);
    fields.Method("OnLoadBegin", &TipsController::OnLoadBegin);
    fields.Method("NextTip", &TipsController::NextTip);
    fields.Method("PreviousTip", &TipsController::PreviousTip);
}

void TipsController::OnFirstRun()
{
    LoadTips();
    RandomTip();
}

void TipsController::LoadTips()
{
    // HasInstance comes first, because the other two tests go through Instance().
    if (App::HasInstance() && App::Instance().IsInitialized() && App::Instance().HasLocalPlayer()) {
        metagameDescription = &Metagame().Description();
        tips = metagameDescription->LoadingMessages;
    }
}

void TipsController::RandomTip()
{
    tipIndex = Engine::Random::Range(0, static_cast<int>(tips.size()));
    ChangeTip(0);
}

void TipsController::OnLoadBegin()
{
    // The count before the increment is tested: loads 1, 7 and 13 see 0, 6 and 12 and step on; the
    // loads between write the same tip again.
    const bool isTimeForAnother = loadCount++ % LOADS_PER_TIP == 0;
    ChangeTip(isTimeForAnother ? 1 : 0);
}

void TipsController::ChangeTip(int indexOffset)
{
    if (tips.empty()) {
        return;
    }
    const int count = static_cast<int>(tips.size());
    tipIndex += indexOffset;
    // With 10 tips, 9 + 1 becomes 0 and 0 - 1 becomes 9. A larger step past an end also lands
    // exactly on the opposite end.
    if (tipIndex < 0) {
        tipIndex = count - 1;
    } else if (tipIndex >= count) {
        tipIndex = 0;
    }
    App::Localizer().UpdateTextWithLocalizedString(*loadingTipText,
                                                   MetagameDescription::GenerateLoadingMessageStringID(tipIndex));
}

} // namespace Tessarine
