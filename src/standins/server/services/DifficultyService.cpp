/*
 * Answers a POST about a player's level with a churn score and, after enough losses, a length for
 * the opening colours. Advise works from the request alone and keeps nothing between calls.
 */
#include "standins/server/services/DifficultyService.h"

#include "engine/core/Json.h"
#include "engine/crypto/Crypto.h"

#include <algorithm>

namespace StandIns {

using Engine::Json;

namespace {

constexpr int LOSSES_BEFORE_HELP = 3;
constexpr int LOSSES_TO_GIVE_UP = 10;

/// No sequence of the game stays longer than this with five colours.
constexpr int LONGEST_OPENING = 25;

Json Advise(const Json& request)
{
    const Json& state = request.at("state");
    const bool hasWon = state.value("sum_win_curr_level", 0) > 0;
    // A single win on the level clears the losses. The clamp keeps the score between 0 and 1, even
    // for a negative count: 4 losses give 0.4, and 12 count as 10 and give 1.
    const int losses = hasWon ? 0 : std::clamp(state.value("sum_fail_curr_level", 0), 0, LOSSES_TO_GIVE_UP);
    const bool needsHelp = losses >= LOSSES_BEFORE_HELP;

    Json model;
    model["churn_score"] = static_cast<double>(losses) / LOSSES_TO_GIVE_UP;
    if (needsHelp) {
        // From 28 at 3 losses up to 35 at 10 or more. Below 3 losses "dropseq" is absent
        // altogether.
        model["dropseq"]["c5"] = LONGEST_OPENING + losses;
    }

    Json answer;
    answer["govId"] = request.value("govId", Engine::Crypto::NewGuid());
    answer["adviceParams"]["modelOutput"] = model;
    answer["experimentVariant"] = needsHelp ? "assist" : "control";
    return answer;
}

} // namespace

void DifficultyService::AddRoutes(Routes& routes)
{
    routes.Post("/difficulty/platform/*/advice/DDA",
                [](const Request& request) { return Response::Json(Advise(request.BodyAsJson())); });
}

} // namespace StandIns
