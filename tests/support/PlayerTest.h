#pragma once

#include "content/maps/Currencies.h"
#include "profile/meta/Metagame.h"
#include "profile/player/BasicPlayerProfile.h"
#include "standins/server/Server.h"
#include "store/IOffer.h"
#include "support/ServicesTest.h"

namespace Testing {

/// A player with local and cloud saves over a real server, without the rest of the game.
class PlayerTest : public ServicesTest {
protected:
    static constexpr const char* CLOUD = "/cloudsave";

    PlayerTest();
    ~PlayerTest() override;

    /// Ends the run, if any, without saving, and starts another on that device. Waits for the cloud's answers.
    void Start(const std::string& device = "data");
    void Kill();
    /// Steps until no request is under way.
    static void Settle();
    /// A forced cloud save, with its answers.
    static void Sync();
    static void SaveLocally();

    static std::string ReadFile(std::string_view name);
    static void WriteFile(std::string_view name, std::string_view text);

    Tessarine::Meta::BasicPlayerProfile& Profile() { return *profile; }
    Tessarine::Meta::Metagame& Metagame() { return *metagame; }
    Tessarine::Meta::IPlayerInventory& Inventory() { return profile->GetInventory(); }
    Tessarine::Meta::LevelProgress& Progress() { return profile->GetLevelProgress(); }
    int Gold() { return Inventory().QuantityInInventory(Tessarine::Currencies::Gold()); }
    void SetGold(int quantity) { Inventory().SetInventoryDirectForCheat(Tessarine::Currencies::Gold(), quantity); }
    void AddGold(int quantity) { Inventory().AddInventory(Tessarine::Currencies::Gold(), quantity); }
    /// Records a win of the level "L<index>".
    void Win(int index, int stars = 1);

    virtual std::shared_ptr<Tessarine::IGameStateProvider> NewHub() const;

    StandIns::Server server;
    Tessarine::MetagameDescription& content;

private:
    Engine::Handle<Engine::SceneObject> persistence;
    std::shared_ptr<Tessarine::Meta::BasicPlayerProfile> profile;
    std::shared_ptr<Tessarine::Meta::Metagame> metagame;
};

/// Keeps every event of one class that is sent while it lives.
template <class Event>
struct Heard : Engine::Tracked, std::vector<Event> {
    explicit Heard(auto& eventManager)
    {
        eventManager.template RegisterListenerForEvent<Event>(this,
                                                              [this](const Event& event) { this->push_back(event); });
    }
};

/// An offer that costs nothing.
struct Gift : Tessarine::IOffer {
    const std::string& Key() const override { return key; }
    std::string DisplayName() const override { return key; }
    std::string Description() const override { return key; }
    ItemCounts Items() const override { return items; }
    const Tessarine::InventoryItem* Currency() const override { return nullptr; }
    int NominalCost() const override { return 0; }
    std::string CostString() const override { return ""; }
    bool IsDurable() const override { return false; }

    std::string key = "Gift";
    ItemCounts items;
};

/// Owns a test's subscriptions.
struct Listener : Engine::Tracked {};

} // namespace Testing
