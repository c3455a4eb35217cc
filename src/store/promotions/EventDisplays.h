#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

#include <limits>

namespace Engine {
class Animator;
class Image;
class Label;
class Sprite;
} // namespace Engine

// The small parts of a template that show a running event's icon and tokens.

namespace Tessarine {

class IStatistic;
class StatDescription;

/// The count of an event's tokens on its map button.
class StatCounterDisplay final : public Engine::Component {
public:
    static void Describe(Engine::Fields<StatCounterDisplay>& fields);

    void SetStat(const IStatistic* statistic);
    void SetGameSessionStat(const IStatistic* statistic) { trackingGameSessionStat = statistic; }
    void UpdateText(int value);
    void UpdateTextToStatValue();
    /// Shows the total as it was before the tokens of the last level.
    void UpdateTextToValueBeforeSession();

private:
    void OnStatChanged(const IStatistic* statistic, int value);

    Engine::Handle<Engine::Label> numberText;
    /// May be absent.
    Engine::Handle<Engine::Animator> displayAnimator;
    bool autoUpdateWithStatChanges = false;

    const IStatistic* trackingGameSessionStat = nullptr;
    const IStatistic* trackingProfileStat = nullptr;
};

/// The tokens collected in the level, on a dialog. After a win it starts from the count before the stars multiplied it.
class PromotionTokenCounter final : public Engine::Component {
public:
    static void Describe(Engine::Fields<PromotionTokenCounter>& fields);

    static Engine::Query<const IStatistic*>& GetPromotionCounter();
    static Engine::Query<Engine::Sprite*>& GetPromotionIcon();

    void ShowMultiplier(int multiplier);

private:
    void OnCreate() override;

    Engine::Handle<Engine::Label> counterLabel;
    Engine::Handle<Engine::Image> counterImage;
    /// What makes no sense without any tokens or after the last gift, such as an offer to multiply them. May be absent.
    Engine::Handle<Engine::SceneObject> hiddenWithoutTokens;
    /// The event's total, and at what total it has earned the last gift.
    const StatDescription* totalStat = nullptr;
    int lastGift = std::numeric_limits<int>::max();

    int counterValue = 0;
};

/// Shows the running event's token, or the glow that goes behind it.
class EventIcon final : public Engine::Component {
public:
    enum class IconType { EVENT_ICON, EVENT_ICON_HIGHLIGHTER };

    static void Describe(Engine::Fields<EventIcon>& fields);

    static Engine::Query<Engine::Sprite*>& GetPromotionIcon();
    static Engine::Query<Engine::Sprite*>& GetPromotionIconHighlighter();

    void SetEventSprite(Engine::Sprite* sprite);

private:
    void OnCreate() override;

    IconType iconType = IconType::EVENT_ICON;
};

} // namespace Tessarine
