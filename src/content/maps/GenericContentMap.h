#pragma once

#include "content/maps/ContentAccessor.h"
#include "content/maps/ContentList.h"
#include "content/maps/IContentItem.h"
#include "engine/assets/Resources.h"

#include <string_view>
#include <unordered_map>

namespace Tessarine {

/// The reports of a content map, kept out of its template.
class ContentMapErrors {
public:
    static void LogMissingList(std::string_view resource, const std::type_info& list);
    [[noreturn]] static void ThrowEmptyEntry(std::string_view resource);
};

/// Loads one list asset on first use and finds its items by key. A map names its list and its well-known items:
///
///     class Currencies : public GenericContentMap<Currencies, InventoryItemList, InventoryItem> {
///     public:
///         static constexpr std::string_view ResourceFile = "AllCurrencies_List";
///
///         static inline const Slot Gold{"Gold"};
///     };
///
/// `Currencies::Gold()` is then the item with that key, or null when the list lacks it.
template <class MapType, class List, class ItemType>
class GenericContentMap {
public:
    /// What a map puts before a key to name its accessor.
    static constexpr std::string_view ACCESSOR_PREFIX = "";

    /// The typed accessor of one well-known item. Once bound, a call is a test and a read.
    class Slot final : public ContentAccessor {
    public:
        explicit Slot(std::string_view key) : ContentAccessor(typeid(MapType), MapType::ACCESSOR_PREFIX, key) {}

        ItemType* operator()() const
        {
            if (!item) [[unlikely]] {
                Bind();
            }
            return item;
        }

        IContentItem* Item() const override { return (*this)(); }

    private:
        [[gnu::noinline]] void Bind() const { item = Instance().LastWithKey(Key); }

        mutable ItemType* item = nullptr;
    };

    static const MapType& Instance()
    {
        static const MapType instance;
        return instance;
    }

    /// The list asset; null when it could not be loaded.
    static List* All() { return Instance().Asset(); }

    /// The first item with exactly that key, or null.
    static ItemType* FromKey(std::string_view key)
    {
        const auto& items = Instance().cache;
        const auto found = items.find(key);
        return found != items.end() ? found->second : nullptr;
    }

    /// The accessor with exactly that name, or null.
    static const Slot* FindSlot(std::string_view name)
    {
        return static_cast<const Slot*>(ContentAccessor::Find(typeid(MapType), name));
    }

    List* Asset() const { return asset; }

protected:
    GenericContentMap() : asset(Engine::Resources::Load<List>(MapType::ResourceFile))
    {
        if (!asset) {
            ContentMapErrors::LogMissingList(MapType::ResourceFile, typeid(List));
            return;
        }
        for (ItemType* item : asset->Items()) {
            if (!item) {
                ContentMapErrors::ThrowEmptyEntry(MapType::ResourceFile);
            }
            cache.emplace(item->Key(), item);
        }
    }

private:
    ItemType* LastWithKey(std::string_view key) const
    {
        if (!cache.contains(key)) {
            return nullptr;
        }
        auto last = asset->Items().rbegin();
        while ((*last)->Key() != key) {
            ++last;
        }
        return *last;
    }

    List* asset;

    /// The keys belong to the items, which live for the whole run.
    std::unordered_map<std::string_view, ItemType*> cache;
};

} // namespace Tessarine
