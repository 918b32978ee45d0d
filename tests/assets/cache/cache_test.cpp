#include <gmock/gmock.h>

#include "assets/cache/cache_keys.h"
#include "assets/cache/cache_resource_provider.h"
#include "proto/enum_item.pb.h"

namespace assets {
namespace {

// Records its destruction.
struct Model {
  Model(std::string name, std::string& released) : name(std::move(name)), released(released) {}
  ~Model() { released += name; }
  std::string name;
  std::string& released;
};

struct CacheTest : testing::Test {
  std::shared_ptr<Model> Get(const std::string& key, int capacity = 1) {
    return models.GetOrCreate(key, capacity, [&] { return std::make_shared<Model>(key, released); });
  }
  std::string released;
  CacheResourceProvider<Model> models{2};
  const engine::LogCapture log;
};

TEST_F(CacheTest, KeepsContentUntilItsSpaceIsNeeded) {
  const auto a = Get("a");
  EXPECT_EQ(Get("a"), a);
  Get("b");
  EXPECT_EQ(released, "");
  Get("c");  // "a" is held
  EXPECT_EQ(released, "b");
  EXPECT_EQ(models.ToString(), "key:a cap:1 refs:1\nkey:c cap:1 refs:0\n");
  models.ReleaseUnused();
  EXPECT_EQ(released, "bc");
  EXPECT_THAT(models.Contents(), testing::ElementsAre(a));
  EXPECT_THAT(log.Entries(), testing::IsEmpty());
}

TEST_F(CacheTest, ContentInUseMayExceedTheCapacity) {
  const auto a = Get("a"), b = Get("b"), c = Get("c");
  EXPECT_EQ(models.CurrentCapacity(), 3);
  EXPECT_TRUE(log.Contains("CacheResourceProvider<Model> Insufficient capacity 1. (key: c)"));
  Get("large", 50);
  EXPECT_EQ(models.CurrentCapacity(), 53);
}

TEST_F(CacheTest, ReleasesInMapOrder) {
  Get("a");
  Get("b");
  Get("c");  // takes the place of "a"
  EXPECT_EQ(released, "a");
  Get("d");
  EXPECT_EQ(released, "ac");
}

TEST(CacheKeys, DifferForDifferentLooks) {
  const AvatarParts avatar{1, 2, 3, 4, 5, 6};
  const std::string bare = AvatarCacheKey(avatar);
  EXPECT_EQ(bare, "avatar.1.2.12885164034.8589934597.6.");
  auto dressed = avatar;
  dressed.artifacts = {{9, 3}, {7, 0}};
  EXPECT_EQ(AvatarCacheKey(dressed), bare + "7_0.9_3");
  EXPECT_EQ(BaseStateCacheKey(proto::WeaponType::Sword), "Sword");
  EXPECT_EQ(BaseStateCacheKey(1200), "1200");
  EXPECT_EQ(BaseStateUniqueCacheKey(proto::WeaponType::Sword, 3), "unique.Sword.3");
  EXPECT_EQ(GetCapacitySize(5), 64);
  EXPECT_THROW(GetCapacitySize(6), engine::ArgumentOutOfRange);
}

}  // namespace
}  // namespace assets
