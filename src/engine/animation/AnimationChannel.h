#pragma once

#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Tween.h"
#include "engine/core/Json.h"

namespace Engine {

/// The field that a track's target names, found on one animator's objects.
class AnimationChannel {
public:
    /// Throws a DataError when the target names nothing.
    AnimationChannel(SceneObject& root, std::string_view target);

    /// Remembers the field's value, to return to it, unless it is being driven already.
    void BeginDriving();

    /// Writes the remembered value back.
    void EndDriving();

    /// Blends from one track to another; a missing track stands for the remembered value.
    struct Source {
        const AnimationTrack* track = nullptr;
        float time = 0;
    };
    void Write(Source from, Source to, float weight);

private:
    enum class Form { Numbers, WholeNumber, Switched, Tint, Enabled };

    void BindField(ValueRef record, std::string_view path);
    Vec4 Sample(Source source) const;
    Vec4 ReadNumbers() const;
    void WriteNumbers(Vec4 numbers) const;
    void Switch(const Json& value) const;

    Handle<Object> object;
    Tintable* tintable = nullptr;
    BoundField field;
    Form form = Form::Numbers;

    /// The run of floats within the field that the channel covers.
    int first = 0;
    int count = 1;

    bool isDriven = false;
    Vec4 restNumbers{};
    Json restValue;
    const Json* shownValue = nullptr;
};

} // namespace Engine
