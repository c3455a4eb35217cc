/*
 * Checks a pool that keeps spare copies of a prefab and hands them out again. Spares are parked as
 * children of the pool's owner, so counting the children shows how many are waiting. Map and level
 * events fill and empty the pool.
 */
#include "app/App.h"
#include "app/ObjectPoolManager.h"
#include "app/events/EventManager.h"
#include "support/ServicesTest.h"

namespace Tessarine {
namespace {

struct ObjectPoolTest : Testing::ServicesTest {
    ObjectPoolTest() { pools->Initialize({}); }

    int Spares() const { return pools->Owner().ChildCount(); }

    Engine::Handle<ObjectPoolManager> pools = Engine::CreateObject("Pools")->Add<ObjectPoolManager>();
    Engine::Handle<Engine::SceneObject> spark = Engine::CreateObject("Spark");
};

TEST_F(ObjectPoolTest, HandsOutTheEarliestLivingSpare)
{
    const std::array made = {pools->GetObjectFromPool(spark), pools->GetObjectFromPool(spark),
                             pools->GetObjectFromPool(spark)};
    EXPECT_EQ(Spares(), 0);
    for (const auto& object : made) {
        pools->ReleaseObjectToPool(spark, object);
    }
    // A spare may be destroyed while it waits; the pool must pass over it and go on with the next
    // one released.
    Engine::DestroyNow(made[0]);

    EXPECT_EQ(pools->GetObjectFromPool(spark, false), made[1]);
    EXPECT_FALSE(made[1]->IsActiveSelf());
    EXPECT_EQ(pools->GetObjectFromPool(spark, {1, 2, 3}, Engine::NO_ROTATION), made[2]);
    EXPECT_TRUE(made[2]->IsActiveSelf());
    EXPECT_EQ(made[2]->Position(), Engine::Vec3(1, 2, 3));
}

TEST_F(ObjectPoolTest, AShortPoolGetsTheWholeCountMore)
{
    pools->AllocateObjectsInPool(spark, 3);
    pools->AllocateObjectsInPool(spark, 3);
    EXPECT_EQ(Spares(), 3);
    // Three spares are too few for five, so five more are made, 3 + 5 = 8, and not just the two
    // lacking.
    pools->AllocateObjectsInPool(spark, 5);
    EXPECT_EQ(Spares(), 8);
}

TEST_F(ObjectPoolTest, FillsAndEmptiesWithTheMapAndTheLevel)
{
    pools->preallocatedPrefabs = {{spark, 2}, {spark, 1}};
    pools->preallocatedLevelPrefabs = {{spark, 4}};

    App::EventManager().SendEvent<Events::MapLoaded>();
    // Two entries for the same prefab add up: 2 + 1 = 3.
    EXPECT_EQ(Spares(), 3);
    App::EventManager().SendEvent<Events::MapUnLoaded>();
    EXPECT_EQ(Spares(), 0);

    App::EventManager().SendEvent<Events::LevelLoaded>();
    const auto inUse = pools->GetObjectFromPool(spark);
    App::EventManager().SendEvent<Events::LevelUnloaded>();
    // An object in use must outlive the level's unloading. One spare is counted afterwards, not
    // zero as after the map's.
    EXPECT_TRUE(inUse);
    EXPECT_EQ(Spares(), 1);
}

} // namespace
} // namespace Tessarine
