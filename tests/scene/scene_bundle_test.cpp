/*
 * Requests the bundle of a scene and checks that its layout can be read just as long as the
 * request is held. The fixture publishes a bundle with an empty shop layout and loads the list
 * first, since requests are looked up there.
 */
#include "scene/navigation/scene_bundle.h"

#include "assets/content_test.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/scene/layout.h"
#include "scene/navigation/scene_table.h"

namespace scene {
namespace {

struct SceneBundleTest : assets::ContentTest {
  SceneBundleTest() {
    Offer(950000064, R"({ "Scenes/shop.json": {} })");
    Publish(5);
    EXPECT_TRUE(LoadList());
  }
};

TEST_F(SceneBundleTest, IsOpenWhileItsSceneLoads) {
  const auto& manager = assets::AsyncLoadingManager::Instance();
  const auto bundle = RequestSceneBundle("shop");
  ASSERT_TRUE(StepUntil([&] { return manager.GetRequestListNum() == 0; }));
  EXPECT_TRUE(engine::LoadLayout("Scenes/shop"));
  bundle.Dispose();
  // The bundle may be closed a few frames after it is released, not at once.
  for (int i = 0; i < 5; ++i) loop.Step();
  EXPECT_FALSE(engine::LoadLayout("Scenes/shop"));
}

TEST_F(SceneBundleTest, EverySceneHasABundle) {
  for (const SceneRow& row : Data::All()) {
    const std::string name(row.LoadName());
    const bool onlyDecides = name.ends_with("branch") || name.ends_with("sequence");
    if (name == "boot" || onlyDecides) continue;  // these scenes are never loaded
    EXPECT_NO_THROW(RequestSceneBundle(name).Dispose()) << name;
  }
}

}  // namespace
}  // namespace scene
