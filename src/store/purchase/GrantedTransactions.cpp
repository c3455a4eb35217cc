/*
 * Remembers granted transactions in a persisted record that its static methods fetch anew on each
 * call; Contains is to be asked before Add, which does not look for duplicates.
 */
#include "store/purchase/GrantedTransactions.h"

#include "profile/save/LocalStorage.h"

#include <algorithm>

namespace Tessarine {

using Persistence::GamePersistableManager;

void GrantedTransactions::Describe(Engine::Fields<GrantedTransactions>& fields)
{
    fields.Add("ids", &GrantedTransactions::ids);
}

bool GrantedTransactions::Contains(const std::string& id)
{
    return std::ranges::count(GamePersistableManager::GetPersistable<GrantedTransactions>()->ids, id) > 0;
}

void GrantedTransactions::Add(const std::string& id)
{
    const auto record = GamePersistableManager::GetPersistable<GrantedTransactions>();
    record->ids.push_back(id);
    // Announced after the id is in the list, so that a save it prompts includes it.
    record->OnDataChanged();
}

bool GrantedTransactions::AreSaved()
{
    return !Persistence::LocalStorage::Instance().HasUnwrittenRecords();
}

} // namespace Tessarine
