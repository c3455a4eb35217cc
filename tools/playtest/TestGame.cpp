/*
 * Plays one level in a full headless session and condenses it into a report. Play fixes the clock,
 * starts the session, steps frames until the title is ready, adjusts the level and the inventory,
 * and only then enters the level, with a Referee already listening. From there the Referee steps
 * the world frame by frame, while event handlers fill in its score and result. When neither an end
 * nor any progress comes, the live board is questioned for a reason before the session is torn
 * down.
 */
#include "TestGame.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "board/elements/hurrah/LastHurrah.h"
#include "board/model/game/ModelGame.h"
#include "board/view/BoardInspection.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewBoard.h"
#include "content/levels/CampaignDescription.h"
#include "content/levels/CampaignList.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/time/Clock.h"
#include "engine/util/Random.h"
#include "launcher/GameSession.h"
#include "launcher/LevelShortcut.h"
#include "level/autoplay/AutoPlay.h"
#include "level/boosts/Boosts.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerInventory.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "shell/startup/SceneTrampoline.h"
#include "standins/phone/Phone.h"
#include "ui/dialogs/DialogManager.h"

namespace Playtest {

using namespace Tessarine;
using View::ViewBoard;

namespace {

constexpr int FRAMES_PER_MINUTE = 60 * 60;
/// A game has stalled when neither its score nor its count of moves has changed for this long.
constexpr int PATIENCE_FRAMES = 2 * FRAMES_PER_MINUTE;
// 216,000 frames, an hour of play at 60 frames a second. It stops a game that keeps scoring or
// moving, and so never runs out of patience, but does not end.
constexpr int LONGEST_GAME_FRAMES = 60 * FRAMES_PER_MINUTE;

/// Follows a game from its first frame to the end of its last hurrah.
class Referee : public Engine::Tracked {
public:
    Referee()
    {
        IGameStateProvider& hub = App::GameState();
        hub.OnScoreChanged.Add(this, [this](int score) { Record(report.score, score); });
        hub.OnGameLost.Add(this, [this](LossDescription*) { result = GameReport::Result::Lost; });
        // Replaces whatever OnGameLost recorded, and is the only place that sets the stars: a loss
        // that is never finalized reports none.
        hub.OnScoreFinalized.Add(this, [this](bool won, int score, int stars) {
            result = won ? GameReport::Result::Won : GameReport::Result::Lost;
            report.score = score;
            report.stars = stars;
        });
    }

    // Stops at the first of an ending, 7,200 frames without progress, or the frame limit. If the
    // last change came at frame 1,000, the game is given up at frame 8,200. While there is no
    // initialized board, the count of moves keeps its value and patience goes on running out.
    GameReport Watch()
    {
        while (!HasEnded() && report.frames - lastProgressFrame < PATIENCE_FRAMES &&
               report.frames < LONGEST_GAME_FRAMES) {
            Engine::World::Instance().Step();
            ++report.frames;
            if (const auto board = ViewBoard::Instance(); board && board->IsInitialized()) {
                Record(report.moves, board->Game().PlayerMove());
            }
        }
        report.result = HasEnded() ? *result : GameReport::Result::Stalled;
        return report;
    }

private:
    void Record(int& figure, int value)
    {
        // Stores the new value and compares it with the old one, so a score that is announced
        // again unchanged does not count as progress.
        if (std::exchange(figure, value) != value) {
            lastProgressFrame = report.frames;
        }
    }

    // A result alone is not the end: while a LastHurrah is on the stage, it must also have handed
    // over, so frames go on being stepped until then.
    bool HasEnded() const
    {
        if (!result) {
            return false;
        }
        const auto hurrah = Engine::Stage().FindInChildren<View::LastHurrah>();
        return !hurrah || hurrah->HasHandedOver();
    }

