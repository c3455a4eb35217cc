#include "support/PlayerTest.h"
#include "support/engine/Environment.h"

#include "engine/net/Http.h"
#include "profile/cloud/VarnokStorage.h"

#include <random>

namespace {

using namespace Tessarine;

/// One player's devices, on a network that loses requests and answers.
class ManyDevicesTest : public Testing::PlayerTest {
protected:
    int Random(int end) { return static_cast<int>(random() % static_cast<unsigned>(end)); }

    /// The service acts, but its answer, or the one to the merge that follows, is not heard.
    void SaveWithoutAnswer()
    {
        server.Delay(CLOUD, 1000, 1);
        if (Random(2) == 0) {
            server.Delay(CLOUD, 0, 1);
        }
        Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(true);
        Step(3);
    }

    /// Whatever is still held back is lost.
    void Reconnect(bool isOnline)
    {
        Engine::Http::SetOffline(true);
        Settle();
        Engine::Http::SetOffline(false);
        phone.Network().SetOnline(isOnline);
        server.Heal();
    }

    void Earn(int coins)
    {
        earned += coins;
        if (coins < 0) {
            Inventory().SpendInventory(Currencies::Gold(), -coins, {}, {});
        } else {
            AddGold(coins);
        }
    }

    void PlayOn(const std::string& device)
    {
        Kill();
        Reconnect(Random(2) == 0);
        Start(device);
        for (int deeds = Random(4); deeds > 0; --deeds) {
            Reconnect(Random(4) > 0);
            Earn(Random(50) - 20);
            if (Random(2) == 0) {
                SaveWithoutAnswer();
            } else {
                Sync();
            }
        }
    }

    std::mt19937 random;
    int earned = 0;
};

/// Set TESSARINE_DEVICE_ROUNDS for a longer trial.
TEST_F(ManyDevicesTest, WhatThreeDevicesEarnAddsUpWhateverTheNetworkLoses)
{
    const int rounds = Testing::FromEnvironment("TESSARINE_DEVICE_ROUNDS", 3);
    const std::vector<std::string> devices = {"a", "b", "c"};
    for (int seed = 0; seed < rounds; ++seed) {
        random.seed(static_cast<unsigned>(seed));
        Start("a");
        SetGold(earned = 5000);
        Sync();
        for (int run = 0; run < 25; ++run) {
            // The third comes back only now and then, after many saves of the others.
            PlayOn(devices[static_cast<std::size_t>(Random(8) == 0 ? 2 : Random(2))]);
        }
        Kill();
        Reconnect(true);
        for (int pass = 0; pass < 2; ++pass) {
            for (const std::string& device : devices) {
                Start(device);
            }
        }
        for (const std::string& device : devices) {
            Start(device);
            ASSERT_EQ(Gold(), earned) << "seed " << seed << ", device " << device;
        }
    }
}

} // namespace
