/*
 * Checks how names of assets are built from numeric ids, and how an id is matched with a resource
 * prefix.
 */
#include "app/asset_names/asset_names.h"

#include <gtest/gtest.h>

#include "app/asset_names/resource_prefix.h"

namespace app {
namespace {

TEST(AssetNames, AreBuiltFromIds) {
  // A bundle name drops the last digit and is padded to six: 71 becomes 000007.
  EXPECT_EQ(ToAssetBundleName(1300571), "130057");
  EXPECT_EQ(ToAssetBundleName(71), "000007");
  EXPECT_EQ(ToAssetName(1300571), "130057100");
  EXPECT_EQ(ToCharacterIcon(12), "791000121");
  EXPECT_EQ(ToMonsterIconId(571), 720000571);
  EXPECT_EQ(GetAvatarVoiceID(12, 3, 4), "V012_1304");
  EXPECT_EQ(GetAvatarVoiceID(12, 3, 0), "");
}

TEST(ResourcePrefix, MatchesLeadingDigits) {
  // An id can match two prefixes, as 7404001 does. It must hold all digits of the prefix: 7404 is
  // just enough, 74 is too short.
  const struct {
    uint32_t id;
    ResourcePrefix prefix;
    bool is;
  } cases[] = {{7404001, ResourcePrefix::IconCharacterS, true},
               {7404001, ResourcePrefix::IconEquipment, true},
               {7405001, ResourcePrefix::IconCharacterS, false},
               {74, ResourcePrefix::IconCharacterS, false},
               {7404, ResourcePrefix::IconCharacterS, true}};
  for (const auto& c : cases) EXPECT_EQ(IsResourceType(c.id, c.prefix), c.is) << c.id;
}

}  // namespace
}  // namespace app
