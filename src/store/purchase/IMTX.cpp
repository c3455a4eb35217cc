/*
 * Holds the one store of the run behind a shared handle, native unless the web store was put there
 * first.
 */
#include "store/purchase/IMTX.h"

#include "engine/scene/Lasting.h"
#include "store/purchase/CanvasMTXManager.h"
#include "store/purchase/MobileMTXManager.h"

namespace Tessarine {
namespace {

constexpr const char* OBJECT_NAME = "_mtxManger";

constinit Engine::Handle<IMTX> manager;

} // namespace

IMTX& MTX::GetManager()
{
    if (!manager.WasGiven()) {
        manager = Engine::CreateLasting<MobileMTXManager>(OBJECT_NAME);
    }
    return *manager;
}

void MTX::InitCanvasMTXManger()
{
    // Replaces whatever the handle held; a reference taken earlier still means the other store.
    manager = Engine::CreateLasting<CanvasMTXManager>(OBJECT_NAME);
}

} // namespace Tessarine
