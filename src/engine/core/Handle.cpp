#include "engine/core/Handle.h"

#include <deque>
#include <stdexcept>
#include <string_view>
#include <vector>

#include <fmt/format.h>

namespace Engine {
namespace {

/// Each living object has a slot that holds its serial number. Slots are reused but never move or go away.
struct SlotTable {
    std::deque<std::uint64_t> slots;
    std::vector<std::uint64_t*> unused;
    std::uint64_t lastSerial = 0;

    std::uint64_t* Take()
    {
        if (unused.empty()) {
            return &slots.emplace_back();
        }
        std::uint64_t* slot = unused.back();
        unused.pop_back();
        return slot;
    }
};

SlotTable& TheTable()
{
    // Never destroyed: singletons that are tracked die while the program exits.
    static auto* table = new SlotTable;
    return *table;
}

} // namespace

Tracked::Tracked()
{
    life.slot = TheTable().Take();
    life.serial = ++TheTable().lastSerial;
    *life.slot = life.serial;
}

void Tracked::EndLife()
{
    if (life.IsAlive()) {
        *life.slot = 0;
        TheTable().unused.push_back(life.slot);
    }
}

void Detail::ThrowDeadHandle(bool wasGiven, const char* function)
{
    // The compiler's signature ends in "[with T = Type]".
    std::string_view type = function;
    type = type.substr(type.rfind("= ") + 2);
    type.remove_suffix(1);
    throw std::logic_error(fmt::format("used a handle to {} {}", wasGiven ? "a destroyed" : "a missing", type));
}

} // namespace Engine
