#include "assets/loaders/asset_loader.h"

#include "assets/content_test.h"
#include "assets/loaders/asset_loader_holder.h"
#include "assets/loaders/asset_table.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/task/waits.h"

namespace assets {
namespace {

using engine::Texture;
using engine::TexturePtr;
using testing::ElementsAre;

// Records the names of loaded pictures, and failures.
struct Viewer {
  std::vector<std::string> shown;
  rx::SerialDisposable loading;

  void Load(const AssetLoader<Texture>& loader, const AssetPath& path) {
    loading = loader.Load(path).Subscribe(
        [this](const TexturePtr& picture) { shown.push_back(picture->name + std::to_string(picture->width)); },
        [this](std::exception_ptr problem) { shown.push_back(engine::Describe(problem)); });
  }
};

struct AssetLoaderTest : ContentTest {
  AssetLoaderTest() {
    Offer(100, R"({ "100.texture": { "size": [8, 4] }, "Frame.texture": { "size": [2, 2] } })");
    Publish(5);
    EXPECT_TRUE(LoadList());
  }
  bool IsHeld() const { return AsyncLoadingManager::Instance().GetData<Texture>("100", "100") != nullptr; }

  const AssetLoader<Texture> loader;
  Viewer viewer;
};

TEST_F(AssetLoaderTest, SubscriptionKeepsThePictureLoaded) {
  viewer.Load(loader, {"100"});
  ASSERT_TRUE(StepUntil([&] { return !viewer.shown.empty(); }));
  Viewer second;
  second.Load(loader, {"100"});
  EXPECT_THAT(second.shown, ElementsAre("1008")) << "it is there at once";

  viewer.loading.Clear();
  EXPECT_TRUE(IsHeld());
  second.Load(loader, {"100", "FRAME"});
  EXPECT_FALSE(IsHeld());
  ASSERT_TRUE(StepUntil([&] { return second.shown.size() == 2; }));
  EXPECT_EQ(second.shown.back(), "Frame2");
}

TEST_F(AssetLoaderTest, EmitsFailures) {
  const std::pair<AssetPath, std::string> cases[] = {
      {{"100", "nothing"}, "Failed to load asset. (path: 100::nothing)"},
      {{"100", "nothing"}, "Failed to load asset. (path: 100::nothing)"},
      {{"999"}, "Failed to load asset. (path: 999::999)"},
      {{}, "Failed to load asset. (path: ::)"},
      {{"title"}, "Invalid AssetBundleName. (title) (parameter 'dataPath')"},
  };
  for (const auto& [path, message] : cases) {
    viewer.shown.clear();
    viewer.Load(loader, path);
    ASSERT_TRUE(StepUntil([&] { return !viewer.shown.empty(); }));
    EXPECT_EQ(viewer.shown.back(), message);
  }
}

// Without an observer for errors, a failed picture is logged.
TEST_F(AssetLoaderTest, SoftResetIsntAFailure) {
  const auto picture = engine::FirstOf(loader.Load({"100"}));
  AsyncLoadingManager::Instance().ClearAllRequest();
  ASSERT_TRUE(StepUntil([&] { return picture.IsDone(); }));
  EXPECT_THROW(picture.Get(), engine::Cancelled);
}

TEST_F(AssetLoaderTest, RequestsWaitForALoader) {
  AssetLoaderHolder<Texture> holder;
  viewer.Load(holder.ToAssetLoader(), {"anything", "100"});
  loop.Step();
  EXPECT_TRUE(viewer.shown.empty());

  const auto table = [](int width) {
    return AssetTable<Texture>(
        {nullptr, std::make_shared<Texture>("100", width, 1), std::make_shared<Texture>("100", 9, 9)});
  };
  holder.Replace(table(1).ToAssetLoader());
  holder.Replace(table(2).ToAssetLoader());
  EXPECT_THAT(viewer.shown, ElementsAre("1001", "1002"));

  viewer.Load(holder.ToAssetLoader(), {"101"});
  EXPECT_EQ(viewer.shown.back(), "Asset `101` is not found.");
}

}  // namespace
}  // namespace assets
