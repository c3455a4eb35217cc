/*
 * Maps each record type to one text file in a folder and moves records between the two. Save and
 * Load agree on the path through StoragePathFor. Load fills a record fresh from the type's create
 * function and turns a failure into a result, which gives the caller the chance to call KeepAside
 * before a later save replaces the file.
 */
#include "profile/save/LocalPersistor.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "profile/files/FileTransaction.h"
#include "profile/save/RecordJson.h"

namespace Tessarine::Persistence {

std::string LocalPersistor::StoragePathFor(const PersistableType& type) const
{
    return Engine::Files::Combine(persistentDataPath, type.name) + "local.txt";
}

void LocalPersistor::Save(IPersistable& data) const
{
    const std::string path = StoragePathFor(data.GetType());
    FileTransaction::KeepOldVersion(path);
    fileWrapper.WriteAllText(path, RecordJson::ToFileText(data));
    // Reached only if the write did not throw, so a failed save leaves the record dirty.
    data.MarkNotDirty(SaveType::Local);
    App::PlugIns().SyncFS();
}

LocalPersistor::LoadResult LocalPersistor::Load(const PersistableType& type) const
{
    const std::string path = StoragePathFor(type);
    if (!Engine::Files::Exists(path)) {
        // A folder in its place would make every later save fail.
        return {.record = nullptr, .isUnreadable = Engine::Files::DirectoryExists(path)};
    }
    try {
        std::shared_ptr<IPersistable> record = type.create();
        RecordJson::FillFromFileText(*record, fileWrapper.ReadAllText(path));
        // What was just read does not count as a change, for the disk or for the cloud.
        record->MarkNotDirty(SaveType::Local);
        record->MarkNotDirty(SaveType::Network);
        return {record};
    } catch (const std::exception& failure) {
        Engine::Log::Warning("The save file {} is unreadable: {}", path, failure.what());
        return {.record = nullptr, .isUnreadable = true};
    }
}

void LocalPersistor::KeepAside(const PersistableType& type) const
{
    const std::string path = StoragePathFor(type);
    std::string aside = path + ".unreadable";
    // Takes the first free name, so earlier copies survive: with .unreadable and .unreadable2
    // present, the file becomes .unreadable3.
    for (int number = 2; Engine::Files::Exists(aside); ++number) {
        aside = fmt::format("{}.unreadable{}", path, number);
    }
    if (Engine::Files::Move(path, aside)) {
        Engine::Log::Info("It is kept as {}", aside);
    }
}

} // namespace Tessarine::Persistence
