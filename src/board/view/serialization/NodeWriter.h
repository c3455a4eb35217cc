#pragma once

#include "engine/core/Json.h"
#include "engine/core/Math.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"

namespace Tessarine::Serialization {

/// Fills one node of a level file, with each value in the form in which `LevelNode` reads it.
class NodeWriter {
public:
    explicit NodeWriter(Engine::Json& json) : json(json) {}

    /// Writes the node's type.
    NodeWriter& As(const std::string& type)
    {
        Write("Type", type);
        return *this;
    }

    template <class T>
    void Write(std::string_view key, const T& value)
    {
        json[key] = TextOf(value);
    }

    /// "X" and "Y", in whole cells.
    void WritePosition(Engine::Vec2 position)
    {
        Write("X", Engine::Numbers::RoundToInt(position.x));
        Write("Y", Engine::Numbers::RoundToInt(position.y));
    }

    /// A function of a key and a field, which writes the view's field if it differs from its template's.
    template <class View>
    auto Changes(const View& view, const View& original)
    {
        return [this, &view, &original](std::string_view key, auto View::*field) {
            if (view.*field != original.*field) {
                Write(key, view.*field);
            }
        };
    }

    /// Good until this node gets its next key.
    NodeWriter Embedded(std::string_view key) { return NodeWriter(json[key]); }

private:
    static std::string TextOf(const std::string& text) { return text; }
    static std::string TextOf(bool flag) { return Engine::Text::FromBool(flag); }
    static std::string TextOf(int number) { return std::to_string(number); }
    static std::string TextOf(float number) { return Engine::Numbers::ToString(number); }
    static std::string TextOf(glm::ivec2 point) { return TextOf(std::vector{point.x, point.y}); }
    static std::string TextOf(Engine::Vec3 vector) { return TextOf(std::vector{vector.x, vector.y, vector.z}); }

    /// A template, so that an item whose class is incomplete fails to compile instead of passing for a bool.
    template <class Item>
    static std::string TextOf(Item* item)
    {
        return item ? item->Key() : std::string();
    }

    template <class T>
    static std::string TextOf(const std::vector<T>& list)
    {
        std::vector<std::string> parts;
        for (const T& part : list) {
            parts.push_back(TextOf(part));
        }
        return Engine::Text::Join(parts, ",");
    }

    Engine::Json& json;
};

} // namespace Tessarine::Serialization
