/*
 * Passes each request from the rules on to whatever owns the answer: the board, the scene's
 * properties, the player's profile and settings, or the app's game state and events. Nothing is
 * cached, so a changed property takes effect at the next call, and the calls that read a property
 * need the board scene's properties to exist. Only the cell height and the loading of effects do
 * work of their own.
 */
#include "board/view/BoardHost.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "board/model/ModelCell.h"
#include "board/view/BoardProperties.h"
#include "board/view/BoardViewEvents.h"
#include "board/view/GameStateProxy.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/effects/Prefabs.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/items/CounterDescription.h"
#include "engine/scene/SceneObject.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/LocalPlayerSettings.h"

namespace Tessarine::View {

const Model::DescriptorArray& BoardHost::NoScrambleList() const
{
    return board.NoScrambleList();
}

float BoardHost::PortalHintDelay() const
{
    return BoardProperties::Instance()->teleportParameters.HintDelay;
}

float BoardHost::AlchemySpreadSpeed() const
{
    return BoardProperties::Instance()->AlchemySpreadSpeed;
}

bool BoardHost::IsHighDetail() const
{
    return BoardProperties::IsHighDetail();
}

void BoardHost::IncrementCounter(const CounterDescription* counter)
{
    Profile().GetCounters().Increment(counter);
}

// Reads the first limit without asking whether there is one, so the level must have at least one.
int BoardHost::FirstLimitUsed() const
{
    return board.GameStateProxy().Limits().at(0)->Used();
}

void BoardHost::SetLastUsedMoveCount(int count)
{
    LocalPlayerSettings::SetLastUsedMoveCount(count);
}

void BoardHost::SendGameOver()
{
    App::EventManager().SendEvent<Events::GameOver>();
}

void BoardHost::NotifyGameScoreFinalizing(bool won, int finalScore, int stars)
{
    App::GameState().NotifyGameScoreFinalizing(won, finalScore, stars);
}

void BoardHost::NotifyGameResetFromLoss()
{
    App::GameState().NotifyGameResetFromLoss();
}

void BoardHost::NotifyScrambleFailed()
{
    App::GameState().NotifyScrambleFailed();
}

void BoardHost::NotifyLastHurrahExplosionComplete()
{
    App::GameState().NotifyLastHurrahExplosionComplete();
}

// Prefers the height at which the cell is shown, which can differ from its grid position while a
// move plays. A cell without a view gets the height that its model position implies.
float BoardHost::CellWorldHeight(const Model::ModelCell& cell) const
{
    const CellHandle view = board.FromHandle(&cell);
    return view ? view->Position().y : ViewCell::XYToTransition(cell.X, cell.Y).y;
}

glm::vec2 BoardHost::FractionalXYToTransition(float x, float y) const
{
    return ViewCell::FractionalXYToTransition(x, y);
}

void BoardHost::LoadEffectPrefab(const std::string& conceptId, std::function<void(const IEffectPrefab*)> onLoaded)
{
    // Keeps its own copy of the callback, since the load may finish after this call has returned.
    const auto deliver = [onLoaded](const std::string&, ObjectHandle prefab) { onLoaded(AsEffectPrefab(prefab)); };
    const auto bundles = Bundles::AssetBundleManager::Instance();
    bundles->PrepareLoadAsset(conceptId);
    bundles->LoadAsset<Engine::SceneObject>(conceptId, {&board, deliver});
}

void BoardHost::NotifyScrambleBegin()
{
    App::GameState().NotifyScrambleBegin();
}

} // namespace Tessarine::View
