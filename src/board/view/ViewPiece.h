#pragma once

#include "board/model/scheduling/Reservation.h"
#include "board/view/Route.h"
#include "board/view/ViewFwd.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

#include <memory>

namespace Engine {
class AnimationGraph;
class Animator;
class Material;
} // namespace Engine

namespace Tessarine::Model {
class IModelSequencer;
} // namespace Tessarine::Model

namespace Tessarine::View {

class TeleportPieceHandler;

/// A gem or other piece on screen: its art, and its fall along a route.
///
/// Its template holds only the look. The rules come from the `PieceDefinition` that it is made from, and are in place
/// before its first run. The motion is in ViewPieceMotion.cpp, the art in ViewPieceArt.cpp.
class ViewPiece : public Engine::Component, public IViewActionTarget {
public:
    ViewPiece();
    ~ViewPiece() override;
    static void Describe(Engine::Fields<ViewPiece>& fields);

    /// Asked for the promotion gem that shows a descriptor; null when there is none.
    static Engine::Query<const Model::ISpawnablePiece*, const Descriptor*>& OnGetPromotionGem();

    /// Makes an unbound view of a kind of piece. Throws when the kind has no template.
    static PieceHandle Create(const Model::ISpawnablePiece& kind, ObjectHandle parent = {});
    /// Makes the view of a piece that appears during play.
    static PieceHandle CreateAction(const Model::ISpawnablePiece& kind, Model::ModelPiece* modelPiece);
    /// Ignores a piece that is gone or already being destroyed.
    static void DestroyAction(PieceHandle piece);
    /// Rebuilds the art for new descriptors. The view may be replaced by another: ask the board for it again.
    static void UpdateDescriptors(PieceHandle piece, const DescriptorList& newMatchDescriptors,
                                  const DescriptorSet& newDescriptors);

    /// Gives a piece of the level its model, in the cell above it.
    void CreateModel();
    virtual std::unique_ptr<Model::IModelSequencer> CreateSequencer() const;
    /// Told the model's countdown, which may be null, whenever the view is bound.
    virtual void SetSequencer(Model::IModelSequencer* /*sequencer*/) {}
    virtual void OnDestroyedByGame() {}

    const Model::ISpawnablePiece& Kind() const { return *kind; }
    bool HasDescriptor(const Descriptor* descriptor) const;
    bool IsButterfly() const;
    /// The first match descriptor, or null.
    const Descriptor* Color() const { return MatchDescriptors.empty() ? nullptr : MatchDescriptors.front(); }
    CellHandle OwnerCell() const { return ownerCell; }
    /// Keeps the world position.
    virtual void SetParent(CellHandle cell);

    // Motion.
    virtual void BeginMovement();
    virtual void EndMovement() {}
    void RouteTo(IWaypoint* start, IRouteOwner& routeOwner);
    /// May be called from within the route owner's callbacks.
    void DeRoute();
    /// The cell is about to go: the piece falls on without it.
    void Forget(const ViewCell& cell);
    void BumpUp(float upwardsSpeed);
    void DoUpdate(float deltaTime);
    /// Lifts it clear of the piece in the cell below.
    void EnforceSpaceBetweenGems();
    /// For a new piece: it grows out of nothing on its way from the spawner into the board.
    void EmergeFrom(Engine::Vec3 spawner) { emergesFrom = spawner; }

    // Art.
    /// Switches the renderers and animators on, unless it has done so before.
    void MakeVisible();
    void SetSelected(bool selected);
    void SetHintHilighted(bool highlighted);
    void RenderFullColor();
    void RenderBlackAndWhite();
    void ReplaceArtWithBaseGem(const Model::DescriptorArray& colors);
    void ReplaceArtWithSpinnableArt();
    /// Takes the gem and its decorations out as one object; false when there is neither.
    ObjectHandle DetachArt();
    ObjectHandle DetachArtAndKillEffects();

    /// Null until the piece has been bound.
    Model::ModelPiece* ModelPiece() const { return model; }
    IViewAction* CurrentAction() const;
    IViewActionSource& ActionSource() override;

    Model::DescriptorArray MatchDescriptors;
    Model::DescriptorArray BehaviorDescriptors;
    /// World units a second along the route; a negative speed carries the piece straight up.
    float CurrentSpeed = 0;

    /// The main art, a descendant. What replaces it goes under the same parent.
    ObjectHandle BaseGem;
    /// The decorations of a special gem.
    std::vector<ObjectHandle> Effects;
    ObjectHandle ParticleOnDestroy;
    /// Follows the bools "Selected" and "HintHighlighted". If it has no graph, it gets `SpinAnim` when first needed.
    Engine::Handle<Engine::Animator> SpinAnimController;
    Engine::AnimationGraph* SpinAnim = nullptr;

protected:
    void OnFirstRun() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    friend class BoardHandles;

    /// Leaves the cell and the model, and destroys the object.
    void Retire();

    void HandleDrop(Route& route, float deltaTime);
    void HandleTeleport(Route& route, float deltaTime);
    void Emerge();
    void SettleIntoCell(float deltaTime);
    void KeepFalling();
    void MoveToward(Engine::Vec3 target, float distance);

    bool TryReplaceWithPromotionGem();
    void ReplaceWithButterflyGem();
    bool ReplaceWith(const Model::ISpawnablePiece* replacement);
    void ShowSpecialGemArt(bool hadBaseGem);
    void ShowMoustache();
    void ReplaceBaseGem(ObjectHandle art);
    ObjectHandle AddArt(ObjectHandle art);
    ObjectHandle AddDecoration(ObjectHandle art);
    void KillEffects();
    void SetSpinFlag(std::string_view flag, bool isSet);
    void RenderWith(Engine::Material* material, bool isAnimated);

    const Model::ISpawnablePiece* kind = nullptr;
    Model::ModelPiece* model = nullptr;
    CellHandle ownerCell;
    /// Marks a gem that counts towards a goal. No decoration: it outlasts a change of the art.
    ObjectHandle goalMark;
    /// Where new art goes: the parent that the template gave `BaseGem`.
    ObjectHandle artParent;
    /// Shared, so that a route which is dropped from one of its own callbacks lasts to the end of the step.
    std::shared_ptr<Route> currentRoute;
    std::shared_ptr<TeleportPieceHandler> teleportPieceHandler;
    std::optional<Engine::Vec3> emergesFrom;
    bool invisible = true;
    bool isDestroyedByGame = false;
};

} // namespace Tessarine::View
