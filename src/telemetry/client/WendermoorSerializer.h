#pragma once

#include "profile/files/ObjectFile.h"

#include <istream>
#include <iterator>
#include <ostream>

namespace Kestro::Wendermoor {

/// Puts single objects into streams, in the form that the client's files have.
class WendermoorSerializer {
public:
    template <class T>
    static void serialize(std::ostream& stream, const T& object)
    {
        stream << Tessarine::ObjectFile::ToText(Engine::TypeOf<T>(), &object);
    }

    /// Takes the rest of the stream. Nothing when that is damaged or holds another type.
    template <class T>
    static std::optional<T> deserialize(std::istream& stream)
    {
        const std::string text(std::istreambuf_iterator<char>(stream), {});
        T object{};
        const bool isRead = Tessarine::ObjectFile::FromText(text, Engine::TypeOf<T>(), &object, "The stream");
        return isRead ? std::optional<T>(std::move(object)) : std::nullopt;
    }
};

} // namespace Kestro::Wendermoor
