#pragma once

#include "sdk/frame/CRecords.h"
#include "standins/sdk/runtime/Worker.h"

#include <atomic>
#include <cstdlib>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace StandIns::Corvel {

using CText = const char*;
using TextMap = std::map<std::string, std::string>;

// Copies of what the game has lent to an entry. A null pointer reads as empty.
std::string In(CText text);
TextMap In(CorvelBridge_Map map);
std::string In(CorvelBridge_Data data);
std::vector<std::string> In(const CText* texts);

// Results, which the game frees with the C allocator.
char* Out(const std::string& text);
CorvelBridge_Map Out(const TextMap& map);
char** Out(const std::vector<std::string>& texts);

/// Bytes stay the SDK's.
CorvelBridge_Data Lend(std::string& bytes);

/// Room for `count` pointers and the null one that ends them.
template <class T>
T* NewArray(size_t count)
{
    return static_cast<T*>(std::calloc(count + 1, sizeof(T)));
}

/// One counted reference to an object, which the game holds as an opaque pointer and releases once.
class Reference {
public:
    template <class T>
    static Reference* To(std::shared_ptr<T> object)
    {
        return object ? new Reference(std::move(object)) : nullptr;
    }

    template <class T>
    static Reference* ToCopy(const T& value)
    {
        return To(std::make_shared<T>(value));
    }

    template <class Range>
    static Reference** ToCopies(const Range& values)
    {
        Reference** array = NewArray<Reference*>(values.size());
        Reference** next = array;
        for (const auto& value : values) {
            *next++ = ToCopy(value);
        }
        return array;
    }

    /// A null reference reads as a blank object.
    template <class T>
    static std::shared_ptr<T> Get(const Reference* reference)
    {
        return reference ? std::static_pointer_cast<T>(reference->object) : std::make_shared<T>();
    }

    /// How many the game has not released yet.
    static int LiveCount();

    ~Reference();

private:
    explicit Reference(std::shared_ptr<void> target);

    std::shared_ptr<void> object;
};

using Ref = Reference*;

/// What went wrong. Success is a null ErrorPtr.
struct Error {
    int32_t code = 0;
    std::string reason;
    std::string domain = "com.wub.corvel";
    std::shared_ptr<Error> cause = {};
};

using ErrorPtr = std::shared_ptr<Error>;

inline constexpr int32_t NOT_READY = 101;
inline constexpr int32_t NOT_AVAILABLE = 103;
inline constexpr int32_t INVALID_ARGUMENT = 300;
inline constexpr int32_t NETWORK_NO_CONNECTION = 1002;

ErrorPtr Failure(int32_t code, std::string reason);
Ref Out(ErrorPtr error);

/// The game's token for one callback. The game hears once, when this goes, that it will not be passed back again.
class Token {
public:
    using Hook = std::atomic<void (*)(void* token)>;

    static Hook invalidateHook;
    static Hook disposeHook;

    explicit Token(void* token) : data(token) {}
    Token(const Token&) = delete;
    Token& operator=(const Token&) = delete;
    ~Token();

    void* Data() const { return data; }

    /// Cancels the calls that the game has queued and not run. It waits for one that is running, so hold no lock.
    void Invalidate() const;

private:
    void* data;
};

/// A function of the game with its token. Copies share the token. Call it on the worker only.
template <class... Args>
class Callback {
public:
    using Function = void (*)(Args..., void* token);

    Callback() = default;
    Callback(Function target, void* data) : function(target), token(std::make_shared<Token>(data)) {}

    explicit operator bool() const { return function != nullptr; }
    void operator()(Args... arguments) const { function(arguments..., token->Data()); }

    void* Data() const { return token ? token->Data() : nullptr; }
    void Invalidate() const
    {
        if (token) {
            token->Invalidate();
        }
    }

private:
    Function function = nullptr;
    std::shared_ptr<Token> token;
};

// How each kind of value reaches a callback: texts are lent, objects get a reference of their own.
inline int32_t Pass(int32_t number)
{
    return number;
}
inline CText Pass(const std::string& text)
{
    return text.c_str();
}
template <class T>
Ref Pass(const std::shared_ptr<T>& object)
{
    return Reference::To(object);
}

/// Calls back from the worker, with these values as they are now.
template <class... Args, class... Values>
void Answer(const Callback<Args...>& callback, Values... values)
{
    if (callback) {
        Worker::Instance().Post([callback, values...] { callback(Pass(values)...); });
    }
}

} // namespace StandIns::Corvel
