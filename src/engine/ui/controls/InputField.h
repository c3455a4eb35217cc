#pragma once

#include "engine/ui/controls/Control.h"

namespace Engine {

class Label;
struct KeyStroke;

/// One line of text that the player types. A tap gives it the keyboard; Enter or a press elsewhere takes it away.
/// Setting the text from code announces the change just as typing does.
class InputField : public Control, public IClickHandler {
public:
    enum class Content { Any, Integer, Decimal };

    InputField() : Control(1) {}

    static void Describe(Fields<InputField>& fields);

    const std::string& Text() const { return text; }
    void SetText(std::string newText);
    void SetTextQuietly(std::string newText);
    void SetContent(Content newContent) { content = newContent; }

    bool IsFocused() const;
    void Focus();
    void Unfocus();

    void OnPointerClick(const PointerEvent&) override { Focus(); }

    Event<const std::string&> ValueChanged;
    Event<const std::string&> EditEnded;
    Binding onValueChanged;
    Binding onEditEnded;

protected:
    void OnEnable() override { ShowText(); }
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Obey(const KeyStroke& stroke);
    std::string Appended(std::string_view typed) const;
    bool Accepts(std::string_view before, char next) const;
    void ShowText();

    std::string text;
    Content content = Content::Any;
    /// 0 for no limit.
    int characterLimit = 0;
    Handle<Label> label;
    /// Optional; shown while there is no text.
    Handle<SceneObject> placeholder;
};

} // namespace Engine
