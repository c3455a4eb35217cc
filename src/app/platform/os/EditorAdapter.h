#pragma once

#include <functional>
#include <string>
#include <utility>

namespace OrreryPlatform {

/// A value that overrides the platform's own only under some condition.
template <class T>
class ConditionalProperty {
public:
    ConditionalProperty(bool isUsed, T override) : exists(isUsed), value(std::move(override)) {}

    bool ShouldBeUsed() const { return exists; }
    const T& GetValue() const { return value; }

private:
    bool exists;
    T value;
};

/// Work that yields a value.
template <class T>
class Executable {
public:
    virtual ~Executable() = default;

    virtual T Execute() = 0;
};

/// Work that is done one way inside an editor and another way on the device.
template <class T>
class ConditionalBehavior final : public Executable<T> {
public:
    ConditionalBehavior(bool inEditor, std::function<T()> forEditor, std::function<T()> forPlatform)
        : isEditor(inEditor), editorBehavior(std::move(forEditor)), platformBehavior(std::move(forPlatform))
    {
    }

    T Execute() override { return isEditor ? editorBehavior() : platformBehavior(); }

private:
    bool isEditor;
    std::function<T()> editorBehavior;
    std::function<T()> platformBehavior;
};

/// The facts of the build as they are inside an editor, where there is no native side to ask.
class TessarineLumensEditorAdapter {
public:
    using Property = ConditionalProperty<std::string>;

    virtual ~TessarineLumensEditorAdapter() = default;

    virtual Property GetBundleVersion() const = 0;
    virtual Property GetEmptyString() const = 0;
    virtual Property GetBuildType() const = 0;
    virtual Property GetEnvironmentType() const = 0;
};

/// The same editor values for every operating system.
class CrossPlatformEditorAdapter final : public TessarineLumensEditorAdapter {
public:
    static constexpr const char* BuildType = "Continuous";
    static constexpr const char* EnvironmentType = "Test";
    static inline std::string bundleVersion;

    explicit CrossPlatformEditorAdapter(bool inEditor) : isEditor(inEditor) {}

    Property GetBundleVersion() const override { return {isEditor, bundleVersion}; }
    Property GetEmptyString() const override { return {isEditor, ""}; }
    Property GetBuildType() const override { return {isEditor, BuildType}; }
    Property GetEnvironmentType() const override { return {isEditor, EnvironmentType}; }

private:
    bool isEditor;
};

} // namespace OrreryPlatform
