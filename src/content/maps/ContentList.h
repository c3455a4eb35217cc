#pragma once

#include "engine/assets/Asset.h"

#include <vector>

namespace Tessarine {

/// Whatever holds the items of one kind in order.
template <class Item>
class IContentList {
public:
    virtual ~IContentList() = default;

    virtual const std::vector<Item>& Items() const = 0;
};

/// The data asset behind a content map: `class CounterList : public ContentList<CounterDescription> {};`
template <class Item>
class ContentList : public Engine::Asset, public IContentList<Item*> {
public:
    static void Describe(Engine::Fields<ContentList>& fields) { fields.Add("AllItems", &ContentList::AllItems); }

    const std::vector<Item*>& Items() const override { return AllItems; }

    std::vector<Item*> AllItems;
};

} // namespace Tessarine
