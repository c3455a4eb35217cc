#pragma once

#include "engine/scene/Component.h"

namespace Tessarine {

class AutoPlay;

namespace Events {

/// The automatic player is ready for its targets.
struct AutoPlayerCreated {};

/// The automatic player is gone.
struct AutoPlayerDestroyed {};

} // namespace Events

/// Marks a button, or an object that understands "OnClick", as one that the automatic player may press.
class AutoPlayTarget : public Engine::Component {
public:
    static void Describe(Engine::Fields<AutoPlayTarget>& fields);

    /// Fails when the button is switched off.
    bool TrySendOnClickMessage() const;

    /// Its chance against the other targets of its group.
    float SelectionWeight = 1;

private:
    void OnEnable() override { RegisterTarget(); }
    void OnFirstRun() override;
    void OnDisable() override { UnregisterTarget(); }

    void RegisterTarget();
    void UnregisterTarget();

    /// The player that it is registered with, if any.
    Engine::Handle<AutoPlay> AutoPlayObject;
};

/// The targets below this object form one group. Without a marker, siblings do.
class AutoPlayGroupMarker : public Engine::Component {};

} // namespace Tessarine
