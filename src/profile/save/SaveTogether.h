#pragma once

#include "profile/files/FileTransaction.h"
#include "profile/save/LocalStorage.h"

namespace Tessarine::Persistence {

/// Makes the changes and writes them at once, so that a kill leaves all of them or none.
template <std::invocable Changes>
void SaveTogether(Changes changes)
{
    const FileTransaction transaction;
    changes();
    LocalStorage::Instance().DoLocalSavesImmediately(false);
}

} // namespace Tessarine::Persistence
