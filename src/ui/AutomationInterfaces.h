#pragma once

#include <string>

// What a widget can tell a driver that plays the game from outside.
namespace Tessarine::Automation {

/// A widget of which many copies share one name. What it returns is added to that name, after an underscore.
class IAutomationNameSuffix {
public:
    virtual ~IAutomationNameSuffix() = default;
    virtual std::string AutomationNameSuffix() const = 0;
};

/// A page that takes a touch anywhere, and has no button for a driver to tap.
class IAutomationTouchPage {
public:
    virtual ~IAutomationTouchPage() = default;
    virtual void FakeTouch() = 0;
};

} // namespace Tessarine::Automation
