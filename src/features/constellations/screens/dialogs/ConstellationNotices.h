#pragma once

#include <functional>

#include "engine/scene/SceneObject.h"
#include "ui/dialogs/Dialog.h"

// The constellations' dialogs that only tell something.

namespace Engine {
class Label;
}

namespace Tessarine {

/// A dialog whose one button lets its opener go on.
class ConstellationNotice : public Dialog {
public:
    static void Describe(Engine::Fields<ConstellationNotice>& fields);

    void Initialize(std::function<void()> onDismissed) { dismissAction = std::move(onDismissed); }
    /// Only the first press counts.
    void OnDismissClicked();
    void OnCloseClick() override { OnDismissClicked(); }

private:
    std::function<void()> dismissAction;
};

/// Tells that finishing a constellation brings a reward.
class ConstellationRewardPreviewDialog : public ConstellationNotice {};

/// Tells that finishing a ring brings a reward.
class SubConstellationRewardPreviewDialog : public ConstellationNotice {};

namespace Ui {

/// Announces the constellation that has become the current one.
class IntroduceConstellationDialog : public ConstellationNotice {
public:
    static void Describe(Engine::Fields<IntroduceConstellationDialog>& fields);

    /// The texts are localised already.
    void Initialize(std::string_view title, std::string_view body, std::function<void()> onDismissed);

private:
    Engine::Handle<Engine::Label> titleText;
    Engine::Handle<Engine::Label> bodyText;
    Engine::Handle<Engine::Label> buttonText;
};

} // namespace Ui
} // namespace Tessarine
