/*
 * Builds the platform object on the first call of Get() and returns that same object afterwards.
 * Assembly creates the application facade, the editor adapter and one context for each platform,
 * then hands the contexts to the factory, whose Create gives the product. A context works in two
 * steps: BuildDependencies fills its pointers, and Create moves them into the new platform object.
 */
#include "shell/platform/StaticOrreryPlatform.h"

#include "app/platform/os/OrreryPlatformFactory.h"
#include "profile/save/MobileIDPersistor.h"
#include "shell/platform/OrreryPlatforms.h"

namespace OrreryPlatform {
namespace {

using Product = TessarineLumensOrreryPlatform;

/// Builds the platform object of a phone.
template <class Platform, class Adapter>
class MobilePlatformContext final : public OrreryPlatformContext<Product> {
public:
    explicit MobilePlatformContext(const TessarineLumensEditorAdapter& editor) : editorAdapter(editor) {}

    void BuildDependencies() override
    {
        pluginAdapter = std::make_unique<Adapter>();
        idPersistor = std::make_shared<Tessarine::MobileIDPersistor>();
    }

    std::unique_ptr<Product> Create() override
    {
        // The pointers are moved out, so BuildDependencies has to run before each Create;
        // otherwise the platform gets null pointers.
        return std::make_unique<Platform>(editorAdapter, std::move(pluginAdapter), std::move(idPersistor));
    }

private:
    const TessarineLumensEditorAdapter& editorAdapter;
    std::unique_ptr<Plugin::PluginAdapter> pluginAdapter;
    std::shared_ptr<Tessarine::IDPersistor> idPersistor;
};

using AndroidPlatformContext = MobilePlatformContext<AndroidOrreryPlatform, Plugin::Android::AndroidPluginAdapter>;
using iOSPlatformContext = MobilePlatformContext<iOSOrreryPlatform, Plugin::iOS::iOSPluginAdapter>;

/// Builds the platform object of the web build.
class WebGLPlatformContext final : public OrreryPlatformContext<Product> {
public:
    explicit WebGLPlatformContext(const TessarineLumensEditorAdapter& editor) : editorAdapter(editor) {}

    // The web platform takes no id persistor, which is why it has a context of its own instead of
    // using the template.
    void BuildDependencies() override { pluginAdapter = std::make_unique<Plugin::WebGL::WebGLPluginAdapter>(); }

    std::unique_ptr<Product> Create() override
    {
        return std::make_unique<WebGLOrreryPlatform>(editorAdapter, std::move(pluginAdapter));
    }

private:
    const TessarineLumensEditorAdapter& editorAdapter;
    std::unique_ptr<Plugin::PluginAdapter> pluginAdapter;
};

/// The platform object, with all that went into choosing it.
struct Assembly {
    // Members are built in the order they are declared, and each one uses those above it, so the
    // order must stay. Destruction runs backwards: the platform goes first, while the editor
    // adapter it was given still exists.
    OrreryAdapter::OrreryApplicationFacade applicationFacade;
    CrossPlatformEditorAdapter editorAdapter{applicationFacade.IsEditor()};
    iOSPlatformContext iOSContext{editorAdapter};
    AndroidPlatformContext androidContext{editorAdapter};
    WebGLPlatformContext webGLContext{editorAdapter};
    OrreryAdapter::OrreryPlatformFactory<Product> platformFactory{applicationFacade, iOSContext, androidContext,
                                                                  webGLContext};
    std::unique_ptr<Product> platform = platformFactory.Create();
};

} // namespace

TessarineLumensOrreryPlatform& StaticOrreryPlatform::Get()
{
    // Built once, on the first call, even if several threads arrive together. The const stops at
    // the unique_ptr, so callers still get a platform object they can change.
    static const Assembly assembly;
    return *assembly.platform;
}

} // namespace OrreryPlatform
