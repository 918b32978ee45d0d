/*
 * Checks that the shared icons can be looked up once they are loaded, and that stage maps are
 * cached with room for two. Icons load over several frames, so nothing is looked up before
 * IsLoadedCommonResources is true.
 */
#include "assets/resource_context.h"

#include "app/currency.h"
#include "assets/cache/cache_context.h"
#include "assets/content_test.h"
#include "engine/text/names.h"
#include "proto/enum_item.pb.h"

namespace assets {
namespace {

struct ResourceContextTest : ContentTest {
  ResourceContext& resources = ResourceContext::Instance();
};

TEST_F(ResourceContextTest, SharedIconsAreLoaded) {
  loop.StepUntil([&] { return resources.IsLoadedCommonResources(); });
  for (uint32_t job = 1; job <= 5; ++job) {
    EXPECT_TRUE(resources.JobIcon(job));
    EXPECT_TRUE(resources.JobIconL(job));
    EXPECT_TRUE(resources.JobPointIcon(job));
  }
  for (uint32_t rarity = 0; rarity <= proto::Rarity::Lr; ++rarity) EXPECT_TRUE(resources.RarityIcon(rarity));
  for (const app::CurrencyRow& row : app::Currencies()) {
    if (!app::IsCash(row.currency) && row.currency != app::Currency::Item)
      EXPECT_TRUE(resources.CurrencyIcon(row.currency)) << engine::EnumName(row.currency);
  }
  EXPECT_TRUE(resources.Get<engine::Texture>("DefaultMaskTexture"));
  // Has to come before the lookup of the cash icon, which writes to the log itself.
  EXPECT_THAT(log.Entries(), testing::IsEmpty());

  EXPECT_FALSE(resources.CurrencyIcon(app::Currency::Cash));
  EXPECT_TRUE(log.Contains("no icon CashIcon"));
}

TEST_F(ResourceContextTest, StageMapsStayUntilTheirSpaceIsNeeded) {
  // Appends the digit, so it fits maps 1 to 9 only: map 2 gives "300000002".
  const auto id = [](int map) { return "30000000" + std::to_string(map); };
  for (int map = 1; map <= 3; ++map) Offer(300000000 + map, R"({ ")" + id(map) + R"(.prefab": {} })");
  Publish(5);
  ASSERT_TRUE(LoadList());
  const auto load = [&](int map) {
    const auto request = GetStageMapRequest(300000000 + map);
    EXPECT_TRUE(StepUntil([&] { return request->IsExistData(); }));
    EXPECT_TRUE(request->GetData<engine::SceneObject>());
    return request;
  };
  const auto held = load(1);
  load(2);
  // The same request comes back, and map 1 is now the one used last. Loading map 3 therefore
  // pushes out map 2, although map 1 was loaded first.
  EXPECT_EQ(load(1), held);
  load(3);
  std::vector<std::string> loaded;
  for (const auto& [key, entry] : AsyncLoadingManager::Instance().GetLoadedDataList(Scope::Cache, CacheLevel::BgBattle))
    loaded.push_back(key.substr(0, 9));
  EXPECT_THAT(loaded, testing::UnorderedElementsAre(id(1), id(3)));
}

}  // namespace
}  // namespace assets
