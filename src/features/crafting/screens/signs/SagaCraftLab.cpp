/*
 * Looks at one lab every second and redraws its node from scratch, without listening for events.
 * Each pass hides all the parts and then enables those that fit: a craft at work or done, an idle
 * lab, or the offer of the next lab. A node further along stays hidden.
 */
#include "features/crafting/screens/signs/SagaCraftLab.h"

#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "content/items/InventoryItem.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

namespace Tessarine::Meta::Saga {

using namespace Crafting;
using Engine::Color;

namespace {

constexpr float FIRST_LOOK_SECONDS = 0.1f;
const Color AT_WORK{0, 1, 234.0f / 255, 1};
const Color DONE{0, 1, 0, 1};

} // namespace

void SagaCraftLab::Describe(Engine::Fields<SagaCraftLab>& fields)
{
    fields.Add("LabIndex", &SagaCraftLab::LabIndex);
    fields.Add("NodeLabel", &SagaCraftLab::NodeLabel);
    fields.Add("NameLabel", &SagaCraftLab::NameLabel);
    fields.Add("Icon", &SagaCraftLab::Icon);
    fields.Add("RecipeIcon", &SagaCraftLab::RecipeIcon);
    fields.Add("button", &SagaCraftLab::button);
    fields.Add("BuyFactoryIconColor", &SagaCraftLab::BuyFactoryIconColor);
}

Engine::Routine SagaCraftLab::KeepUpToDate()
{
    // Keeps the parts out of sight until the first look at the lab, a tenth of a second later.
    Hide();
    co_await Engine::Seconds(FIRST_LOOK_SECONDS);
    for (;;) {
        SetState();
        co_await Engine::Seconds(1);
    }
}

void SagaCraftLab::SetState()
{
    const ILocalizer& localizer = App::Localizer();
    const ICraftLab* lab = Labs().GetLab(LabIndex);
    // The branches below only enable parts, so without this the recipe icon of an ended craft
    // would stay on an idle lab.
    Hide();
    if (IsBusy(lab)) {
        ShowCraft(*lab);
    } else if (lab) {
        Show(Localized("LabelReady"), Color::White(), Color::White());
        // LabIndex counts from zero, so the lab at index 0 reads "1".
        ShowNodeLabel(std::to_string(LabIndex + 1));
    } else if (LabIndex == Labs().UnlockedLabCount()) {
        Show(Localized("LabelBuyMe"), Color::White(), BuyFactoryIconColor);
        ShowNodeLabel(localizer.GetCurrencySymbol());
    }
}

void SagaCraftLab::Hide()
{
    const Engine::Handle<Engine::Component> parts[] = {NodeLabel, NameLabel, Icon, RecipeIcon, button};
    for (const auto& part : parts) {
        if (part) {
            part->SetEnabled(false);
        }
    }
}

void SagaCraftLab::Show(const std::string& name, Color nameColor, Color iconColor)
{
    ShowText(NameLabel, name);
    NameLabel->SetColor(nameColor);
    NameLabel->SetEnabled(true);
    Icon->SetColor(iconColor);
    Icon->SetEnabled(true);
    // The button is optional. NameLabel and Icon are used without a test and must be set.
    if (button) {
        button->SetEnabled(true);
    }
}

void SagaCraftLab::ShowNodeLabel(const std::string& text)
{
    ShowText(NodeLabel, text);
    NodeLabel->SetEnabled(true);
}

void SagaCraftLab::ShowCraft(const ICraftLab& lab)
{
    // A hurried lab is complete with time still on its clock.
    if (lab.IsComplete() || lab.TimeRemaining() <= Engine::TimeSpan::Zero()) {
        Show(Localized("LivesFull"), DONE, DONE);
    } else {
        Show(RecipeDescription::FormattedTimeString(lab.TimeRemaining()), Color::White(), AT_WORK);
    }
    // The recipe is read without a test, so call this only for a busy lab, as SetState does.
    RecipeIcon->SetSprite(lab.CurrentRecipe()->Output->SpriteSupplemental());
    RecipeIcon->SetEnabled(true);
}

} // namespace Tessarine::Meta::Saga
