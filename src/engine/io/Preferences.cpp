/*
 * Keeps one JSON object of small values in memory and writes it to the player's folder on request.
 * Access goes through WithStore, which takes the lock and loads another file when the player's
 * folder has changed; SaveChanges alone goes straight to the open store. Setting and deleting only
 * raise a flag, and Flush does the writing.
 */
#include "engine/io/Preferences.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"

#include <mutex>

namespace Engine {

namespace {

/// The values of one player's folder.
struct Store {
    std::string path;
    Json values = Json::object();
    bool changed = false;
    /// Keeps a full disk from being tried, and reported, on every frame.
    bool lastSaveFailed = false;
};

Store Load(const std::string& path)
{
    Store store{.path = path};
    const std::optional<std::string> text = Files::Read(path);
    if (!text) {
        return store;
    }
    if (std::optional<Json> values = TryParseJson(*text); values && values->is_object()) {
        store.values = std::move(*values);
    } else {
        Log::Warning("{} is damaged; it is set aside and the preferences start afresh", path);
        // Moved away because the next save would otherwise overwrite the damaged text.
        Files::Move(path, path + ".damaged");
    }
    return store;
}

void Flush(Store& store)
{
    if (store.changed) {
        // Invalid UTF-8 in a value is written as the replacement character; by default dump would
        // throw.
        const std::string text = store.values.dump(1, ' ', false, Json::error_handler_t::replace);
        store.lastSaveFailed = !Files::WritePrivate(store.path, text);
        // Cleared even after a failure, so that SaveChanges does not retry on each frame.
        // lastSaveFailed remembers it for Save.
        store.changed = false;
    }
}

constinit std::mutex preferencesMutex;

Store& OpenStore()
{
    // Never destroyed: saving goes on while the program's statics are being torn down.
    static auto* store = new Store;
    return *store;
}

/// Runs an action, under the lock, on the store of the present player's folder.
template <class Action>
auto WithStore(Action action)
{
    const std::lock_guard lock(preferencesMutex);
    Store& store = OpenStore();
    if (const std::string path = Files::DataPath("preferences.json"); path != store.path) {
        // Replaces the values and both flags, so changes to the former folder's store must be
        // saved before the switch.
        store = Load(path);
    }
    return action(store);
}

// The type test comes before the conversion: a key that holds the string "5" gives GetInt its
// fallback.
template <class Value>
Value Get(std::string_view key, Value fallback, bool (Json::*hasType)() const noexcept)
{
    return WithStore([&](const Store& store) {
        const auto found = store.values.find(std::string(key));
        return found != store.values.end() && ((*found).*hasType)() ? found->template get<Value>() : fallback;
    });
}

void Set(std::string_view key, const Json& value)
{
    WithStore([&](Store& store) {
        // A new key starts as null here and so differs from the value. Setting 3 over 3 raises no
        // flag.
        Json& slot = store.values[std::string(key)];
        store.changed |= slot != value;
        slot = value;
    });
}

} // namespace

bool Preferences::HasKey(std::string_view key)
{
    return WithStore([key](const Store& store) { return store.values.contains(std::string(key)); });
}

int Preferences::GetInt(std::string_view key, int fallback)
{
    return Get(key, fallback, &Json::is_number_integer);
}

std::string Preferences::GetString(std::string_view key, std::string_view fallback)
{
    return Get(key, std::string(fallback), &Json::is_string);
}

void Preferences::SetInt(std::string_view key, int value)
{
    Set(key, value);
}

void Preferences::SetString(std::string_view key, std::string_view value)
{
    Set(key, std::string(value));
}

void Preferences::DeleteKey(std::string_view key)
{
    WithStore([key](Store& store) { store.changed |= store.values.erase(std::string(key)) > 0; });
}

void Preferences::DeleteAll()
{
    WithStore([](Store& store) {
        store.values.clear();
        store.changed = true;
    });
}

bool Preferences::Save()
{
    return WithStore([](Store& store) {
        // Raises the flag again after a failed write, so an explicit save does retry.
        store.changed |= store.lastSaveFailed;
        Flush(store);
        return !store.lastSaveFailed;
    });
}

void Preferences::SaveChanges()
{
    const std::lock_guard lock(preferencesMutex);
    // Bypasses WithStore, so changes go to the file they belong to even if the player's folder has
    // changed since.
    Flush(OpenStore());
}

void Preferences::Reload()
{
    WithStore([](Store& store) { store = Load(store.path); });
}

} // namespace Engine
