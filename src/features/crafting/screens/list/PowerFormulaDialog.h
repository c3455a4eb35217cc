#pragma once

#include "features/crafting/screens/card/PowerFormula.h"
#include "ui/dialogs/Dialog.h"

namespace Engine {
class ScrollView;
}

namespace Tessarine {

/// Shows the cards of all unlocked recipes, for looking at. It makes way for a link to crafting.
class PowerFormulaDialog : public Dialog {
public:
    static void Describe(Engine::Fields<PowerFormulaDialog>& fields);

private:
    void OnFirstRun() override;
    Engine::Routine ScrollToTop();

    Engine::Handle<PowerFormula> formulaPrefab;
    Engine::Handle<Engine::ScrollView> scrollArea;
    Engine::Handle<Engine::SceneObject> formulaLayoutGroup;
    Crafting::Listening listening;
};

} // namespace Tessarine
