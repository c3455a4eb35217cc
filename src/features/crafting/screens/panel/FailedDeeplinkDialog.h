#pragma once

#include "features/crafting/screens/card/CraftingHurryButton.h"
#include "ui/dialogs/Dialog.h"

namespace Tessarine::Ui {

class SelectARecipe;

/// Tells a player who came for a recipe that the lab is taken, and offers to hurry or collect what is in it.
class FailedDeeplinkDialog : public Dialog {
public:
    static void Describe(Engine::Fields<FailedDeeplinkDialog>& fields);

    static Engine::Handle<FailedDeeplinkDialog> Create(Engine::Handle<Engine::SceneObject> prefab,
                                                       SelectARecipe& panel);

private:
    void OnFirstRun() override;

    void UpdateTextAndButton();
    void OnHurryClicked();
    void OnCollectClicked();

    Engine::Handle<Engine::Label> descriptionText;
    Engine::Handle<CraftingHurryButton> hurryButton;
    Engine::Handle<Engine::SceneObject> collectButton;

    Engine::Handle<SelectARecipe> owner;
    Crafting::Listening listening;
};

} // namespace Tessarine::Ui
