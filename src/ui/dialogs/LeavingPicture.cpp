/*
 * Puts a picture in the place of an object that goes from view, so that the object itself can be
 * destroyed or deactivated at once. LeavingPicture::Of builds the picture beside the object,
 * either from parts that play the object's own outro or as a single afterimage. The helpers call
 * it before they touch the object, because it makes no picture of an inactive one. The picture
 * then watches its own animator and destroys itself when the current state has played through.
 */
#include "ui/dialogs/LeavingPicture.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Afterimage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

namespace Tessarine {
namespace {

using ObjectHandle = Engine::Handle<Engine::SceneObject>;

// Serves both as a clip name, in HasOutro, and as a state name, in IsInState and Play, so a graph
// must use it for both.
constexpr const char* OUTRO = "Outro";
constexpr float FADE_IN_SECONDS = 0.25f;

bool HasOutro(const Engine::Animator& animator)
{
    return std::ranges::any_of(animator.Clips(), [](const auto& clip) { return clip.name == OUTRO; });
}

/// Whether the object waits for its animator to bring it in. One that is switched off brings nothing in.
bool HasYetToCome(const Engine::SceneObject& object)
{
    const auto animator = object.Find<Engine::Animator>();
    return animator && animator->IsEnabled() && animator->Graph() && animator->CurrentState().normalizedTime == 0;
}

void CopyOwnCanvas(const Engine::SceneObject& original, Engine::SceneObject& copy)
{
    const auto canvas = original.Find<Engine::Canvas>();
    if (canvas && canvas->OverridesSorting()) {
        const auto twin = copy.Add<Engine::Canvas>();
        twin->SetOverrideSorting(true);
        twin->SetSortingLayerName(canvas->SortingLayerName());
        twin->SetSortingOrder(canvas->SortingOrder());
    }
}

/// An outro moves the object's children by name, so that each needs a part of its own, even if it is hidden.
void PictureChildren(const Engine::SceneObject& object, Engine::SceneObject& picture, float alpha)
{
    for (const ObjectHandle& child : object.Children()) {
        const ObjectHandle part = Engine::CreateObject(child->Name(), picture);
        part->CopyPlacementFrom(*child);
        // A hidden child gets an empty part, which gives the outro its name to find but shows
        // nothing.
        if (child->IsActiveSelf()) {
            const auto image = part->Add<Engine::Afterimage>();
            image->Take(*child);
            image->SetTint(Engine::Color::White().WithAlpha(alpha));
        }
    }
}

void PlayOutro(const Engine::SceneObject& object, const Engine::Animator& animator, Engine::SceneObject& picture)
{
    const auto group = object.Find<Engine::CanvasGroup>();
    // An outro already at 0.4 goes on from 0.4 in the picture, untinted. One not yet begun starts
    // at 0, with the parts tinted by the group's alpha, say 0.3.
    const bool hasBegun = animator.IsInState(OUTRO);
    // A dialog that has hardly come must not flash up as it goes.
    PictureChildren(object, picture, group && !hasBegun ? group->Alpha() : 1);
    const auto motion = picture.Find<Engine::Animator>();
    motion->SetGraph(animator.Graph());
    motion->Play(OUTRO, Engine::Animator::ANY_LAYER, hasBegun ? animator.CurrentState().normalizedTime : 0);
}

} // namespace

void LeaveInMotion(ObjectHandle object)
{
    // The mark keeps a second call, made before the object is gone, from leaving a second picture.
    // An empty handle skips straight to Destroy.
    if (object && !object->Find<HasLeft>()) {
        LeavingPicture::Of(*object);
        object->Add<HasLeft>();
    }
    Destroy(object);
}

void HideInMotion(ObjectHandle object)
{
    // The picture must come first: once the object is inactive, Of returns an empty handle.
    LeavingPicture::Of(*object);
    object->SetActive(false);
}

void ShowOrHideInMotion(ObjectHandle object, bool isShown)
{
    if (isShown) {
        object->SetActive(true);
    } else {
        HideInMotion(object);
    }
}

void ShowOrHideInMotion(Engine::Handle<Engine::Component> component, bool isShown)
{
    if (component) {
        ShowOrHideInMotion(ObjectHandle(component->Owner()), isShown);
    }
}

void SetActiveInMotion(ObjectHandle object, bool isActive)
{
    // Read before the switch below changes it, so that an object already active does not fade in
    // again.
    const bool isComing = isActive && !object->IsActiveSelf();
    ShowOrHideInMotion(object, isActive);
    if (isComing) {
        ComeInMotion(object);
    }
}

void ComeInMotion(ObjectHandle object)
{
    auto group = object->Find<Engine::CanvasGroup>();
    // A group added here stays on the object after the fade.
    if (!group) {
        group = object->Add<Engine::CanvasGroup>();
    }
    // Set at once, so that the object does not show at full strength before the tween's first
    // step.
    group->SetAlpha(0);
    Engine::Tween::Value(object, 0, 1, FADE_IN_SECONDS, [group](float alpha) { group->SetAlpha(alpha); }).Unscaled();
}

void LeavePictureToScene(const Engine::SceneObject& object)
{
    if (const auto picture = LeavingPicture::Of(object)) {
        picture->StayUntilSceneChange();
    }
}

void LeavingPicture::Describe(Engine::Fields<LeavingPicture>& fields)
{
    fields.Method("OnOutroComplete", &LeavingPicture::Vanish);
}

Engine::Handle<LeavingPicture> LeavingPicture::Of(const Engine::SceneObject& object)
{
    // A width scaled to zero counts as unseen, as does an object whose animator has not moved on
    // from its start.
    const bool isSeen = object.IsActiveInHierarchy() && object.WorldScale().x != 0 && !HasYetToCome(object);
    if (!Engine::World::Instance().IsPlaying() || !isSeen || !Engine::Canvas::Of(object)) {
        return {};
    }
    // The template must carry an Animator and a LeavingPicture, since PlayOutro and OnUpdate use
    // the first unchecked and the second is returned.
    const ObjectHandle picture = Instantiate(Engine::LoadTemplate("LeavingPicture"), object.Parent());
    picture->CopyPlacementFrom(object);
    picture->SetLayer(object.Layer());
    // An object at index 2 gets its picture at 3, directly after it and before the siblings that
    // followed it.
    picture->SetSiblingIndex(object.SiblingIndex() + 1);
    CopyOwnCanvas(object, *picture);

    const auto animator = object.Find<Engine::Animator>();
    if (animator && HasOutro(*animator)) {
        PlayOutro(object, *animator, *picture);
    } else {
        picture->Add<Engine::Afterimage>()->Take(object);
    }
    return picture->Find<LeavingPicture>();
}

void LeavingPicture::StayUntilSceneChange()
{
    // With the animator stopped, its time no longer reaches the end that OnUpdate waits for, so
    // only the unloading of a scene, or the picture being disabled, removes it.
    Owner().Find<Engine::Animator>()->SetEnabled(false);
    Engine::World::Instance().SceneUnloaded.Add(this, [this](const std::string&) { Vanish(); });
}

void LeavingPicture::OnUpdate()
{
    // Normalized time counts plays of the state, so 1 means that it has run through once.
    if (Owner().Find<Engine::Animator>()->CurrentState().normalizedTime >= 1) {
        Vanish();
    }
}

void LeavingPicture::OnLateUpdate()
{
    // When there is nothing to follow, the picture keeps its last position.
    if (followed) {
        Owner().SetPosition(followed->Position());
    }
}

} // namespace Tessarine
