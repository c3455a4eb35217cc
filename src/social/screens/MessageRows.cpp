/*
 * Keeps rows alive across refreshes: they move to a second list, are taken back when their item is
 * asked for again, and otherwise leave at the end. A round is BeginRefresh, the RowFor calls in
 * page order, SetOverflow if needed, then EndRefresh.
 */
#include "social/screens/MessageRows.h"

#include "engine/ui/Label.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {
namespace {

void Leave(Engine::Handle<Engine::SceneObject> row)
{
    // It makes room at once, so that the rows below set off in the same frame.
    HideInMotion(row);
    Destroy(row);
}

} // namespace

void MessageRows::BeginRefresh()
{
    // Leaves rows empty, so Count starts at 0 and grows with the round.
    former = std::exchange(rows, {});
    hasOverflow = false;
}

void MessageRows::EndRefresh()
{
    for (const Engine::Handle<MessageCell>& row : std::exchange(former, {})) {
        Leave(row->Owner());
    }
    if (overflow && !hasOverflow) {
        Leave(overflow->Owner());
    }
}

bool MessageRows::HadRowFor(const MessageCell::Item& item) const
{
    return std::ranges::any_of(former, [&](const auto& row) { return row->IsFor(item); });
}

MessageCell& MessageRows::RowFor(const MessageCell::Item& item, Engine::Handle<MessageCell> prefab, ObjectHandle parent)
{
    const auto known = std::ranges::find_if(former, [&](const auto& row) { return row->IsFor(item); });
    if (known != former.end()) {
        rows.push_back(*known);
        // A row taken back can serve no second item. If a group has split in two, the first part
        // keeps the row and the other gets a new one.
        former.erase(known);
        rows.back()->Owner().SetAsLastSibling();
    } else {
        rows.push_back(Instantiate(prefab, parent));
        ComeInMotion(rows.back()->Owner());
    }
    return *rows.back();
}

void MessageRows::SetOverflow(const std::string& text, Engine::Handle<Engine::Label> prefab, ObjectHandle parent)
{
    if (!overflow) {
        overflow = Instantiate(prefab, parent);
    }
    overflow->SetText(text);
    overflow->Owner().SetAsLastSibling();
    hasOverflow = true;
}

} // namespace Tessarine
