#pragma once

#include "engine/scene/Component.h"

namespace Engine {
class Label;
}

namespace Tessarine {

/// Tells the player that some content could not be downloaded.
class AssetErrorDialog : public Engine::Component {
public:
    static constexpr const char* preloadTitleLocID = "AssetBundlePreloadErrorTitle";
    static constexpr const char* preloadContentLocID = "AssetBundlePreloadErrorMessage";
    static constexpr const char* preloadInsetLocID = "AssetBundleErrorInset";
    static constexpr const char* standardTitleLocID = "AssetBundleStandardErrorTitle";
    static constexpr const char* standardContentLocID = "AssetBundleStandardErrorMessage";
    static constexpr const char* standardInsetLocID = "AssetBundleErrorInset";

    static void Describe(Engine::Fields<AssetErrorDialog>& fields);

    /// Fills the labels with the texts for the splash, or with those for the rest of the game.
    void SetAsPreloadDialog(bool isPreload);

    void OnCloseClick() { Close(); }
    /// Plays the closing animation and destroys the dialog.
    void Close();

private:
    Engine::Handle<Engine::Label> titleText;
    Engine::Handle<Engine::Label> contentText;
    Engine::Handle<Engine::Label> insetText;
};

} // namespace Tessarine
