/*
 * Writes tunables into members of live objects, found by walking a path of names, and remembers
 * how to undo the writes. Both entry points settle on a starting object; Walk and WalkInto then
 * take turns, one finding a member and the other stepping into its value, until the last member
 * reaches the visitor. A write that can be undone joins a shared list together with its route.
 * RevertAllChanges empties that list by walking the routes again. Faults on the way are thrown,
 * and are caught and logged at the entry points.
 */
#include "services/tunables/SSTReflectionUtil.h"

#include "content/maps/ContentAccessor.h"
#include "content/maps/IContentItem.h"
#include "engine/core/Log.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"
#include "services/tunables/TunableSetters.h"

#include <stdexcept>

namespace Tessarine {
namespace {

using Engine::BoundField;
using Engine::ValueRef;

/// How to find a member again: a path from an object that can tell whether it still lives. The member's own address
/// would not do, since a list on the way to it may be replaced.
struct Route {
    // The path is relative to this object, and may be followed only while life says that it is
    // alive.
    ValueRef start;
    Engine::Lifetime life;
    std::vector<std::string> path;
};

/// Receives the last member of a path, and the route to it from the last object passed.
using MemberVisitor = std::function<void(const BoundField&, const Route&)>;

// The restore function holds no place of its own; it is applied to whatever member the route leads
// to at the time of undoing.
struct RevertCall {
    Route route;
    TunableSetters::Restore restore;
};

std::vector<RevertCall>& RevertCalls()
{
    static std::vector<RevertCall> revertCalls;
    return revertCalls;
}

/// False when the object has no such tunable member.
BoundField GetFieldOrProperty(ValueRef object, const std::string& name)
{
    // An empty reference and a value that is not a record end up alike here, and both throw.
    const auto* type = object ? object.type->As<Engine::RecordType>() : nullptr;
    if (!type) {
        throw std::runtime_error(fmt::format("there is no object to look for '{}' in", name));
    }
    const BoundField member = type->FindField(object.data, name);
    if (member && member->IsTunable()) {
        return member;
    }
    // A second try with an underscore: "price" is looked up as "_price" if the plain name is
    // missing or not tunable. A name that already starts with one ends the search.
    return name.starts_with('_') ? BoundField() : GetFieldOrProperty(object, "_" + name);
}

/// `indexer` is what follows an opening bracket.
ValueRef GetIndexedElement(ValueRef list, const std::string& indexer)
{
    const auto* type = list.type->As<Engine::ListType>();
    // The indexer still has its closing bracket, so "2]" becomes 2. The size check below comes
    // before the element is touched.
    const std::optional<uint32_t> index = Engine::Numbers::ParseUInt(Engine::Text::Replace(indexer, "]", ""));
    if (!type || !index || *index >= type->Size(list.data)) {
        throw std::runtime_error(fmt::format("there is no element [{}", indexer));
    }
    return type->At(list.data, *index);
}

void Walk(ValueRef object, KeyPath path, const Route& route, const MemberVisitor& visit);

/// Goes on from a member's value, through the pointer if it is one.
void WalkInto(ValueRef value, KeyPath rest, const Route& route, const MemberVisitor& visit)
{
    if (const auto* reference = value.type->As<Engine::ReferenceType>()) {
        const ValueRef target = reference->Target(value.data);
        const Engine::Object* tracked = reference->TargetObject(value.data);
        // A tracked target becomes the new start, with just the parts still to go. For "a:b:c"
        // with such a pointer in a, the route is b, c from the target, so undoing no longer
        // depends on the object that held the pointer. An untracked target cannot tell whether it
        // lives, so the older route stays.
        Walk(target, rest, tracked ? Route{target, tracked->Life(), {rest.begin(), rest.end()}} : route, visit);
    } else if (const auto* owner = value.type->As<Engine::OptionalType>()) {
        Walk(owner->Get(value.data), rest, route, visit);
    } else {
        Walk(value, rest, route, visit);
    }
}

/// A last part that names no member is passed over in silence; any other fault throws.
void Walk(ValueRef object, KeyPath path, const Route& route, const MemberVisitor& visit)
{
    // The last part is looked up as it stands, so an index in brackets works only in the parts
    // before it.
    if (path.size() == 1) {
        if (const BoundField member = GetFieldOrProperty(object, path.front())) {
            visit(member, route);
        }
        return;
    }
    // "Rows[1][0]" gives "Rows", "1]" and "0]": the member's name, then one indexer for each level
    // of list.
    const std::vector<std::string> pieces = Engine::Text::Split(path.front(), '[');
    const BoundField member = GetFieldOrProperty(object, pieces.front());
    if (!member) {
        throw std::runtime_error(fmt::format("there is no tunable member '{}'", pieces.front()));
    }
    // The rest of the walk, with the visitor's call, runs inside this callback.
    member.View([&](ValueRef value) {
        for (const std::string& indexer : KeyPath(pieces).subspan(1)) {
            value = GetIndexedElement(value, indexer);
        }
        WalkInto(value, path.subspan(1), route, visit);
    });
}

void Follow(const Route& route, const MemberVisitor& visit)
{
    // Walk takes the first part without checking that there is one.
    if (route.path.empty()) {
        throw std::runtime_error("the path is empty");
    }
    Walk(route.start, route.path, route, visit);
}

void SetFieldOrPropertyOnObject(const IValueProvider& valueProvider, const std::string& key, const BoundField& member,
                                const Route& route)
{
    if (!member->IsWritable()) {
        throw std::runtime_error(fmt::format("'{}' cannot be written", member->Name()));
    }
    member.Edit([&](ValueRef value) {
        // An empty result leaves nothing to undo, so no entry is made.
        if (TunableSetters::Restore restore = TunableSetters::ApplySetterForValue(value, valueProvider, key)) {
            RevertCalls().push_back({route, std::move(restore)});
        }
    });
}

bool LogFailure(std::string_view path, const std::exception& failure)
{
    // Returns false so that a caller can log and report the failure in one statement.
    Engine::Log::Error("SST Error - problem injecting value into path {}, got error: {}, message:{}", path,
                       Engine::NameOfType(typeid(failure)), failure.what());
    return false;
}

Engine::Object& StaticMember(const std::string& typeName, const std::string& memberName)
{
    const std::type_info* map = ContentAccessor::FindMap(typeName);
    const ContentAccessor* accessor = map ? ContentAccessor::Find(*map, memberName) : nullptr;
    // A missing map, a missing item and an item that is no engine object all become null here, so
    // one check covers them.
    auto* item = dynamic_cast<Engine::Object*>(accessor ? accessor->Item() : nullptr);
    if (!item) {
        throw std::runtime_error(fmt::format("'{}' has no item '{}'", typeName, memberName));
    }
    return *item;
}

} // namespace

bool SSTReflectionUtil::SetPath(const IValueProvider& valueProvider, const std::string& key, KeyPath path,
                                ValueRef start, Engine::Lifetime startLife)
{
    try {
        Follow({start, startLife, {path.begin(), path.end()}}, [&](const BoundField& member, const Route& route) {
            SetFieldOrPropertyOnObject(valueProvider, key, member, route);
        });
        // Also reached when the last part named no tunable member, so true does not prove that a
        // value was written.
        return true;
    } catch (const std::exception& failure) {
        return LogFailure(Engine::Text::Join(path, ":"), failure);
    }
}

bool SSTReflectionUtil::SetPathThroughStaticMember(const IValueProvider& valueProvider, const std::string& key,
                                                   KeyPath fullPath)
{
    constexpr std::size_t SELECTION_PARTS = 2;
    // Two parts select the map and the item, and at least one more must name a member.
    if (fullPath.size() <= SELECTION_PARTS) {
        Engine::Log::Error("Must pass at least 3 path parameters");
        return false;
    }
    try {
        Engine::Object& start = StaticMember(fullPath[0], fullPath[1]);
        return SetPathThroughObject(valueProvider, key, fullPath.subspan(SELECTION_PARTS), start);
    } catch (const std::exception& failure) {
        return LogFailure(Engine::Text::Join(fullPath, ":") + ":", failure);
    }
}

void SSTReflectionUtil::RevertAllChanges()
{
    // Newest first, because one member may have been set twice: after 5, 7, 9 the undoing must
    // pass 7 and end at 5. An entry is dropped after its turn even if its object is gone, so the
    // loop ends.
    for (auto& calls = RevertCalls(); !calls.empty(); calls.pop_back()) {
        const RevertCall& call = calls.back();
        if (call.route.life.IsAlive()) {
            Engine::Log::Guard("Undoing a tunable", [&] {
                // The path is walked afresh, and may fail if a list on the way has shrunk; the
                // guard keeps that from stopping the remaining entries.
                Follow(call.route, [&](const BoundField& member, const Route&) { member.Edit(call.restore); });
            });
        }
    }
}

} // namespace Tessarine
