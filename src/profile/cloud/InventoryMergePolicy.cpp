/*
 * Holds the inventory's merge rule for this run and carries a doubt into the next one through an
 * empty marker file, whose presence alone counts.
 */
#include "profile/cloud/InventoryMergePolicy.h"

#include "engine/io/Files.h"
#include "profile/files/FileTransaction.h"

namespace Tessarine::Persistence {

namespace Files = Engine::Files;

namespace {

std::string MarkerPath()
{
    return Files::DataPath("InventoryDatamergemax.txt");
}

} // namespace

void InventoryMergePolicy::Load()
{
    if (Files::Exists(MarkerPath())) {
        current = InventoryMergeType::MergeMax;
    }
}

void InventoryMergePolicy::RequireMergeMax()
{
    current = InventoryMergeType::MergeMax;
    RequireMergeMaxInNextRun();
}

void InventoryMergePolicy::RequireMergeMaxInNextRun()
{
    // The current rule stays as it is, since only the next run starts from the outdated file.
    Files::Write(MarkerPath(), "");
}

void InventoryMergePolicy::OnMerged()
{
    // Has to come before OnSaveTaken deletes the file.
    FileTransaction::KeepOldVersion(MarkerPath());
    OnSaveTaken();
}

void InventoryMergePolicy::OnSaveTaken()
{
    current = InventoryMergeType::ApplyLocalDelta;
    Files::Delete(MarkerPath());
}

} // namespace Tessarine::Persistence
