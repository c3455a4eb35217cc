#include "sdk/frame/CorvelBridge_CallbackHelper.h"

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "sdk/frame/CorvelBridge_Log.h"

#include <mutex>
#include <unordered_set>

namespace Tessarine {
namespace {

using Sdk::CallbackData;

/// The tokens, and the work that the SDK's threads have left for them. Whatever belongs to the game is run and
/// destroyed outside all locks but the valid set's, since it may call the SDK.
class CallbackQueue {
public:
    /// Never destroyed: the SDK may call back while the process ends.
    static CallbackQueue& Instance()
    {
        static CallbackQueue& queue = *new CallbackQueue;
        return queue;
    }

    CallbackData Issue(std::any data)
    {
        const auto token = reinterpret_cast<CallbackData>(++lastToken);
        const std::scoped_lock lock(validLock, dataLock);
        m_validCallbackSet.insert(token);
        dataByToken.emplace(token, std::make_shared<const std::any>(std::move(data)));
        return token;
    }

    std::shared_ptr<const std::any> Find(CallbackData token)
    {
        const std::lock_guard lock(dataLock);
        const auto found = dataByToken.find(token);
        return found == dataByToken.end() ? nullptr : found->second;
    }

    void Post(CallbackData token, std::function<void()> action)
    {
        const std::lock_guard lock(pendingLock);
        m_pendingCallbacks.push_back({token, std::move(action)});
        hasWork = true;
    }

    void Invalidate(CallbackData token)
    {
        const std::lock_guard lock(validLock);
        m_validCallbackSet.erase(token);
    }

    void Release(CallbackData token)
    {
        const std::lock_guard lock(deletedLock);
        m_deletedCallbackList.push_back(token);
        hasWork = true;
    }

    void Dispatch()
    {
        if (!hasWork) {
            return;
        }
        const auto [pending, released] = TakeWork();
        RunValid(pending);
        for (const CallbackData token : released) {
            Invalidate(token);
            if (!Free(token)) {
                CorvelBridge_Log::LOGWS("CorvelBridge_CallbackHelper", "Update > The callback data is not live");
            }
        }
    }

private:
    struct Pending {
        CallbackData token;
        std::function<void()> action;
    };

    /// Both lists at once, so that no release overtakes an action of its token.
    std::pair<std::vector<Pending>, std::vector<CallbackData>> TakeWork()
    {
        const std::scoped_lock lock(pendingLock, deletedLock);
        hasWork = false;
        return {std::exchange(m_pendingCallbacks, {}), std::exchange(m_deletedCallbackList, {})};
    }

    void RunValid(const std::vector<Pending>& pending)
    {
        const std::lock_guard lock(validLock);
        for (const auto& [token, action] : pending) {
            if (m_validCallbackSet.contains(token)) {
                // One that fails must not cost the others their turn: they may be answers to a purchase.
                Engine::Log::Guard("A callback of the SDK", action);
            }
        }
    }

    /// What the token stood for; null when it was not live.
    std::shared_ptr<const std::any> Free(CallbackData token)
    {
        const std::lock_guard lock(dataLock);
        const auto entry = dataByToken.extract(token);
        return entry ? entry.mapped() : nullptr;
    }

    std::atomic<bool> hasWork = false;
    uintptr_t lastToken = 0;

    std::mutex pendingLock;
    std::vector<Pending> m_pendingCallbacks;

    std::mutex deletedLock;
    std::vector<CallbackData> m_deletedCallbackList;

    /// Held while actions run, and they may make or invalidate tokens.
    std::recursive_mutex validLock;
    std::unordered_set<CallbackData> m_validCallbackSet;

    std::mutex dataLock;
    std::unordered_map<CallbackData, std::shared_ptr<const std::any>> dataByToken;
};

Engine::Handle<CorvelBridge_CallbackHelper> s_instance;

} // namespace

Engine::Handle<CorvelBridge_CallbackHelper> CorvelBridge_CallbackHelper::Get()
{
    if (!s_instance && Engine::World::Instance().IsPlaying()) {
        s_instance = Engine::CreateObject("CorvelCallbackHelper")->Add<CorvelBridge_CallbackHelper>();
        Sdk::Core::Call<"CorvelBridge_setInvalidateCallback">(BridgeIntPtrCallback{InvalidateCallback});
        Sdk::Core::Call<"CorvelBridge_setDisposeCallbackOnMainThread">(
            BridgeIntPtrCallback{DisposeCallbackOnMainThread});
    }
    return s_instance;
}

CallbackData CorvelBridge_CallbackHelper::MakeCallbackData(std::any data)
{
    Get();
    return CallbackQueue::Instance().Issue(std::move(data));
}

std::shared_ptr<const std::any> CorvelBridge_CallbackHelper::GetAnyData(CallbackData token)
{
    return CallbackQueue::Instance().Find(token);
}

void CorvelBridge_CallbackHelper::RunOnMainThread(CallbackData token, std::function<void()> action)
{
    CallbackQueue::Instance().Post(token, std::move(action));
}

void CorvelBridge_CallbackHelper::InvalidateCallback(void* userInfoPtr)
{
    CallbackQueue::Instance().Invalidate(userInfoPtr);
}

void CorvelBridge_CallbackHelper::DisposeCallbackOnMainThread(void* userInfoPtr)
{
    CallbackQueue::Instance().Release(userInfoPtr);
}

void CorvelBridge_CallbackHelper::OnCreate()
{
    Owner().KeepAcrossScenes();
}

void CorvelBridge_CallbackHelper::OnUpdate()
{
    CallbackQueue::Instance().Dispatch();
}

void CorvelBridge_CallbackHelper::OnApplicationQuit()
{
    Sdk::Core::Call<"CorvelBridge_notifyApplicationQuit">();
}

} // namespace Tessarine
