#pragma once

#include "engine/reflect/Fields.h"
#include "services/tunables/IVariableInjector.h"

namespace Tessarine {

/// Writes a tunable into the member that a path names, and can undo every such write.
///
/// A path sees only the fields that their tables mark as tunable. A name that is not found is tried again with a
/// leading underscore, and any part but the last may carry indexes: "Limits[0]:Value".
class SSTReflectionUtil {
public:
    /// `start` is a tracked object with a field table. A failure is logged, changes nothing and gives false.
    template <class T>
    static bool SetPathThroughObject(const IValueProvider& valueProvider, const std::string& key, KeyPath path,
                                     T& start)
    {
        return SetPath(valueProvider, key, path, Engine::RefTo(&start), start.Life());
    }

    /// The path starts with the full name of a content map and one of its accessors: "Tessarine.InventoryItems:Life".
    static bool SetPathThroughStaticMember(const IValueProvider& valueProvider, const std::string& key,
                                           KeyPath fullPath);

    /// Undoes the writes, newest first, so that every member is back at its built-in value.
    static void RevertAllChanges();

private:
    static bool SetPath(const IValueProvider& valueProvider, const std::string& key, KeyPath path,
                        Engine::ValueRef start, Engine::Lifetime startLife);
};

/// Lets tunables change the well-known items of content maps.
class SSTReflectionInjector final : public IVariableInjector {
public:
    static constexpr std::string_view StaticInjectionPrefix = "scriptable";

    std::string GetPrefix() const override { return std::string(StaticInjectionPrefix); }

    void Inject(const IValueProvider& valueProvider, const std::string& key, KeyPath path) override
    {
        SSTReflectionUtil::SetPathThroughStaticMember(valueProvider, key, path);
    }
};

} // namespace Tessarine
