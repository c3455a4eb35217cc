/*
 * Reports the player's progress, balances and last game to the advice service, and keeps the
 * answer for the one level it was asked for. LoadDynamicDifficulty drops the earlier state, sends
 * the request and does not wait; OnResponse fills in the advice later. Until then, and after any
 * failure, the getters return empty values, so their callers must manage without. Initialize has
 * to come first, since an answer that finds no living host is dropped. Parsing an answer also
 * stores an id and a churn risk in the profile, and the next report sends that id back.
 */
#include "profile/meta/DynamicDifficulty.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Currencies.h"
#include "engine/core/Json.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"
#include "level/boosts/Boosts.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "profile/player/BasicPlayerProfile.h"
#include "sdk/environment/CorvelBridge_TarquelEnvironment.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "social/SocialFactory.h"
#include "telemetry/WendermoorObject.h"

namespace Tessarine {

using Engine::Json;

namespace {

constexpr double WAIT_FOR_DOWNLOAD_SECONDS = 10;

Meta::BasicPlayerProfile& BasicProfile()
{
    // The cast is to a reference, so a profile of another class throws std::bad_cast instead of
    // giving null.
    return dynamic_cast<Meta::BasicPlayerProfile&>(Profile());
}

std::string AdviceUrl()
{
    const std::string base =
        CorvelBridge_TarquelEnvironment::GetComponent().GetServerUrlWithKey("kmq.dynamicdifficulty.url");
    return Engine::Text::TrimEnd(base, "/") + "/platform/android/advice/DDA";
}

void AddProgress(Json& state, const LevelDescription& level)
{
    const Meta::LevelProgress& progress = BasicProfile().GetLevelProgress();
    state["current_level"] = WendermoorObject::GetLevelNumber(&level);
    state["max_level_unlocked"] = WendermoorObject::GetMaxLevel() + 1;
    state["sum_fail_curr_level"] = progress.GetLossCount(level.SceneFilename);
    state["sum_win_curr_level"] = progress.GetWinCount(level.SceneFilename);
}

int HaloGemBalance()
{
    int balance = 0;
    for (const InventoryItem* item : InventoryItems::All()->Items()) {
        // Halo gems are known only by this word in their key, in upper or lower case. An item with
        // a key that lacks it is left out of the sum.
        if (Engine::Text::Contains(Engine::Text::ToLower(item->Key()), "halogem")) {
            balance += BasicProfile().GetInventory().QuantityInInventory(item);
        }
    }
    return balance;
}

void AddBalances(Json& state)
{
    Engine::TimeSpan timeToLife;
    // LifeCheck gets timeToLife to fill in, so it has to run before the next line reads it.
    state["life_balance"] = Metagame().LifeCheck(timeToLife);
    state["time_to_life"] = Engine::Numbers::RoundToInt(timeToLife.TotalSeconds());
    state["gold_balance"] = BasicProfile().GetInventory().QuantityInInventory(Currencies::Gold());
    state["star_cumulative"] = BasicProfile().GetLevelProgress().GetTotalStarsEarned();
    state["halogems_balance"] = HaloGemBalance();
    for (const BoostDescription* boost : Boosts::All()->Items()) {
        // Boosts that the player has none of are left out. The others stand beside the fixed
        // fields under their own names, so a boost named like one of those would overwrite it.
        if (const int quantity = BasicProfile().GetInventory().QuantityInInventory(boost); quantity > 0) {
            state[boost->Name()] = quantity;
        }
    }
}

template <class T>
void AddIfKnown(Json& state, const char* name, const Persistence::PersistableNullable<T>& value)
{
    // An unknown value is left out, so that the service can tell it from a real 0. The cast sends
    // a bool as 0 or 1 and cuts off fractions.
    if (value.HasValue) {
        state[name] = static_cast<int>(value.Value);
    }
}

Json ObjectOf(const Persistence::PersistableIntDictionary& values)
{
    // Made an object at once, so that an empty dictionary is sent as {} and not as null.
    Json object = Json::object();
    for (const auto& [name, value] : values) {
        object[name] = value;
    }
    return object;
}

void AddLastGame(Json& state, const Meta::PlayerProfileData& record)
{
    const Meta::DynamicDifficultyPlayerData& game = record.DynamicDifficulty;
    AddIfKnown(state, "failed", game.LastGameWasLost);
    AddIfKnown(state, "time_used", game.LastGameTimeUsed);
    AddIfKnown(state, "seed", game.LastGameSeed);
    AddIfKnown(state, "star", game.LastGameStars);
    AddIfKnown(state, "score", game.LastGameScore);
    state["starting_obj"] = ObjectOf(record.LastGameGoals);
    state["status_obj"] = ObjectOf(record.LastGameGoalProgress);
    state["starting_constraint"] = ObjectOf(record.LastGameLimits);
    state["status_constraint"] = ObjectOf(record.LastGameLimitStatus);
    AddIfKnown(state, "gold_bought", game.LastGameGoldBought);
    AddIfKnown(state, "gold_grinded", game.LastGameGoldGround);
    AddIfKnown(state, "gold_used", game.LastGameGoldUsed);
}

int IntegerOf(const Json& number)
{
    // Read as a double so that 5.0 is taken as well as 5. A text in its place throws, which costs
    // the whole advice.
    return Engine::Numbers::Checked(number.get<double>());
}

} // namespace

DynamicDifficulty& DynamicDifficulty::Instance()
{
    static DynamicDifficulty instance;
    return instance;
}

bool DynamicDifficulty::ShouldUseDynamicDifficulty()
{
    return ServerSideTunablesManager::Instance().GetBoolProperty("UseDynamicDifficulty", false) &&
           App::PlugIns().IsNetworkReachable();
}

void DynamicDifficulty::LoadDynamicDifficulty(const LevelDescription* level)
{
    // Comes before the checks, so that a level which asks for nothing does not keep the last one's
    // advice or leave its request running.
    Clear();
    if (!level || level->levelType != LevelType::Normal || !ShouldUseDynamicDifficulty()) {
        return;
    }
    // GetIsActive compares this pointer and not the level's contents, so callers must ask with the
    // same LevelDescription object.
    levelDescription = level;
    const Engine::HttpOptions options{
        .url = AdviceUrl(),
        .method = "POST",
        .body = CreateJSON(*level),
        .headers = {{"Content-Type", "application/json;charset=utf-8"}},
        .timeoutSeconds = WAIT_FOR_DOWNLOAD_SECONDS,
    };
    // The callback holds a plain pointer to this object, which must therefore outlive the request.
    request = Engine::Http::Send(options, [this](const Engine::HttpResponse& response) { OnResponse(response); });
}

void DynamicDifficulty::Clear()
{
    if (request) {
        // The member is emptied before the cancelling, so whatever Cancel may call finds no
        // request here.
        std::exchange(request, nullptr)->Cancel();
    }
    levelDescription = nullptr;
    advice.reset();
}

void DynamicDifficulty::OnResponse(const Engine::HttpResponse& response)
{
    // The advice was reset when the request was sent, so returning here is enough to leave the
    // level without any.
    if (!routineHost || !response.Ok()) {
        return;
    }
    try {
        // Assigned only once the whole answer is parsed. A throw leaves the advice empty, though
        // the id and churn risk may already be in the profile by then.
        advice = ParseResponse(response.body);
    } catch (const std::exception&) {
        // Half an advice is none.
        levelDescription = nullptr;
    }
}

std::string DynamicDifficulty::CreateJSON(const LevelDescription& level)
{
    const Meta::PlayerProfileData& record = BasicProfile().ProfileData();
    Json body;
    if (!record.GovID.empty()) {
        body["govId"] = record.GovID;
    }
    body["clientId"] = "Tessarine Vales";
    const auto backend = CorvelBridge_TarquelEnvironment::GetComponent();
    body["gameId"] = backend.GetSellId();
    if (const std::string backendId = backend.GetTarquelId(); !backendId.empty()) {
        body["pidMap"]["tarquel"] = backendId;
    }

    // A reference into the body, so the calls below fill it in place.
    Json& state = body["state"];
    AddProgress(state, level);
    AddBalances(state);
    // Days are those of the local clock, and the flag is 1 when there was no game today. With a
    // last game at 23:50, a level begun at 00:10 sends 1; a player without any recorded game sends
    // 1 too.
    const bool hasPlayedToday = record.LastGameDate && record.LastGameDate->Date() == Engine::Clock::LocalNow().Date();
    state["first_game_today"] = hasPlayedToday ? 0 : 1;
    state["facebook_connected"] = SocialFactory::Facebook().IsAuthenticated() ? 1 : 0;
    AddLastGame(state, record);
    return Engine::ToText(body);
}

DynamicDifficulty::Advice DynamicDifficulty::ParseResponse(const std::string& text)
{
    const Json answer = Engine::ParseJson(text);
    // The key itself must be there, or at() throws. A null id leaves the stored one alone.
    if (const Json& id = answer.at("govId"); !id.is_null() && id != "") {
        BasicProfile().SetGovID(id.get<std::string>());
    }
    const Json& model = answer.at("adviceParams").at("modelOutput");
    const Json& churn = model.at("churn_score");
    // A null score resets the stored risk to 0, while a missing one throws.
    BasicProfile().SetChurnRisk(churn.is_null() ? 0 : churn.get<float>());

    Advice parsed;
    // From here on the fields are optional: missing or null leaves the member empty, and only a
    // value of the wrong kind throws.
    if (const Json seed = model.value("seed", Json()); !seed.is_null()) {
        parsed.seed = IntegerOf(seed);
    }
    if (const Json steps = model.value("dropseq", Json()); !steps.is_null()) {
        // The loop runs over a reference into steps, which therefore has to be a named local.
        // Anything but a JSON object throws here.
        for (const auto& [key, count] : steps.get_ref<const Json::object_t&>()) {
            parsed.dropSequenceStepCounts[key] = IntegerOf(count);
        }
    }
    if (const Json group = answer.value("experimentVariant", Json()); !group.is_null()) {
        parsed.experimentGroup = group.get<std::string>();
    }
    return parsed;
}

} // namespace Tessarine
