#pragma once

#include "social/screens/MessageCell.h"

namespace Tessarine {

/// The rows of a page of the message centre. What still waits when the page is refreshed keeps its row, which glides to
/// its new place.
class MessageRows {
public:
    using ObjectHandle = Engine::Handle<Engine::SceneObject>;

    /// A refresh asks for every row again between these two, in the order of the page. The other rows leave.
    void BeginRefresh();
    void EndRefresh();

    /// Whether that item had a row that has not been asked for again yet.
    bool HadRowFor(const MessageCell::Item& item) const;

    /// The row of that item, or a new one.
    MessageCell& RowFor(const MessageCell::Item& item, Engine::Handle<MessageCell> prefab, ObjectHandle parent);

    /// The last line, which counts what has no room.
    void SetOverflow(const std::string& text, Engine::Handle<Engine::Label> prefab, ObjectHandle parent);

    int Count() const { return static_cast<int>(rows.size()); }

private:
    std::vector<Engine::Handle<MessageCell>> rows;
    std::vector<Engine::Handle<MessageCell>> former;
    Engine::Handle<Engine::Label> overflow;
    bool hasOverflow = false;
};

} // namespace Tessarine
