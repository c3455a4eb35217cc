#pragma once

#include "engine/scene/SceneObject.h"
#include "features/crafting/screens/CraftingSupport.h"

namespace Engine {
class Button;
class Image;
} // namespace Engine

namespace Tessarine::Meta::Saga {

/// A lab as scenery on the map, with what it is doing.
class SagaCraftLab : public Engine::Component {
public:
    static void Describe(Engine::Fields<SagaCraftLab>& fields);

    void SetState();

private:
    void OnEnable() override { StartRoutine(KeepUpToDate()); }

    Engine::Routine KeepUpToDate();
    void Hide();
    void Show(const std::string& name, Engine::Color nameColor, Engine::Color iconColor);
    void ShowNodeLabel(const std::string& text);
    void ShowCraft(const Crafting::ICraftLab& lab);

    int LabIndex = 0;
    Engine::Handle<Engine::Label> NodeLabel;
    Engine::Handle<Engine::Label> NameLabel;
    Engine::Handle<Engine::Image> Icon;
    Engine::Handle<Engine::Image> RecipeIcon;
    Engine::Handle<Engine::Button> button;
    /// For the node of the next lab that could be bought.
    Engine::Color BuyFactoryIconColor;
};

} // namespace Tessarine::Meta::Saga
