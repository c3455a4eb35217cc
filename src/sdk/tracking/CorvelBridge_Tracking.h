/*
 * Passes the game's tracking calls on to the SDK and keeps no state here, so what one method sets
 * another reads back from the SDK. The setters return nothing and so report no failure. The
 * questions about event types are static and need no instance.
 */
#pragma once

#include "sdk/frame/Library.h"

namespace Tessarine {

/// The SDK's tracking: the player's consent to sharing usage, values of the session, and events.
class CorvelBridge_Tracking : public Sdk::Wrapper<CorvelBridge_Tracking> {
public:
    void LogEvent(const Text& type, const TextMap& parameters) const
    {
        Core::Call<"CorvelBridge_Tracking_logEvent">(type, parameters);
    }

    /// The player's consent.
    bool IsEnabled() const { return Core::Call<"CorvelBridge_Tracking_isEnabled", bool>(); }
    void SetEnabled(bool enable) const { Core::Call<"CorvelBridge_Tracking_setEnabled">(enable); }
    // A second switch with its own entries; nothing in this class ties it to the first, so a
    // caller that means both must set both.
    bool IsPostEnabled() const { return Core::Call<"CorvelBridge_Tracking_isPostEnabled", bool>(); }
    void SetPostEnabled(bool enable) const { Core::Call<"CorvelBridge_Tracking_setPostEnabled">(enable); }

    Text GetSessionId() const { return Core::Call<"CorvelBridge_Tracking_getSessionId", Text>(); }
    void AddCustomSessionValue(const Text& key, const Text& value) const
    {
        // The entry ends in SessionData where the method says SessionValue. The text names the
        // SDK's function, so leave it alone when renaming the method.
        Core::Call<"CorvelBridge_Tracking_addCustomSessionData">(key, value);
    }
    void RemoveCustomSessionValue(const Text& key) const
    {
        Core::Call<"CorvelBridge_Tracking_removeCustomSessionData">(key);
    }
    /// The SDK has no entry for this, so the values stay.
    void ClearCustomSessionData() const {}
    // Uses a different entry from the session values, and no method here takes an attribute away
    // again.
    void SetTrackingAttribute(const Text& key, const Text& value) const
    {
        Core::Call<"CorvelBridge_Tracking_setTrackingAttribute">(key, value);
    }

    static bool IsCorvelStandardEvent(const Text& type)
    {
        return Core::Call<"CorvelBridge_Tracking_isCorvelStandardEvent", bool>(type);
    }
    // The SDK decides which types count as equal, so ask here and do not compare the texts with
    // ==.
    static bool IsEventTypeEqual(const Text& event, const Text& otherEvent)
    {
        return Core::Call<"CorvelBridge_Tracking_isEventTypeEqual", bool>(event, otherEvent);
    }
    // The entry gets an array of pointers with a null at its end, so two types fill three slots.
    // The pointers belong to the texts in the list, which must stay unchanged during the call.
    static bool IsEventTypeMemberOfSet(const Text& event, const TextList& eventTypeSet);
};

} // namespace Tessarine
