#pragma once

#include "engine/scene/Component.h"

#include <string_view>

namespace Engine {
class Label;
}

namespace Tessarine {

/// One entry of a tooltip.
class TooltipText : public Engine::Component {
public:
    static void Describe(Engine::Fields<TooltipText>& fields);

    void SetText(std::string_view text, std::string_view titleText);

private:
    /// May be absent.
    Engine::Handle<Engine::Label> title;
    Engine::Handle<Engine::Label> tooltip;
};

/// A tooltip: a column of entries, on a ground that its layout fits around them.
class TooltipDialog : public Engine::Component {
public:
    static void Describe(Engine::Fields<TooltipDialog>& fields);

    void AddString(std::string_view text) { SetupTemplate(textTemplate, text, ""); }
    void AddStringWithTitle(std::string_view text, std::string_view title);

private:
    void SetupTemplate(ObjectHandle entryTemplate, std::string_view text, std::string_view title);

    ObjectHandle textLayoutGroup;
    ObjectHandle textTemplate;
    ObjectHandle textWithTitleTemplate;
};

} // namespace Tessarine
