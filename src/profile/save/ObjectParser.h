#pragma once

#include "engine/core/JsonFwd.h"
#include "engine/reflect/ValueType.h"

namespace Varnok {

/// Maps an object to JSON and back by its field table. Every failure throws, and nothing is logged.
///
/// In both forms a date is its ticks in UTC, a time span its ticks, an enumerator its number and an absent value null.
class ObjectParser {
public:
    enum class Form {
        /// Public fields, then properties; a dictionary is an object.
        Object,
        /// Fields only, private ones too, inherited ones first; a dictionary is two parallel lists.
        Marked,
    };

    static constexpr int MaxNestingLevel = 15;

    /// Pass `Engine::RefTo(&object)`.
    static Engine::Json toJsonDictionary(Engine::ValueRef object, Form form = Form::Object);

    /// Members that the dictionary lacks keep their values. Unknown and read-only members are ignored.
    static void setObjectFieldsFromJsonDictionary(Engine::ValueRef object, const Engine::Json& dictionary,
                                                  Form form = Form::Object);
};

} // namespace Varnok