    GameReport report;
    std::optional<GameReport::Result> result;
    int lastProgressFrame = 0;
};

void StepToTitle()
{
    for (int frame = 0; !Hud::Instance() || !Hud::Instance()->FinishedLoadingTitleScreenSequence(); ++frame) {
        if (frame > PATIENCE_FRAMES) {
            throw std::runtime_error("the game did not start");
        }
        Engine::World::Instance().Step();
    }
}

void StartPlayer(const TestGame& game)
{
    AutoPlay::EnableAutoPlay(true);
    AutoPlay& player = *AutoPlay::Instance();
    player.ThinkingSeconds = game.thinkingSeconds;
    if (game.isCasual) {
        player.PickMode = View::BoardProperties::Instance()->HintPicker;
    }
}

LevelDescription& FindLevel(const TestGame& game)
{
    const std::vector<LevelDescription*>& levels =
        game.campaign.empty() ? Metagame().MainCampaign()->AllLevelDescriptions()
                              : Engine::Resources::Get<CampaignDescription>(game.campaign).LevelDescriptions;
    // Levels count from 0, so a campaign of 50 levels ends with 49, which is the number the
    // message gives.
    if (game.level >= std::ssize(levels)) {
        throw std::runtime_error(fmt::format("the campaign ends with level {}", std::ssize(levels) - 1));
    }
    return *levels[static_cast<std::size_t>(game.level)];
}

/// One boost of every few, drawn by the seed, since the automatic player always takes the first that it can use.
void HandOutBoosts(bool withBoosts)
{
    constexpr float SHARE_OF_BOOSTS = 0.25f;
    Meta::IPlayerInventory& inventory = Inventory();
    for (const BoostDescription* boost : Boosts::All()->Items()) {
        if (withBoosts) {
            inventory.Unlock(boost);
        }
        // With boosts, each one has just been unlocked and gets its own draw, so the same seed
        // hands out the same set. Without them, the unlocked ones are emptied and no random number
        // is used, so the game that follows starts at a different point of the random sequence
        // than it would with boosts.
        if (inventory.IsUnlocked(boost)) {
            inventory.SetInventoryDirectForCheat(boost,
                                                 withBoosts && Engine::Random::Value() < SHARE_OF_BOOSTS ? 1 : 0);
        }
    }
}

std::string DescribeStall()
{
    const auto board = ViewBoard::Instance();
    if (!board || !board->IsInitialized()) {
        return "There is no board";
    }
    std::string text = View::DescribeWaitingActions(*board);
    // At most one of these two notes is added, and a decided game comes first because a missing
    // hint would explain nothing there. Open dialogs and paused time are added independently of
    // both.
    if (board->Game().Halted()) {
        text += "; the game is decided, but its ending does not finish";
    } else if (board->IsAtRest() && !board->CurrentHint.first) {
        text += "; no move is hinted";
    }
    for (const auto& dialog : DialogManager::Instance()->ActiveDialogs()) {
        text += fmt::format("; {} is open", dialog->Name());
    }
    return Engine::Time::Scale() == 0 ? text + "; time is paused" : text;
}

} // namespace

std::string GameReport::ToJson(const TestGame& game) const
{
    const char* resultName = result == Result::Won ? "won" : result == Result::Lost ? "lost" : "stalled";
    return fmt::format(
        R"({{"level":{},"seed":{},"result":"{}","score":{},"stars":{},"moves":{},"frames":{},"errors":{}}})",
        game.level, game.seed, resultName, score, stars, moves, frames, errors);
}

GameReport Play(const TestGame& game)
{
    // Always the same day, so that nothing in the calendar changes a game.
    Engine::Clock::Simulate(Engine::DateTime(2026, 1, 14, 12).WithKind(Engine::DateTimeKind::Utc));
    LaunchOptions options;
    options.useScratchPlayer = true;
    options.headless = true;
    options.seed = game.seed;
    const GameSession session(options);
    session.Phone().Store().Set(SceneTrampoline::TERMS_ACCEPTED_KEY, "True");
    StepToTitle();

    LevelDescription& level = FindLevel(game);
    if (!game.withTutorials) {
        // Changes the loaded description itself, not a copy, so the level entered below has no
        // triggers, and neither would a later use of it in this process.
        level.FUETriggers.clear();
    }
    // Seeds again after start-up, so that random numbers drawn on the way to the title do not
    // shift the boosts or the game.
    Engine::Random::Seed(game.seed);
    HandOutBoosts(game.withBoosts);
    // Must exist before the level is entered, or early events would go unheard. Being declared
    // after the session, it is also destroyed before it.
    Referee referee;
    // Not before: it would press the title's button, which leads elsewhere.
    App::GameState().OnGameplayConnect.Add(&referee, [&game](ViewBoard&) { StartPlayer(game); });
    EnterLevelDirectly(level);

    GameReport report = referee.Watch();
    if (report.result == GameReport::Result::Stalled) {
        Engine::Log::Warning("level {}, seed {} stalled. {}", game.level, game.seed, DescribeStall());
    }
    if (!game.screenshotPath.empty()) {
        Engine::Graphics::Instance().SaveScreenshot(game.screenshotPath);
    }
    return report;
}

} // namespace Playtest
