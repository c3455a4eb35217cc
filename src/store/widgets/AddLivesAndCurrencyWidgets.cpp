/*
 * Puts copies of the lives and currency templates under its own object when it is created, leaving
 * out either one that is not set, and passes each its add-button setting.
 */
#include "store/widgets/AddLivesAndCurrencyWidgets.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "engine/reflect/Fields.h"
#include "store/widgets/CurrencyWidget.h"
#include "store/widgets/LivesWidget.h"

namespace Tessarine {

void AddLivesAndCurrencyWidgets::Describe(Engine::Fields<AddLivesAndCurrencyWidgets>& fields)
{
    using Self = AddLivesAndCurrencyWidgets;
    fields.Add("isPrimaryWidget", &Self::isPrimaryWidget);
    fields.Add("livesPrefab", &Self::livesPrefab);
    fields.Add("currencyPrefab", &Self::currencyPrefab);
    fields.Add("addLivesButtonAvailable", &Self::addLivesButtonAvailable);
    fields.Add("addCurrencyButtonAvailable", &Self::addCurrencyButtonAvailable);
    fields.Add("livesPositionOffset", &Self::livesPositionOffset);
    fields.Add("currencyPositionOffset", &Self::currencyPositionOffset);
}

void AddLivesAndCurrencyWidgets::OnCreate()
{
    if (!isPrimaryWidget && !App::SceneNavigator().CurrentLevel()) {
        // Switches off the whole object, not just this component, so whatever else sits on it goes
        // too.
        Owner().SetActive(false);
        return;
    }
    if (livesPrefab) {
        const auto livesObject = Instantiate(livesPrefab, Owner());
        livesObject->SetLocalPosition(livesObject->LocalPosition() + livesPositionOffset);
        livesObject->Find<LivesWidget>()->EnableAddButton(addLivesButtonAvailable);
    }
    if (currencyPrefab) {
        const auto currencyObject = Instantiate(currencyPrefab, Owner());
        // Replaces the template's position, whereas the lives offset is added to it: with a
        // template at x = 10 and an offset of 5, lives land at 15 and currency at 5.
        currencyObject->SetLocalPosition(currencyPositionOffset);
        currencyObject->Find<CurrencyWidget>()->EnableAddButton(addCurrencyButtonAvailable);
    }
}

} // namespace Tessarine
