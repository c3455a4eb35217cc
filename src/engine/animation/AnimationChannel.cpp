#include "engine/animation/AnimationChannel.h"

#include <cstring>

#include <fmt/format.h>

#include "engine/animation/Keys.h"
#include "engine/assets/AssetReader.h"
#include "engine/assets/Resources.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/util/Numbers.h"

namespace Engine {
namespace {

constexpr int ALPHA = 3;
constexpr int Z = 2;

/// How many floats a value of this type consists of; 0 for any other type.
int FloatsIn(const ValueType& type)
{
    const std::type_info& id = type.Id();
    const std::pair<const std::type_info&, int> counts[] = {
        {typeid(float), 1}, {typeid(Vec2), 2}, {typeid(Vec3), 3}, {typeid(Vec4), 4}, {typeid(Color), 4}};
    const auto* found = std::ranges::find_if(counts, [&](const auto& entry) { return entry.first == id; });
    return found != std::end(counts) ? found->second : 0;
}

/// Cuts the text before the separator off the front and returns it.
std::string_view TakeUntil(std::string_view& text, char separator)
{
    const std::string_view head = text.substr(0, text.find(separator));
    text.remove_prefix(std::min(text.size(), head.size() + 1));
    return head;
}

SceneObject& TakeObject(SceneObject& root, std::string_view& target)
{
    const std::string_view path = target.find(':') != std::string_view::npos ? TakeUntil(target, ':') : "";
    const Handle<SceneObject> object = path.empty() ? Handle<SceneObject>(root) : root.FindDescendant(path);
    if (!object) {
        throw DataError(fmt::format("there is no object \"{}\"", path));
    }
    return *object;
}

Component& ComponentNamed(const SceneObject& object, std::string_view name)
{
    const RecordType& type = TypeRegistry::Instance().Get(std::string(name));
    for (const auto& component : object.ComponentList()) {
        if (component->Type().DerivesFrom(type)) {
            return *component;
        }
    }
    throw DataError(fmt::format("{} has no {}", object.Name(), name));
}

} // namespace

AnimationChannel::AnimationChannel(SceneObject& root, std::string_view target)
{
    SceneObject& owner = TakeObject(root, target);
    if (target == "alpha" || target == "color") {
        object = owner.FindComponent(IsA<Tintable>);
        tintable = dynamic_cast<Tintable*>(object.Get());
        if (!tintable) {
            throw DataError(fmt::format("{} has nothing with a colour", owner.Name()));
        }
        form = Form::Tint;
        first = target == "alpha" ? ALPHA : 0;
        count = Vec4::length() - first;
    } else if (target.empty() || std::islower(static_cast<unsigned char>(target.front()))) {
        object = owner;
        BindField({&TypeOf<SceneObject>(), &owner}, target == "rotation" ? "rotation.z" : target);
    } else {
        Component& component = ComponentNamed(owner, TakeUntil(target, '.'));
        object = component;
        form = Form::Enabled;
        if (target != "enabled") {
            BindField(component.AsValue(), target);
        }
    }
}

void AnimationChannel::BindField(ValueRef record, std::string_view path)
{
    const std::string_view name = TakeUntil(path, '.');
    field = record.type->As<RecordType>()->FindField(record.data, name);
    if (!field) {
        throw DataError(fmt::format("{} has no field \"{}\"", record.type->Name(), name));
    }
    count = FloatsIn(field->Type());
    form = count > 0 ? Form::Numbers : field->Type().Id() == typeid(int) ? Form::WholeNumber : Form::Switched;
    if (path.empty()) {
        return;
    }
    const size_t letter = path.size() == 1 ? std::string_view("xyzwrgba").find(path.front()) : std::string_view::npos;
    first = static_cast<int>(letter % Vec4::length());
    if (letter == std::string_view::npos || first >= count) {
        throw DataError(fmt::format("\"{}\" has no part \"{}\"", name, path));
    }
    count = 1;
}

void AnimationChannel::BeginDriving()
{
    shownValue = nullptr;
    if (!object || std::exchange(isDriven, true)) {
        return;
    }
    if (form == Form::Enabled) {
        restValue = static_cast<Component&>(*object).IsEnabled();
    } else if (form == Form::Switched) {
        field.View([this](ValueRef value) { value.type->Write(value.data, restValue); });
    } else {
        restNumbers = ReadNumbers();
    }
}

void AnimationChannel::EndDriving()
{
    if (std::exchange(isDriven, false)) {
        Write({}, {}, 0);
    }
}

void AnimationChannel::Write(Source from, Source to, float weight)
{
    if (!object) {
        return;
    }
    if (form != Form::Switched && form != Form::Enabled) {
        WriteNumbers(weight > 0 ? Lerp(Sample(from), Sample(to), weight) : Sample(from));
        return;
    }
    const Source source = weight > 0 && to.track ? to : from;
    const Json* value = source.track ? SpanAt(source.track->keys, source.time).from.value.get() : &restValue;
    if (std::exchange(shownValue, value) != value) {
        Switch(*value);
    }
}

Vec4 AnimationChannel::Sample(Source source) const
{
    if (!source.track) {
        return restNumbers;
    }
    const auto numbersOf = [this](const AnimationTrack::Key& key) {
        // A position or scale that is given in two dimensions keeps its depth.
        return key.count == 2 ? Vec4(Vec2(key.numbers), restNumbers[Z], restNumbers[ALPHA]) : key.numbers;
    };
    const KeySpan span = SpanAt(source.track->keys, source.time);
    return LerpUnclamped(numbersOf(span.from), numbersOf(span.to), span.progress);
}

Vec4 AnimationChannel::ReadNumbers() const
{
    Vec4 numbers{};
    const auto copyFrom = [&](const void* floats) {
        std::memcpy(&numbers[0], static_cast<const float*>(floats) + first, count * sizeof(float));
    };
    if (form == Form::Tint) {
        const Color color = tintable->GetColor();
        copyFrom(&color);
    } else if (form == Form::WholeNumber) {
        field.View([&](ValueRef value) { numbers.x = static_cast<float>(*static_cast<int*>(value.data)); });
    } else {
        field.View([&](ValueRef value) { copyFrom(value.data); });
    }
    return numbers;
}

void AnimationChannel::WriteNumbers(Vec4 numbers) const
{
    const auto copyTo = [&](void* floats) {
        std::memcpy(static_cast<float*>(floats) + first, &numbers[0], count * sizeof(float));
    };
    if (form == Form::Tint) {
        Color color = tintable->GetColor();
        copyTo(&color);
        tintable->SetColor(color);
    } else if (form == Form::WholeNumber) {
        field.Edit([&](ValueRef value) { *static_cast<int*>(value.data) = Numbers::RoundToInt(numbers.x); });
    } else {
        field.Edit([&](ValueRef value) { copyTo(value.data); });
    }
}

void AnimationChannel::Switch(const Json& value) const
{
    if (form == Form::Enabled) {
        static_cast<Component&>(*object).SetEnabled(value.get<bool>());
        return;
    }
    AssetReader reader(Resources::Library(), "");
    field.Edit([&](ValueRef target) { target.type->Read(target.data, value, reader); });
}

} // namespace Engine
