#pragma once

#include "profile/files/FileTransaction.h"
#include "profile/save/LocalStorage.h"

namespace Tessarine::Persistence {

/// Makes the changes and writes them at once, even while the board behind a dialog is busy, so that a kill leaves all
/// of them or none.
template <std::invocable Changes>
void SaveTogether(Changes changes)
{
    const FileTransaction transaction;
    changes();
    LocalStorage::Instance().DoLocalSavesImmediately(IsBoardBusy());
}

} // namespace Tessarine::Persistence
