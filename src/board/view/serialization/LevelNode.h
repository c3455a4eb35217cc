#pragma once

#include "board/model/ModelFwd.h"
#include "engine/core/JsonFwd.h"
#include "engine/core/Math.h"

#include <optional>
#include <stdexcept>
#include <string>

namespace Tessarine::Serialization {

/// A level file breaks the format. The message names the node.
class LevelFormatError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// One node of a level file, whose scalars are all written as strings. A required key that is missing, and any value
/// that does not have its form, throws a `LevelFormatError`.
class LevelNode {
public:
    /// Nothing on a board lies further than this many cells from the middle, or reaches further.
    static constexpr int MAX_DISTANCE = 64;

    /// The JSON must outlive the node. `place` says where it is, for a node that has no name.
    LevelNode(const Engine::Json& json, const std::string& place);

    /// T is a string, bool, int, float, vector, or a list of strings or ints.
    template <class T>
    T Required(std::string_view key) const
    {
        T value{};
        Parse(key, Text(key), value);
        return value;
    }

    template <class T>
    T Optional(std::string_view key, T fallback) const
    {
        return Has(key) ? Required<T>(key) : fallback;
    }

    /// Leaves the field alone when the key is absent.
    template <class T>
    void Read(std::string_view key, T& field) const
    {
        field = Optional(key, field);
    }

    /// A required number of cells, within `MAX_DISTANCE` of 0.
    template <class T>
    T Distance(std::string_view key) const
    {
        const T value = Required<T>(key);
        if (value < -MAX_DISTANCE || value > MAX_DISTANCE) {
            Reject(key, "lies too far out");
        }
        return value;
    }

    /// "X" and "Y", in whole cells.
    Engine::Vec3 Position() const { return {Distance<int>("X"), Distance<int>("Y"), 0}; }
    /// Keys that name no descriptor are logged and left out.
    Model::DescriptorArray Descriptors(std::string_view key) const;

    /// The item of a content map that a key names. Null when the key is absent; also, with an error, when it names
    /// none.
    template <class Map>
    auto* Content(std::string_view key) const
    {
        auto* item = Has(key) ? Map::FromKey(Text(key)) : nullptr;
        if (Has(key) && !item) {
            ReportUnknown(key, Text(key));
        }
        return item;
    }

    bool Has(std::string_view key) const;
    std::optional<LevelNode> Embedded(std::string_view key) const;
    std::vector<LevelNode> Children() const;

    [[noreturn]] void Reject(std::string_view key, std::string_view problem) const;
    /// Logs a name that refers to nothing. The build goes on.
    void ReportUnknown(std::string_view key, std::string_view name) const;
    const std::string& Label() const { return label; }

private:
    const std::string& Text(std::string_view key) const;

    void Parse(std::string_view key, const std::string& text, std::string& value) const;
    void Parse(std::string_view key, const std::string& text, bool& value) const;
    void Parse(std::string_view key, const std::string& text, int& value) const;
    void Parse(std::string_view key, const std::string& text, float& value) const;
    void Parse(std::string_view key, const std::string& text, Engine::Vec3& value) const;
    void Parse(std::string_view key, const std::string& text, std::vector<std::string>& values) const;
    void Parse(std::string_view key, const std::string& text, std::vector<int>& values) const;

    const Engine::Json* json;
    std::string label;
};

} // namespace Tessarine::Serialization
