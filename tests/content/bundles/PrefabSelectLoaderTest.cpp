/*
 * Checks that a phone gets the mobile layout, be it a template at hand, a prefab loaded from a
 * bundle, or one of two children already in the scene.
 */
#include "content/bundles/PrefabSelectLoader.h"

#include "content/bundles/BundleTest.h"
#include "engine/platform/Screen.h"

using namespace Engine;
using PrefabSelectTest = Testing::BundleTest;

TEST_F(PrefabSelectTest, APhoneGetsItsLayoutAtOnceClearOfTheCutOuts)
{
    // The cut-outs are halved into layout offsets: 50 at the top gives -25, and 81 at the bottom
    // gives 40.
    Screen::Instance().SetCutOuts({.top = 50, .bottom = 81});
    const auto host = Build(R"({"PrefabSelectLoader": {"MobilePrefab": "@Blocker", "IphoneXPrefab": "@Divider"}})");
    const SceneObject& layout = host->Find<Tessarine::PrefabSelectLoader>()->SelectPrefab<Component>()->Owner();
    EXPECT_EQ(layout.Name(), "Blocker(Clone)");
    EXPECT_EQ(layout.OffsetMin(), Vec2(0, 40));
    EXPECT_EQ(layout.OffsetMax(), Vec2(0, -25));
    // The host already has its layout when it is copied, and the copy must not add a second one.
    EXPECT_EQ(Instantiate(host)->ChildCount(), 1);
}

TEST_F(PrefabSelectTest, ALayoutWithoutATemplateComesFromItsBundle)
{
    Package({{"a"}});
    StartManager();
    const auto host = Build(R"({"PrefabSelectLoader": {"mobilePrefabConceptID": "aPrefab"}})");
    const auto unlisted = Build(R"({"PrefabSelectLoader": {"mobilePrefabConceptID": "unknown"}})");
    Step(2);
    EXPECT_EQ(host->ChildCount(), 1);
    EXPECT_EQ(unlisted->ChildCount(), 0);
}

TEST_F(PrefabSelectTest, ASelectorLeavesOneChildActive)
{
    // Both children start in the opposite of the expected state, so the selector has to change
    // both.
    const auto host = Build(R"({"PrefabSelector": {"MobilePrefab": "Phone", "WebGLPrefab": "Web"},
                                "children": {"Phone": {"active": false}, "Web": {}}})");
    EXPECT_TRUE(host->FindChild("Phone")->IsActiveSelf());
    EXPECT_FALSE(host->FindChild("Web")->IsActiveSelf());
}
