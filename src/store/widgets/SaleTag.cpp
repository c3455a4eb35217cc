/*
 * Sets a badge's visibility from a server tunable, at first run if the online data is already
 * there and otherwise when it arrives.
 */
#include "store/widgets/SaleTag.h"

#include "engine/reflect/Fields.h"
#include "services/tunables/ServerSideTunablesManager.h"

namespace Tessarine {

void SaleTag::Describe(Engine::Fields<SaleTag>& fields)
{
    fields.Add("saleTag", &SaleTag::saleTag);
}

bool SaleTag::IsSaleDeclared()
{
    return ServerSideTunablesManager::Instance().GetBoolProperty("saleTag", false);
}

void SaleTag::OnFirstRun()
{
    ServerSideTunablesManager& tunables = ServerSideTunablesManager::Instance();
    if (tunables.HasOnlineData()) {
        saleTag->SetActive(IsSaleDeclared());
    } else {
        tunables.OnAllClientsHaveOnlineData.Add(this, &SaleTag::HandleOnlineData);
    }
}

void SaleTag::HandleOnlineData(bool)
{
    // Unsubscribing on the first call keeps later data from changing the badge while it is in
    // view.
    ServerSideTunablesManager::Instance().OnAllClientsHaveOnlineData.RemoveAll(this);
    saleTag->SetActive(IsSaleDeclared());
}

} // namespace Tessarine
