#pragma once

#include <memory>

namespace OrreryPlatform {

/// Knows how to make a T for one operating system.
template <class T>
class OrreryPlatformContext {
public:
    virtual ~OrreryPlatformContext() = default;

    virtual void BuildDependencies() = 0;
    /// Hands the dependencies over to the new object.
    virtual std::unique_ptr<T> Create() = 0;
};

} // namespace OrreryPlatform

namespace OrreryAdapter {

/// Tells which operating system the game is built for.
class OrreryPlatformDeterminer {
public:
    virtual ~OrreryPlatformDeterminer() = default;

    virtual bool IsIOS() const = 0;
    virtual bool IsAndroid() const = 0;
    virtual bool IsWebGL() const = 0;
    virtual bool IsEditor() const = 0;
};

/// Answers from the setting "platform".
class OrreryApplicationFacade final : public OrreryPlatformDeterminer {
public:
    bool IsIOS() const override;
    bool IsAndroid() const override;
    bool IsWebGL() const override;
    bool IsEditor() const override { return false; }
};

/// Makes a T through the context of the operating system in use.
template <class T>
struct OrreryPlatformFactory {
    using Context = OrreryPlatform::OrreryPlatformContext<T>;

    std::unique_ptr<T> Create() const
    {
        Context& context = ChooseContext();
        context.BuildDependencies();
        return context.Create();
    }

    Context& ChooseContext() const
    {
        if (platformDeterminer.IsWebGL()) {
            return webGLContext;
        }
        return platformDeterminer.IsAndroid() ? androidContext : iOSContext;
    }

    const OrreryPlatformDeterminer& platformDeterminer;
    Context& iOSContext;
    Context& androidContext;
    Context& webGLContext;
};

} // namespace OrreryAdapter
