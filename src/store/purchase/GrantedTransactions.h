#pragma once

#include "profile/save/Persistable.h"

#include <vector>

namespace Tessarine {

/// The store's transactions whose items this device has granted. A game that dies before it has told the store is
/// offered the transaction again, and finds it here.
class GrantedTransactions : public Persistence::Persistable<GrantedTransactions> {
public:
    static constexpr std::string_view TypeName = "GrantedTransactions";

    static void Describe(Engine::Fields<GrantedTransactions>& fields);

    static bool Contains(const std::string& id);
    /// Call it just before the grant, whose save then takes the note along: a kill keeps both or neither.
    static void Add(const std::string& id);
    /// False while a failed write may keep the latest grant in memory only.
    static bool AreSaved();

    bool IsReceipt() const override { return true; }

private:
    std::vector<std::string> ids;
};

} // namespace Tessarine
