#pragma once

#include <optional>
#include <string>
#include <variant>

#include "engine/reflect/Fields.h"

namespace Tessarine::Automation {

enum class AutomationRequestType {
    None,
    Tap,
    TapMoving,
    Scroll,
    GetMessageHierarchy,
    KeepAlive,
    Quit,
    Cheat,
    Screenshot,
    Error,
    Slide,
};

/// A request that has no members but its type.
struct AutomationRequest {
    static void Describe(Engine::Fields<AutomationRequest>& fields);

    AutomationRequestType Type = AutomationRequestType::None;
};

/// For Tap and TapMoving. The position and the render info are those that the hierarchy dump gave.
struct AutomationTapRequest : AutomationRequest {
    static void Describe(Engine::Fields<AutomationTapRequest>& fields);

    float X = 0;
    float Y = 0;
    float Z = 0;
    std::string RenderInfo;
    std::string Name;
};

/// For Scroll, and for Slide, which uses only the name.
struct AutomationScrollRequest : AutomationRequest {
    static void Describe(Engine::Fields<AutomationScrollRequest>& fields);

    Engine::Vec3 Item{};
    Engine::Vec3 Start{};
    Engine::Vec3 End{};
    std::string RenderInfo;
    std::string Name;
};

/// Drivers may also give these by number, so the order is fixed.
enum class AutomationCheatCommandType {
    PerformanceMetrics,
    ResetProfile,
    JumpToLevel,
    WinGame,
    LoseGame,
    LoseGameWithZeroMoves,
    AutoPlayGame,
    DisableAutoPlayer,
    AddLives,
    AddCoins,
    AddAllIngredients,
    UnlockAllBoosts,
    AddAllBoosts,
    AddBoost,
    AddRandomUnlockedBoost,
    BoardActivateBoost,
    ClearAllBoosts,
    UnlockAllLevels,
    UnlockBoost,
    ClearAllIngredients,
    ClearCoins,
    UnlockHaloGems,
    AutoCompleteFUE,
    UnlockAllFeatures,
    SetPerformanceMetricID,
    JumpToMap,
    NoFennix,
    ChangeLOD,
    DisableNetworkErrors,
    ScrollToFormula,
    UnlockFPS,
    UnlockAllCharms,
    GemMetrics,
    CompleteCurrentConstellation,
};

/// For Cheat.
struct AutomationCheatRequest : AutomationRequest {
    static void Describe(Engine::Fields<AutomationCheatRequest>& fields);

    /// A number that names no command is allowed, and does nothing.
    AutomationCheatCommandType Command = AutomationCheatCommandType::PerformanceMetrics;
    std::optional<std::string> Parameter;
};

/// A text that could not be read as a request.
struct AutomationRequestError {
    std::string ErrorMessage;
};

/// What a text turned out to be; the first alternative is an object without any member.
using ParsedRequest = std::variant<std::monostate, AutomationRequestError, AutomationRequest, AutomationTapRequest,
                                   AutomationScrollRequest, AutomationCheatRequest>;

/// Fills described objects from a driver's JSON. Unlike in saves, an enumerator goes by its name, and a text is never
/// made from a number. A number may be written as a text.
class AutomationObjectParser {
public:
    /// Members that are null, or that the object does not have, are ignored.
    static void SetObjectFieldsFromJsonDictionary(Engine::ValueRef object, const Engine::Json& dictionary);
    /// Replaces the list's elements.
    static void ParseList(Engine::ValueRef list, const Engine::Json& elements);
};

/// Reads {"Tap": {"Type": "Tap", ...}}: the first key picks the members, and "Type" says what to do with them.
class AutomationRequestParser {
public:
    static ParsedRequest Parse(const std::string& text);
};

} // namespace Tessarine::Automation
