#pragma once

#include "app/IInitialize.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Engine {
class CanvasGroup;
class Image;
class Label;
class ScrollView;
} // namespace Engine

namespace Tessarine {
class CampaignDescription;
}

namespace Tessarine::Map {

/// One island in the mini-map: its title, picture, levels and stars.
class MiniMapCard : public Engine::Component {
public:
    using ClickHandler = std::function<void(CampaignDescription* chunk, bool isOnShow)>;

    static void Describe(Engine::Fields<MiniMapCard>& fields);

    void Initialize(CampaignDescription* chunk, ClickHandler handler, bool evenRow);
    void OnClick();

private:
    static constexpr float LockedAlphaValue = 0.5f;
    static constexpr float UnlockedAlphaValue = 1.0f;

    void ShowProgress();
    void UpdateText();
    void UpdateIconAndColor(bool evenRow);
    void UpdateStarCountBanner();

    Engine::Handle<Engine::Label> titleText;
    Engine::Handle<Engine::Label> starCountText;
    Engine::Handle<Engine::Label> levelsText;
    Engine::Handle<Engine::Image> backgroundImage;
    Engine::Handle<Engine::Image> islandIcon;
    ObjectHandle lockedIcon;
    ObjectHandle currentIslandIcon;
    ObjectHandle starCountObjects;
    ObjectHandle completeBanner;
    ObjectHandle incompleteBanner;
    ObjectHandle completeIcon;
    ObjectHandle Icon;
    Engine::Color evenRowColor;
    Engine::Color oddRowColor;
    Engine::Handle<Engine::CanvasGroup> lockableContentGroup;

    CampaignDescription* campaignDescription = nullptr;
    ClickHandler clickHandler;
    bool locked = false;
    bool current = false;
};

/// The side bar's list of the main campaign's islands, with the first at the bottom.
class MiniMapContent : public Engine::Component, public IInitialize {
public:
    static void Describe(Engine::Fields<MiniMapContent>& fields);

    /// Where the list shows that island, from 0 at the bottom to 1 at the top.
    static float ScrollPositionFor(int islandIndex, int islandCount);

    void Initialize(std::function<void()> onInitialized) override;

private:
    static void OnCardClicked(CampaignDescription* chunk, bool isOnShow);
    Engine::Routine ScrollToPlayer(int islandCount);

    Engine::Handle<Engine::SceneObject> cardAnchor;
    Engine::Handle<Engine::ScrollView> scrollView;
    Engine::Handle<Engine::SceneObject> cardPrefab;
};

} // namespace Tessarine::Map
