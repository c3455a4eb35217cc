#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace Tessarine::Persistence {

/// While one lives, the save files that are written count as one change: a run that is killed before its end has
/// them all put back at the next start. An inner transaction is part of the outer one.
///
///     const FileTransaction transaction;
///     inventory.AddInventory(prize, 1); // saves the inventory
///     profile.EndCraft(slot);           // saves the profile
///
/// For the main thread, and for files directly in the player's folder. It must end within its frame.
class FileTransaction {
public:
    static bool IsOpen();
    /// To be called before a file is replaced or deleted. Outside a transaction it does nothing.
    static void KeepOldVersion(const std::string& path);
    /// Replaces a file in one step. If its old version is kept, the wait for the disk is put off until the transaction
    /// ends, and is then one for all its files.
    static bool Write(const std::string& path, std::string_view contents);
    /// The same for a file that is not undone with the others. Outside a transaction it waits at once.
    static bool WriteForGood(const std::string& path, std::string_view contents);
    /// To be called when a write has failed: at its end the transaction puts back what it has written.
    static void Fail();
    /// The callback is called if the present transaction is put back in this run.
    static void IfUndone(std::function<void()> callback);
    /// Undoes a transaction that the last run left open. To be called before any save file is read.
    static void RollBackUnfinished();

    FileTransaction();
    /// An exception ends it like any other way out: the records in memory have changed all the same.
    ~FileTransaction();
    FileTransaction(const FileTransaction&) = delete;
    FileTransaction& operator=(const FileTransaction&) = delete;
};

} // namespace Tessarine::Persistence
