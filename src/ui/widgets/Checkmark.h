#pragma once

#include "engine/ui/controls/Button.h"

namespace Tessarine {

/// A check box made of up to three buttons: the mark, its box and the row around them. It starts out unchecked.
class Checkmark : public Engine::Component {
public:
    static void Describe(Engine::Fields<Checkmark>& fields);

    bool IsChecked() const { return isChecked; }
    void SetIsChecked(bool checked);
    void Refresh();
    void HandleButtonClick() { SetIsChecked(!isChecked); }

    Engine::Event<> OnChanged;
    Engine::Handle<Engine::Button> markButton;
    Engine::Handle<Engine::Button> boxButton;
    Engine::Handle<Engine::Button> parentButton;

protected:
    void OnFirstRun() override;
    void OnDestroy() override;

private:
    bool isChecked = false;
};

} // namespace Tessarine
