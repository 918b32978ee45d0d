// Checks that the tables of the sample world fit together.

#include <gmock/gmock.h>

#include <google/protobuf/descriptor.h>

#include "app/clock/app_date_time.h"
#include "app/singleton.h"
#include "engine/errors.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/presentation.h"
#include "master/queries/stages.h"
#include "master/row_text.h"
#include "master/text_tables.h"
#include "pmaster/gacha.pb.h"
#include "pmaster/reward.pb.h"
#include "pmaster/stage.pb.h"
#include "pmaster/system.pb.h"
#include "support/temporary_folder.h"

#include <fstream>

namespace master {
namespace {

struct WorldTest : testing::Test {
  // Drops the process-wide state, so that tables set in one test don't reach the next.
  ~WorldTest() override { app::Hanger::ResetProcessState(); }
  const std::shared_ptr<google::protobuf::Message> tables = ReadTextTables("data/world/master");
};

TEST_F(WorldTest, FirstStagesFollowEachOther) {
  MasterRepository::Set(std::make_shared<MasterData>(tables));
  std::vector<uint32_t> stages;
  for (auto stage = StageMaster::FindFirstStageOfStory(); stage; stage = StageMaster::FindNextStage(stage->id()))
    stages.push_back(stage->id());
  EXPECT_THAT(MasterRepository::Data().EmptyTables(), testing::IsEmpty());
  // Only the start of the chain is compared. A chain shorter than the tutorial would be padded
  // with zeros and fail.
  stages.resize(std::size(TutorialStage::Ids));
  EXPECT_THAT(stages, testing::ElementsAreArray(TutorialStage::Ids));
  EXPECT_EQ(MasterUtil::GetConstantValue<int32_t>("minimum_retry_num"), 3);
}

TEST(RowText, ExpandsShorthands) {
  // A range gives one row per step and spreads the row's other ranges evenly: lv 1..3 with exp
  // 30..10 gives 30, 20 and 10. Comments are dropped, but a "#" or ".." inside quotes stays. Times
  // are Unix seconds, hexadecimal for at and decimal for end_ts: 0x65a00000 is 1704984576. A day
  // starts at 04:00, so at 23:49 "today" lies 19 hours and 49 minutes back.
  const struct {
    const char *written, *expanded;
  } cases[] = {
      {"a { lv: 1..3 exp: 30..10 } # 1..9", "a { lv: 1 exp: 30 } a { lv: 2 exp: 20 } a { lv: 3 exp: 10 } "},
      {"a{n:1..2 r:1..0.5}\nb{}", "a{n:1 r:1.000000}a{n:2 r:0.500000}\nb{}"},
      {"name: '1..3 # \\' }'", "name: '1..3 # \\' }'"},
      {"at: 'now'", "at: \"65a00000\""},    // 23:49 on the server's clock
      {"at: 'today'", "at: \"659ee930\""},  // 04:00
      {"at: 'today+1'", "at: \"65a03ab0\""},
      {"at: 'round14'", "at: \"6591ba30\""},   // Monday, 1 January
      {"at: 'round7+7'", "at: \"65a42f30\""},  // the next Monday
      {"end_ts: 'now'", "end_ts: 1704984576"},
      {"text: 'today'", "text: 'today'"},
  };
  for (const auto& c : cases) EXPECT_EQ(RowText(0x65a00000).Expand(c.written), c.expanded);
}

TEST(RowText, RangeDoesntRepeatNeighbouringRows) {
  // Here reward is both a field with a range and a table of its own; in either order that is an
  // error.
  EXPECT_THROW(RowText(0).Expand("group { id: 1 reward: 1..2 } reward { id: 1 }"), engine::FormatError);
  EXPECT_THROW(RowText(0).Expand("reward { id: 1 } group { id: 1 reward: 1..2 }"), engine::FormatError);
}

TEST(TextTables, WhatNeverEndsIsShownSoInAnyTimeZone) {
  // Zones west of, at and east of UTC; a row without an end date must read as indefinite in each.
  for (const double zone : {-5.0, 0.0, 9.0}) {
    app::AppDateTime::SetTimeZone(zone);
    const support::TemporaryFolder folder;
    std::ofstream(folder / "gacha.txt") << "gacha { id: 1 }\n";
    MasterRepository::Set(std::make_shared<MasterData>(ReadTextTables(folder.path)));
    const auto end = app::AppDateTime::ParseDateTime(Find<pmaster::Gacha>(1)->end_date());
    EXPECT_TRUE(app::AppDateTime::IsIndefinite(end)) << zone;
  }
  // There is no fixture here to undo the time zone and the tables set above.
  app::Hanger::ResetProcessState();
}

TEST(TextTables, ErrorsNameTheLine) {
  const support::TemporaryFolder folder;
  std::ofstream(folder / "item.txt") << "item { id: 1 }\nitem { it: 2 }\n";
  try {
    ReadTextTables(folder.path);
    ADD_FAILURE();
  } catch (const engine::FormatError& error) {
    EXPECT_THAT(error.what(), testing::HasSubstr("item.txt, line 2: "));
  }
}

}  // namespace
}  // namespace master
