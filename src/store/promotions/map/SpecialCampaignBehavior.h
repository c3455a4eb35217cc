#pragma once

#include "store/promotions/map/MapHudBehavior.h"

namespace Tessarine {

class CampaignList;

/// Opens an event's own island: a button on the map, the dialog that leads there, and a banner.
class SpecialCampaignBehavior final : public MapHudBehavior {
public:
    static void Describe(Engine::Fields<SpecialCampaignBehavior>& fields);

    void Activate(const std::string& eventName) override;
    /// Takes a player who is on the island back to the main campaign. The banner stays until its scene goes.
    void Deactivate() override;

private:
    void OnMapHudActivated() override;
    void PrepareCampaign(const std::string& eventName);
    void AddNavigationButton();
    void ShowNavigationDialog();
    void OnAccepted();

    CampaignList* CampaignData = nullptr;
    ObjectHandle navigationButtonPrefab;
    /// Carries an EventIslandDialog.
    ObjectHandle navigationDialogPrefab;
    ObjectHandle mapBannerPrefab;
    std::string parentObjectTag;
    std::string bannerPlaceholderTag;

    ObjectHandle button;
    ObjectHandle banner;
};

} // namespace Tessarine
