/*
 * Edits a single line of text from the keystrokes of each frame while the field has focus. Focus
 * is one handle shared by the whole program, so at most one field has it. Typed text passes
 * through Appended and Accepts, then SetText, which stores, shows and announces it; text set from
 * code skips those filters and the character limit.
 */
#include "engine/ui/controls/InputField.h"

#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenSpace.h"
#include "engine/util/Text.h"

namespace Engine {

namespace {

Handle<InputField>& FocusedField()
{
    static Handle<InputField> field;
    return field;
}

} // namespace

void InputField::Describe(Fields<InputField>& fields)
{
    fields.Base<Control>();
    fields.Add("text", &InputField::text);
    fields.Add("content", &InputField::content);
    fields.Add("characterLimit", &InputField::characterLimit);
    fields.Add("label", &InputField::label);
    fields.Add("placeholder", &InputField::placeholder);
    fields.Add("onValueChanged", &InputField::onValueChanged);
    fields.Add("onEditEnded", &InputField::onEditEnded);
}

void InputField::SetText(std::string newText)
{
    if (newText != text) {
        SetTextQuietly(newText);
        // Announces the local copy, which stays valid even if a listener changes the text or
        // destroys the field.
        Announce(onValueChanged, ValueChanged, newText);
    }
}

void InputField::SetTextQuietly(std::string newText)
{
    text = std::move(newText);
    ShowText();
}

bool InputField::IsFocused() const
{
    return FocusedField().Get() == this;
}

void InputField::Focus()
{
    if (IsFocused() || !IsUsable()) {
        return;
    }
    if (FocusedField()) {
        // The previous field announces the end of its edit before this one takes the focus.
        FocusedField()->Unfocus();
    }
    FocusedField() = this;
    ShowText();
}

void InputField::Unfocus()
{
    if (IsFocused()) {
        // Focus is cleared first, so that ShowText hides the caret and listeners already find the
        // field unfocused.
        FocusedField() = nullptr;
        ShowText();
        Announce(onEditEnded, EditEnded, std::string(text));
    }
}

void InputField::OnUpdate()
{
    if (!IsFocused()) {
        return;
    }
    const Input& input = Input::Instance();
    for (const KeyStroke& stroke : input.KeyStrokes()) {
        // Checked again for each stroke, since Enter or a listener may have ended the focus
        // partway through the list.
        if (IsFocused()) {
            Obey(stroke);
        }
    }
    const std::optional<Touch>& touch = input.CurrentTouch();
    if (touch && touch->phase == TouchPhase::Began && !ContainsScreenPoint(Owner(), touch->position)) {
        Unfocus();
    }
}

void InputField::OnDisable()
{
    Control::OnDisable();
    // Disabling drops the focus without announcing the end of the edit.
    if (IsFocused()) {
        FocusedField() = nullptr;
    }
}

void InputField::Obey(const KeyStroke& stroke)
{
    if (stroke.kind == KeyStroke::Kind::Text) {
        SetText(Appended(stroke.text));
    } else if (stroke.kind == KeyStroke::Kind::Enter) {
        Unfocus();
    } else if (!text.empty()) {
        SetText(Text::Left(text, Text::Length(text) - 1));
    }
}

std::string InputField::Appended(std::string_view typed) const
{
    std::string longer = text;
    for (const char next : typed) {
        // Each byte is judged against what has been accepted so far: "1.2.3" typed into an empty
        // Decimal field becomes "1.23".
        if (Accepts(longer, next)) {
            longer += next;
        }
    }
    return characterLimit > 0 ? Text::Left(longer, static_cast<size_t>(characterLimit)) : longer;
}

bool InputField::Accepts(std::string_view before, char next) const
{
    if (content == Content::Any) {
        // The cast keeps bytes above 127, as in UTF-8 letters, from counting as negative where
        // char is signed.
        return static_cast<unsigned char>(next) >= ' ';
    }
    const bool isFirstPoint = next == '.' && before.find('.') == std::string_view::npos;
    return (next >= '0' && next <= '9') || (next == '-' && before.empty()) ||
           (content == Content::Decimal && isFirstPoint);
}

void InputField::ShowText()
{
    if (label) {
        label->SetText(text);
        label->SetCaretShown(IsFocused());
    }
    if (placeholder) {
        placeholder->SetActive(text.empty() && !IsFocused());
    }
}

} // namespace Engine
