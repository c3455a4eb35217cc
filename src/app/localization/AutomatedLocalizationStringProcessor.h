#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace Tessarine {

/// Marks a component whose data names string ids.
class IStringExporter {
public:
    virtual ~IStringExporter() = default;
};

/// Fills the label on its own object with the text of a string id, before the label is first drawn.
/// In data it also goes by a short name: `"Localize": {"stringID": "Settings_Title"}`.
class AutomatedLocalizationStringProcessor : public Engine::Component, public IStringExporter {
public:
    static void Describe(Engine::Fields<AutomatedLocalizationStringProcessor>& fields);

    std::string stringID;

private:
    void OnFirstRun() override;
};

} // namespace Tessarine
