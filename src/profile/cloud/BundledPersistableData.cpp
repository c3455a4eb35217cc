/*
 * Packs the live records into one cloud document and unpacks single records from it. WriteData
 * turns a record into JSON text in the public or the private dictionary, and ReadData looks the
 * type up again by name. A blob that cannot be read counts as missing, so one damaged record does
 * not spoil the rest.
 */
#include "profile/cloud/BundledPersistableData.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "engine/core/Log.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/RecordJson.h"

namespace Tessarine::Persistence {

void BundledPersistableData::Describe(Engine::Fields<BundledPersistableData>& fields)
{
    fields.Add("dataVersion", &BundledPersistableData::dataVersion);
    fields.Add("appVersion", &BundledPersistableData::appVersion);
    fields.Add("dataBlobs", &BundledPersistableData::dataBlobs);
    fields.Add("privateData", &BundledPersistableData::privateData);
}

std::shared_ptr<BundledPersistableData> BundledPersistableData::OfLiveRecords()
{
    auto document = std::make_shared<BundledPersistableData>();
    for (const auto& [type, record] : GamePersistableManager::persistables()) {
        if (record->GetNetworkSavePolicy() == NetworkSavePolicy::Bundled) {
            document->WriteData(*record);
        }
    }
    return document;
}

BundledPersistableData::BundledPersistableData() : appVersion(App::PlugIns().GetVersionString()) {}

void BundledPersistableData::WriteData(IPersistable& record)
{
    // The record decides for itself whether friends may read it. The choice matters for privacy,
    // since dataBlobs is the part open to them.
    PersistableStringDictionary& blobs = record.IsPublicSocialData() ? dataBlobs : privateData;
    blobs[std::string(record.GetType().name)] = RecordJson::ToObjectForm(record);
    MarkDirty();
}

std::shared_ptr<IPersistable> BundledPersistableData::ReadData(const PersistableType& type) const
{
    const std::string name(type.name);
    // A type that is in both dictionaries is read from privateData.
    const std::string* blob = privateData.contains(name) ? privateData.TryGet(name) : dataBlobs.TryGet(name);
    if (!blob) {
        return nullptr;
    }
    try {
        std::shared_ptr<IPersistable> record = type.create();
        // If this throws, the half-filled record is dropped and the caller gets null.
        RecordJson::FillFromObjectForm(*record, *blob);
        return record;
    } catch (const std::exception& failure) {
        Engine::Log::Warning("The {} of a cloud document is unreadable: {}", name, failure.what());
        return nullptr;
    }
}

std::shared_ptr<IPersistable> BundledPersistableData::ApplyDataToObject(const PersistableType& type) const
{
    std::shared_ptr<IPersistable> record = ReadData(type);
    // Callers cannot tell a default record from a stored one here; where that matters, as for the
    // cloud's side of a merge, they use ReadData.
    return record ? record : type.create();
}

} // namespace Tessarine::Persistence
