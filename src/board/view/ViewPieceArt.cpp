/*
 * Rebuilds the art of a piece when its descriptors change, and switches its visibility, materials
 * and spin flags. UpdateDescriptors compares the old descriptors with the new, clears the
 * decorations and works out the art again: the main art in BaseGem, the decorations in Effects,
 * the goal mark apart from both. New art goes under artParent, so BaseGem can be swapped without
 * losing its place. Promotion gems and butterflies may need a different view altogether, which
 * ReplaceWith puts into the cell. The Detach methods hand the art to the caller and leave the
 * piece without it.
 */
#include "board/animation/feedback/ShakeShakeShake.h"
#include "board/model/spawning/PieceDefinition.h"
#include "board/view/BoardProperties.h"
#include "board/view/GameUtils.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewPiece.h"
#include "board/view/effects/Prefabs.h"
#include "content/descriptors/DescriptorList.h"
#include "content/descriptors/Descriptors.h"
#include "content/maps/Counters.h"
#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "ui/widgets/motion/UITween.h"

// What a piece looks like, and how that follows its descriptors.

namespace Tessarine::View {

namespace {

/// The look of one kind of special gem.
struct SpecialGemArt {
    const Descriptor* kind;
    ObjectHandle full;
    ObjectHandle low;
    /// A cube takes the gem's place; the others decorate it.
    bool isCube;
    /// May be null.
    const CounterDescription* created;
};

// Built anew on each call from the board's current art. Rows are applied in this order when a
// piece has several of the descriptors.
std::array<SpecialGemArt, 6> SpecialGemArts(const BoardProperties& art)
{
    return {{
        {Descriptors::dHyperCube(), art.HyperCubeEffect, art.HyperCubeEffect_Low, true, Counters::HypercubesCreated()},
        {Descriptors::dDarkCube(), art.DarkCubeEffect, art.DarkCubeEffect_Low, true, Counters::DarkcubesCreated()},
        {Descriptors::dFlameGem(), art.FlameEffect, art.FlameEffect_Low, false, Counters::FlameGemsCreated()},
        {Descriptors::dRaindeerDamage(), art.RainEffect, art.RainEffect_Low, false, nullptr},
        {Descriptors::dDiagonalDetonator(), art.PhoenixGemEffect, art.PhoenixGemEffect_Low, false, nullptr},
        {Descriptors::dStarGem(), art.StarEffect, art.StarEffect_Low, false, nullptr},
    }};
}

template <class T>
void SetAllEnabled(const Engine::SceneObject& tree, bool enabled, Engine::Inactive inactive = Engine::Inactive::Skip)
{
    for (const Engine::Handle<T>& component : tree.FindAllInChildren<T>(inactive)) {
        component->SetEnabled(enabled);
    }
}

} // namespace

void ViewPiece::UpdateDescriptors(PieceHandle piece, const DescriptorList& newMatchDescriptors,
                                  const DescriptorSet& newDescriptors)
{
    // Copied before the arrays are overwritten below; gains needs the old set to tell a new
    // descriptor from one that was there already.
    const DescriptorSet before(piece->BehaviorDescriptors);
    const auto gains = [&](const Descriptor* kind) { return newDescriptors.Contains(kind) && !before.Contains(kind); };
    piece->MatchDescriptors.assign(newMatchDescriptors.begin(), newMatchDescriptors.end());
    piece->BehaviorDescriptors.assign(newDescriptors.begin(), newDescriptors.end());
    // Decorations are not compared one by one: all go, and those still called for are added again
    // below.
    piece->KillEffects();

    const bool wasPromotionGem = before.Contains(Descriptors::dPromotionGem());
    // A piece that stops being a promotion gem falls back to the plain gem of its colour, even if
    // it had dBaseGem all along.
    if (gains(Descriptors::dBaseGem()) || (wasPromotionGem && !newDescriptors.Contains(Descriptors::dPromotionGem()))) {
        piece->ReplaceArtWithBaseGem(piece->MatchDescriptors);
    }
    piece->TryReplaceWithPromotionGem();
    piece->ShowSpecialGemArt(before.Contains(Descriptors::dBaseGem()));
    // Three cases: a goal gained adds the mark, a goal absent removes it, and a goal kept leaves
    // the existing mark untouched.
    if (gains(Descriptors::dGoal())) {
        piece->goalMark = piece->AddArt(BoardProperties::Instance()->GoalEffect);
    } else if (!newDescriptors.Contains(Descriptors::dGoal())) {
        Destroy(std::exchange(piece->goalMark, {}));
    }
    // Effects holds only what ShowSpecialGemArt has just added, so the moustache appears only on a
    // piece without another decoration. The goal mark does not count, as it is kept outside
    // Effects.
    if (newDescriptors.Contains(Descriptors::dMoustache()) && piece->Effects.empty()) {
        piece->ShowMoustache();
    }
    if (gains(Descriptors::dButterfly())) {
        piece->ReplaceWithButterflyGem();
    }
}

void ViewPiece::ShowSpecialGemArt(bool hadBaseGem)
{
    for (const SpecialGemArt& special : SpecialGemArts(*BoardProperties::Instance())) {
        if (!HasDescriptor(special.kind)) {
            continue;
        }
        const ObjectHandle art = BoardProperties::ForDevice(special.full, special.low);
        if (special.isCube) {
            ReplaceBaseGem(art);
        } else {
            // A decoration needs a plain gem beneath it. A piece that had dBaseGem before keeps
            // its gem: going from base gem to flame gem only adds the flame.
            if (!hadBaseGem) {
                ReplaceArtWithBaseGem(MatchDescriptors);
            }
            AddDecoration(art);
        }
        if (special.created) {
            Profile().GetCounters().Increment(special.created);
        }
    }
}

void ViewPiece::ShowMoustache()
{
    const BoardProperties& art = *BoardProperties::Instance();
    const ObjectHandle moustache =
        AddDecoration(BoardProperties::ForDevice(art.MoustacheEffect, art.MoustacheEffect_Low));
    const auto gem = BaseGem ? BaseGem->FindInChildren<Engine::Renderer>() : Engine::Handle<Engine::Renderer>();
    // A gem that is still hidden must not show a floating moustache. MakeVisible switches these
    // renderers on later, since the moustache is in Effects.
    if (moustache && gem && !gem->IsEnabled()) {
        SetAllEnabled<Engine::Renderer>(*moustache, false);
    }
}

void ViewPiece::ReplaceArtWithBaseGem(const Model::DescriptorArray& colors)
{
    // Only a single colour names a gem; with none or several the present art stays.
    if (colors.size() == 1) {
        ReplaceBaseGem(BoardProperties::Instance()->BaseGemPrefabFromDescriptor(colors.front()));
    }
}

void ViewPiece::ReplaceBaseGem(ObjectHandle art)
{
    if (art) {
        // The new art is made before the old is destroyed. Null art never gets here, so a missing
        // prefab leaves the old gem in place.
        Destroy(std::exchange(BaseGem, AddArt(art)));
    }
}

ObjectHandle ViewPiece::AddArt(ObjectHandle art)
{
    if (!art) {
        return {};
    }
    const ObjectHandle copy = Instantiate(art, artParent ? artParent : ObjectHandle(Owner()));
    copy->SetLocalPosition({});
    return copy;
}

ObjectHandle ViewPiece::AddDecoration(ObjectHandle art)
{
    return art ? Effects.emplace_back(AddArt(art)) : ObjectHandle();
}

void ViewPiece::KillEffects()
{
    // Effects is emptied before the first Destroy, so the piece keeps no handles to the
    // decorations that are going.
    for (const ObjectHandle& effect : std::exchange(Effects, {})) {
        Destroy(effect);
    }
}

bool ViewPiece::TryReplaceWithPromotionGem()
{
    for (const Descriptor* descriptor : BehaviorDescriptors) {
        // The first descriptor that gets an answer decides, and later ones are not asked even if
        // the swap is refused. A query without an answer counts as null.
        if (const Model::ISpawnablePiece* gem = OnGetPromotionGem()(descriptor).value_or(nullptr)) {
            // One that is that gem already keeps its view, and so the art that it gains.
            return &gem->Prefab() != &kind->Prefab() && ReplaceWith(gem);
        }
    }
    return false;
}

void ViewPiece::ReplaceWithButterflyGem()
{
    if (MatchDescriptors.size() == 1) {
        ReplaceWith(BoardProperties::Instance()->ButterflyPrefabFromDescriptor(Color()));
    }
}

bool ViewPiece::ReplaceWith(const Model::ISpawnablePiece* replacement)
{
    // Copied because DestroyAction below clears ownerCell, and the successor still has to be
    // attached to this cell.
    const CellHandle cell = ownerCell;
    const ObjectHandle prefab = replacement ? Prefab(*replacement) : ObjectHandle();
    // Tested first: a piece that is left without a view holds up every action on it for ever.
    if (!prefab || !prefab->Find<ViewPiece>() || !cell || !model) {
        return false;
    }
    // The old view leaves by the usual way, so its destruction hook and particles run for a swap
    // too.
    DestroyAction(this);
    const PieceHandle successor = CreateAction(*replacement, model);
    cell->AttachPiece(successor);
    successor->Owner().SetLocalPosition({});
    return true;
}

void ViewPiece::MakeVisible()
{
    // Works once per piece: later calls return here and do not switch on again what was disabled
    // in the meantime.
    if (!std::exchange(invisible, false)) {
        return;
    }
    SetAllEnabled<Engine::Renderer>(Owner(), true);
    SetAllEnabled<Engine::Animator>(Owner(), true);
    // The calls above use the default and skip what is inactive; decorations get a second pass
    // that includes it.
    for (const ObjectHandle& effect : Effects) {
        if (effect) {
            SetAllEnabled<Engine::Renderer>(*effect, true, Engine::Inactive::Include);
        }
    }
}

void ViewPiece::ReplaceArtWithSpinnableArt()
{
    // A graph from the template wins; SpinAnim only fills an empty controller.
    if (SpinAnimController && SpinAnim && !SpinAnimController->Graph()) {
        SpinAnimController->SetGraph(SpinAnim);
    }
}

void ViewPiece::SetSelected(bool selected)
{
    SetSpinFlag("Selected", selected);
}

void ViewPiece::SetHintHilighted(bool highlighted)
{
    SetSpinFlag("HintHighlighted", highlighted);
}

void ViewPiece::SetSpinFlag(std::string_view flag, bool isSet)
{
    // Only setting a flag may install the graph. Clearing one on a controller without a graph does
    // nothing.
    if (isSet) {
        ReplaceArtWithSpinnableArt();
    }
    if (SpinAnimController && SpinAnimController->Graph()) {
        SpinAnimController->SetBool(flag, isSet);
    }
}

void ViewPiece::RenderFullColor()
{
    RenderWith(BoardProperties::Instance()->SpriteFullColorMaterial, true);
}

void ViewPiece::RenderBlackAndWhite()
{
    RenderWith(BoardProperties::Instance()->SpriteBlackAndWhiteMaterial, false);
}

// The material reaches only the main gem, so decorations keep theirs, while the animators of the
// whole piece are switched. Black and white therefore also freezes the decorations.
void ViewPiece::RenderWith(Engine::Material* material, bool isAnimated)
{
    if (BaseGem) {
        for (const Engine::Handle<Engine::Renderer>& renderer : BaseGem->FindAll<Engine::Renderer>()) {
            renderer->SetMaterial(material);
        }
    }
    SetAllEnabled<Engine::Animator>(Owner(), isAnimated);
}

ObjectHandle ViewPiece::DetachArt()
{
    ObjectHandle art = std::exchange(BaseGem, {});
    if (art) {
        art->SetParent({});
        // Stops the art's own animation and tween, so they no longer drive it once the caller has
        // it.
        SetAllEnabled<Engine::Animator>(*art, false);
        Destroy(art->FindInChildren<UI::UITween>());
    }
    if (!Effects.empty()) {
        // With decorations present, the gem goes to the front of the list and all are gathered;
        // without them the gem itself is returned. The goal mark stays behind on the piece.
        Effects.insert(Effects.begin(), art);
        art = GameUtils::Gather(std::exchange(Effects, {}), Owner());
    }
    if (art) {
        Destroy(art->Find<ShakeShakeShake>());
    }
    return art;
}

ObjectHandle ViewPiece::DetachArtAndKillEffects()
{
    // Has to come first: with Effects empty, DetachArt returns the bare gem and gathers nothing.
    KillEffects();
    return DetachArt();
}

} // namespace Tessarine::View
