#pragma once

#include "profile/save/IPersistable.h"

namespace Tessarine::Persistence {

/// The base of a saved record T. A record is plain, copyable data with a name and a field table:
///
///     class PartnerData : public Persistable<PartnerData> {
///     public:
///         static constexpr std::string_view TypeName = "PartnerData";
///         static constexpr int CURRENT_DATA_VERSION = 2; // 0 unless given
///         static void Describe(Engine::Fields<PartnerData>& fields); // "dataVersion" is added to these
///     };
template <class T>
class Persistable : public IPersistable {
public:
    using ResolveCallback = T (*)(const T& lastSuccessfulSave, const T& dataSent, const T& dataOnServer);

    static constexpr int CURRENT_DATA_VERSION = 0;

    static const PersistableType& Type()
    {
        static const PersistableType type{T::TypeName,
                                          []() -> std::shared_ptr<IPersistable> { return std::make_shared<T>(); }};
        return type;
    }

    Persistable() { dataVersion = T::CURRENT_DATA_VERSION; }

    /// The merge rule of a record with a cloud bucket of its own. By default this device wins.
    virtual ResolveCallback GetResolveCallback() const
    {
        return [](const T&, const T& dataSent, const T&) { return dataSent; };
    }

    int GetCurrentDataVersion() const final { return T::CURRENT_DATA_VERSION; }
    const PersistableType& GetType() const final { return Type(); }
    Engine::ValueRef Members() final { return {&Engine::TypeOf<T>(), static_cast<T*>(this)}; }

    std::shared_ptr<IPersistable> Resolve(const IPersistable& lastSuccessfulSave, const IPersistable& dataSent,
                                          const IPersistable& dataOnServer) const final
    {
        return std::make_shared<T>(GetResolveCallback()(As(lastSuccessfulSave), As(dataSent), As(dataOnServer)));
    }

private:
    static const T& As(const IPersistable& record) { return dynamic_cast<const T&>(record); }
};

/// The base of a record that travels in the cloud document. List it in BundledDataTypes.cpp.
template <class T>
class BundledPersistable : public Persistable<T> {
public:
    using BundledResolveCallback = typename Persistable<T>::ResolveCallback;

    /// The record's merge rule. By default the cloud wins.
    virtual BundledResolveCallback GetBundledResolveCallback() const
    {
        return [](const T&, const T&, const T& dataOnServer) { return dataOnServer; };
    }

    NetworkSavePolicy GetNetworkSavePolicy() const final { return NetworkSavePolicy::Bundled; }
    BundledResolveCallback GetResolveCallback() const final { return GetBundledResolveCallback(); }
};

} // namespace Tessarine::Persistence
