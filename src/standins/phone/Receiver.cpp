/*
 * Posts a text to the main thread, where the target object is looked up by name only once the task
 * runs.
 */
#include "standins/phone/Receiver.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/MainThread.h"

namespace StandIns {

void Receiver::SendLater(std::string text) const
{
    // Captures a copy, since this receiver may be gone by then.
    Engine::MainThread::Post([receiver = *this, text = std::move(text)] {
        const Engine::Handle<Engine::SceneObject> target = Engine::FindObject(receiver.object);
        if (!target || !target->Send(receiver.method, text)) {
            Engine::Log::Warning("The phone's message {} found no receiver on {}", receiver.method, receiver.object);
        }
    });
}

} // namespace StandIns
