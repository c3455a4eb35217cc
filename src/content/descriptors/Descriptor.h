#pragma once

#include "content/maps/IContentItem.h"
#include "engine/assets/Asset.h"

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace Tessarine {

/// One tag of the board model: a gem colour, a special piece, a kind of fixture or a behaviour.
///
/// The list asset holds one object for each id, so comparing pointers compares ids.
class Descriptor : public Engine::Asset, public IContentItem {
public:
    static void Describe(Engine::Fields<Descriptor>& fields);

    /// The descriptor of an accessor name such as "dBlue". Throws when `Descriptors` has no such accessor.
    static Descriptor* FromString(std::string_view descriptorName);
    static std::vector<Descriptor*> ArrayFromString(std::string_view descriptorListString);
    static std::vector<Descriptor*> ListFromString(std::string_view text) { return ArrayFromString(text); }

    /// The form stored in level files.
    const std::string& Key() const override { return key; }

    /// The id: the position in the list of all descriptors, counted from 1.
    int IntValue() const { return intVal; }

    bool Equals(const Descriptor* other) const { return other && *this == *other; }
    int GetHashCode() const { return intVal; }
    bool operator==(const Descriptor& other) const { return intVal == other.intVal; }

    std::string FriendlyName;

private:
    /// The key and the friendly name are the asset name unless the asset gives others.
    void OnLoaded() override;

    std::string key;
    int intVal = 0;
};

} // namespace Tessarine
