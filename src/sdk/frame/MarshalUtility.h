#pragma once

#include "engine/core/JsonFwd.h"
#include "engine/time/DateTime.h"
#include "engine/util/OrderedMap.h"
#include "sdk/frame/CRecords.h"

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <string>
#include <vector>

namespace Tessarine {

namespace Sdk {

using Text = std::string;
/// For the few texts whose null differs from empty.
using OptionalText = std::optional<std::string>;
using TextList = std::vector<std::string>;
using TextMap = Engine::OrderedMap<std::string, std::string>;
using Bytes = std::vector<uint8_t>;

} // namespace Sdk

/// Converts between the game's values and the C forms of the native SDK. Safe on any thread.
class MarshalUtility {
public:
    static constexpr char CINTERFACE_LIB_NAME[] = "CorvelCInterface";
    static constexpr char BASE2_LIB_NAME[] = "CorvelCInterfaceBase2";
    static constexpr char TRACKING_LIB_NAME[] = "CorvelCInterfaceTracking2";
    static constexpr char SOCIALCONNECTOR_LIB_NAME[] = "CorvelCInterfaceSocialConnector";

    // Modules of the SDK that no entry is bound to.
    static constexpr char OSTREL_LIB_NAME[] = "CorvelCInterfaceOstrel";
    static constexpr char FACEBOOK_LIB_NAME[] = "CorvelCInterfaceFacebook2";
    static constexpr char LINE_LIB_NAME[] = "CorvelCInterfaceLine";
    static constexpr char TWITCH_LIB_NAME[] = "CorvelCInterfaceTwitch";
    static constexpr char TWITTER_LIB_NAME[] = "CorvelCInterfaceTwitter";
    static constexpr char KAKAO_LIB_NAME[] = "CorvelCInterfaceKakao";
    static constexpr char FRIENDS_LIB_NAME[] = "CorvelCInterfaceFriends2";
    static constexpr char GOOGLE_LIB_NAME[] = "CorvelCInterfaceGoogle";
    static constexpr char MESSAGING_LIB_NAME[] = "CorvelCInterfaceMessaging";
    static constexpr char PLINTH_LIB_NAME[] = "CorvelCInterfacePlinth2";

    /// How a container came from the SDK. Its outer arrays are always freed; its elements too, unless it is the
    /// argument of a callback.
    enum class MarshalType { ReturnValue, CallbackParam, OutParam };

    // What these four give is the caller's, to be freed with the C allocator. Empty containers give null pointers.
    static char* StringToCoTaskMemUtf8(std::string_view text);
    static CorvelBridge_Map ConvertDictionaryToMap(const Sdk::TextMap& dictionary);
    static CorvelBridge_Data ConvertDataToStruct(const Sdk::Bytes& bytes);
    static char** ConvertArrayToPtr(const Sdk::TextList& texts);

    /// Copies a text of the SDK's and frees it by the rules of `type`.
    static Sdk::OptionalText ConvertPtrToString(char* text, MarshalType type);
    /// Throws std::invalid_argument for a key that occurs twice.
    static Sdk::TextMap ConvertMapToDictionary(CorvelBridge_Map map, MarshalType type);
    /// The bytes stay the SDK's. Nothing for a null pointer.
    static std::optional<Sdk::Bytes> ConvertStructToData(CorvelBridge_Data data);
    static Sdk::TextList ConvertPtrToStringArray(char** texts, MarshalType type);

    /// Hands each object of a null-ended array to `factory`, which takes it over, and frees the array.
    template <class T, class Factory>
    static std::vector<T> ConvertPtrToArray(void** objects, Factory factory)
    {
        std::vector<T> handles;
        for (void** object = objects; object && *object; ++object) {
            handles.push_back(factory(*object));
        }
        std::free(objects);
        return handles;
    }

    /// Copies `count` records and frees their block. A record with fields of its own to free has `Release()`, and
    /// `Read()` to give its value.
    template <class T, class Record = T>
    static std::vector<T> ConvertPtrToArray(int count, Record* records, MarshalType type)
    {
        std::vector<T> values(static_cast<size_t>(std::max(count, 0)));
        for (size_t i = 0; records && i < values.size(); ++i) {
            if constexpr (std::is_same_v<T, Record>) {
                values[i] = records[i];
            } else {
                values[i] = records[i].Read();
                if (type != MarshalType::CallbackParam) {
                    records[i].Release();
                }
            }
        }
        std::free(records);
        return values;
    }

    // The SDK's dictionaries are JSON trees whose every leaf is a text: the number 12 becomes "12".
    static Engine::Json ConvertJsonToObject(const Engine::Json& node);
    /// These two give an empty container for null, and throw std::invalid_argument for a node of another kind.
    static Engine::Json ConvertJsonToList(const Engine::Json& array);
    static Engine::Json ConvertJsonToDictionary(const Engine::Json& object);
    /// The dictionary that a JSON text holds; an empty one for any text that is not an object.
    static Engine::Json ParseDictionary(std::string_view text);

    // The way back throws std::invalid_argument for what the SDK has no type for, such as a 64-bit integer.
    static Engine::Json ConvertObjectToJson(const Engine::Json& value);
    static Engine::Json ConvertListToJson(const Engine::Json& list);
    static Engine::Json ConvertDictionaryToJson(const Engine::Json& dictionary);

    /// In local time.
    static Engine::DateTime UnixTimeStampToDateTime(double seconds);
    /// Rounded down to a whole second.
    static double DateTimeToUnixTimeStamp(Engine::DateTime date);
};

} // namespace Tessarine
