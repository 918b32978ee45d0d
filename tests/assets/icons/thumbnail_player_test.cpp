#include "assets/icons/thumbnail_player.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/values/color_text.h"
#include "proto/common.pb.h"
#include "support/master.h"
#include "support/record.h"

namespace assets {
namespace {

TEST(ThumbnailPlayer, ShowsTheFavouriteEquipment) {
  const support::MasterInTest master(R"(
    equipment { id: 7 icon_m: 740500007 bg_rgb: "ff8000" }
    equipment { id: 1001010 icon_m: 740500010 bg_rgb: "none" }
    constant { key: "beginner_max_job_level" value: "20" open_date: "0" close_date: "F665BA70" })");
  const auto known = ThumbnailPlayerData::From(
      Record<proto::PlayerSummary>("favorite_equipment: 7 job_id: 2 job_level: 5 max_job_level: 21"));
  EXPECT_EQ(known.assetPath, AssetPath("740500007"));
  EXPECT_EQ(known.bgColor, engine::ParseColor("ff8000"));
  EXPECT_EQ(known.jobId, 2u);
  EXPECT_FALSE(known.isBeginner);

  const engine::LogCapture log;
  const auto newcomer = ThumbnailPlayerData::From(Record<proto::PlayerSummary>("max_job_level: 20"));
  EXPECT_EQ(newcomer.assetPath, AssetPath("740500010"));
  EXPECT_EQ(newcomer.bgColor, engine::kBlack);
  EXPECT_TRUE(newcomer.isBeginner);
  EXPECT_TRUE(log.Contains("favorite_equipment is not set."));
}

}  // namespace
}  // namespace assets
