/*
 * Builds the screen from its template in Show, fills its three texts when the instance is created,
 * and asks the world to quit when the button is pressed.
 */
#include "shell/loading/FatalErrorScreen.h"

#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "shell/platform/PlugIns.h"

namespace Tessarine::Loading {

void FatalErrorScreen::Describe(Engine::Fields<FatalErrorScreen>& fields)
{
    fields.Add("title", &FatalErrorScreen::title);
    fields.Add("message", &FatalErrorScreen::message);
    fields.Add("buttonText", &FatalErrorScreen::buttonText);
    fields.Method("OnCloseClick", &FatalErrorScreen::OnCloseClick);
}

void FatalErrorScreen::Show()
{
    Engine::Instantiate(Engine::LoadTemplate("FatalErrorScreen"));
}

void FatalErrorScreen::OnCreate()
{
    // PlugIns makes itself on first use, so the texts can be had even when App was never set up.
    PlugIns& plugIns = PlugIns::Instance();
    title->SetText(plugIns.GetLocalizedStringFromSystem("content_damaged_title"));
    message->SetText(plugIns.GetLocalizedStringFromSystem("content_damaged_text"));
    buttonText->SetText(plugIns.GetLocalizedStringFromSystem("content_damaged_btn_text"));
}

void FatalErrorScreen::OnCloseClick()
{
    Engine::World::Instance().RequestQuit();
}

} // namespace Tessarine::Loading
