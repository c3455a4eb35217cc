#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Tessarine {

/// One named value of the tunables file.
template <class T>
struct SSTDataUnit {
    std::string name;
    T value{};
};

/// The tunables file. Each type has an array of its own, so one name can hold a value of each.
struct SSTData {
    /// Nothing unless the body is a JSON object whose four members, where present, are arrays. An entry without a
    /// name, or with a value of another type than its array's, is left out.
    static std::optional<SSTData> Parse(std::string_view body);

    /// The value of the first entry with exactly that name.
    template <class T>
    static std::optional<T> Find(const std::vector<SSTDataUnit<T>>& units, std::string_view name)
    {
        const auto unit = std::ranges::find(units, name, &SSTDataUnit<T>::name);
        return unit != units.end() ? std::optional(unit->value) : std::nullopt;
    }

    std::vector<SSTDataUnit<std::string>> StringProperties;
    std::vector<SSTDataUnit<int>> IntProperties;
    std::vector<SSTDataUnit<bool>> BoolProperties;
    std::vector<SSTDataUnit<float>> FloatProperties;

    /// The names of all four arrays, in that order.
    std::vector<std::string> Keys;
};

} // namespace Tessarine
