#pragma once

#include <memory_resource>
#include <new>
#include <type_traits>
#include <utility>
#include <vector>

namespace Tessarine::Model {

/// Owns everything that one level's board makes: cells, pieces, fixtures, commands, transitions, fences and actions.
///
/// Nothing is freed before the arena goes, so these objects point at each other with plain pointers and no address is
/// ever used twice. They are destroyed newest first; a destructor must not follow its pointers.
class Arena {
public:
    Arena() = default;
    Arena(const Arena&) = delete;
    Arena& operator=(const Arena&) = delete;

    ~Arena()
    {
        for (auto entry = destructors.rbegin(); entry != destructors.rend(); ++entry) {
            entry->destroy(entry->object);
        }
    }

    template <typename T, typename... Args>
    T* New(Args&&... args)
    {
        T* object = ::new (memory.allocate(sizeof(T), alignof(T))) T(std::forward<Args>(args)...);
        if constexpr (!std::is_trivially_destructible_v<T>) {
            destructors.push_back({object, [](void* owned) { static_cast<T*>(owned)->~T(); }});
        }
        return object;
    }

    /// For the lists of what it owns. What a list outgrows is not used again.
    std::pmr::memory_resource* Memory() { return &memory; }

private:
    struct Destructor {
        void* object;
        void (*destroy)(void*);
    };

    static constexpr std::size_t FIRST_BLOCK_BYTES = 64 * 1024;

    std::pmr::monotonic_buffer_resource memory{FIRST_BLOCK_BYTES};
    std::vector<Destructor> destructors;
};

} // namespace Tessarine::Model
