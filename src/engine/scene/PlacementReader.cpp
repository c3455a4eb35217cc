/*
 * Applies placement members from JSON to an object in two stages. Shorthands (an anchor preset, a
 * layer name, a single-number rotation, a margin) are first taken out of the members, and the rest
 * is read through the object's record type. The margin is taken out early but applied last,
 * because its effect depends on the final anchors.
 */
#include "engine/scene/PlacementReader.h"

#include <fmt/format.h>

#include "engine/core/Json.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
namespace {

struct AnchorPreset {
    std::string_view name;
    Vec2 min;
    Vec2 max;
};

constexpr AnchorPreset ANCHOR_PRESETS[] = {
    {"center", {0.5f, 0.5f}, {0.5f, 0.5f}}, {"top", {0.5f, 1}, {0.5f, 1}},
    {"bottom", {0.5f, 0}, {0.5f, 0}},       {"left", {0, 0.5f}, {0, 0.5f}},
    {"right", {1, 0.5f}, {1, 0.5f}},        {"top-left", {0, 1}, {0, 1}},
    {"top-right", {1, 1}, {1, 1}},          {"bottom-left", {0, 0}, {0, 0}},
    {"bottom-right", {1, 0}, {1, 0}},       {"stretch", {0, 0}, {1, 1}},
    {"stretch-x", {0, 0.5f}, {1, 0.5f}},    {"stretch-y", {0.5f, 0}, {0.5f, 1}},
    {"stretch-top", {0, 1}, {1, 1}},        {"stretch-bottom", {0, 0}, {1, 0}},
    {"stretch-left", {0, 0}, {0, 1}},       {"stretch-right", {1, 0}, {1, 1}},
};

/// Removes a member and returns its value.
template <class T>
std::optional<T> Take(Json& members, const std::string& name)
{
    if (!members.contains(name)) {
        return std::nullopt;
    }
    T value{};
    ReadContext context;
    try {
        TypeOf<T>().Read(&value, members[name], context);
    } catch (const DataError& failure) {
        context.Reject(name, failure.what());
    }
    // Erased so that the later read of the whole record does not meet the shorthand.
    members.erase(name);
    return value;
}

void SetAnchorPreset(SceneObject& object, const std::string& name)
{
    const auto* preset = std::ranges::find(ANCHOR_PRESETS, name, &AnchorPreset::name);
    if (preset == std::end(ANCHOR_PRESETS)) {
        throw DataError(fmt::format("anchor: there is no \"{}\"", name));
    }
    object.SetAnchors(preset->min, preset->max);
}

void SetLayerByName(SceneObject& object, const std::string& name)
{
    const int layer = Layers::IndexOf(name);
    if (layer < 0) {
        throw DataError(fmt::format("layer: there is no \"{}\"", name));
    }
    object.SetLayer(layer);
}

/// `margin` is left, top, right, bottom.
void SetMargin(SceneObject& object, Vec4 margin)
{
    // Only an axis whose two anchors differ takes its margin; on the other axis the offsets stay.
    // With margin 10, 20, 30, 40 and the preset "stretch", the offsets become (10, 40) and (-30,
    // -20); with "stretch-x", only the x values 10 and -30 are used.
    const glm::bvec2 isStretched = glm::notEqual(object.AnchorMin(), object.AnchorMax());
    object.SetOffsets(glm::mix(object.OffsetMin(), Vec2(margin[0], margin[3]), isStretched),
                      glm::mix(object.OffsetMax(), -Vec2(margin[2], margin[1]), isStretched));
}

} // namespace

void ReadPlacement(SceneObject& object, Json members)
{
    if (const auto anchor = Take<std::string>(members, "anchor")) {
        SetAnchorPreset(object, *anchor);
    }
    if (const auto layer = Take<std::string>(members, "layer")) {
        SetLayerByName(object, *layer);
    }
    // A single number turns about z. A value of another shape stays among the members, for the
    // record's own "rotation".
    if (members.contains("rotation") && members["rotation"].is_number()) {
        object.SetLocalEuler({0, 0, *Take<float>(members, "rotation")});
    }
    const std::optional<Vec4> margin = Take<Vec4>(members, "margin");

    ReadContext context;
    RecordTypeOf<SceneObject>().Read(&object, members, context);
    if (margin) {
        SetMargin(object, *margin);
    }
}

} // namespace Engine
