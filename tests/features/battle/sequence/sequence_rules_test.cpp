/*
 * Checks two rules of the battle sequence without opening a scene: how much battle time a tick
 * yields, and which subtitle a stage gets on entry. The clock is fed timestamps by hand, while the
 * name factory reads small tables that each test loads first.
 */
#include <gtest/gtest.h>

#include "engine/text/localization.h"
#include "features/battle/sequence/rules/battle_clock.h"
#include "features/battle/sequence/rules/entry_stage_name_factory.h"
#include "master/look_up.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "support/master.h"

namespace battle {
namespace {

TEST(BattleClock, FollowsTheServerInTheRoom) {
  constexpr int32_t kLargest = std::numeric_limits<int32_t>::max();
  const engine::FrameTime frame{.delta = 0.02, .scale = 2};
  BattleClock clock(kLargest - 110);
  // In the room, the step is the server's milliseconds times the scale: 100 ms at scale 2 gives
  // 0.2 s.
  EXPECT_FLOAT_EQ(clock.Tick(kLargest - 10, true, frame), 0.2f);
  // From 10 below the largest value to 38 above the negated largest is 50 ms across the wrap, so
  // 0.1 s at scale 2.
  EXPECT_FLOAT_EQ(clock.Tick(-kLargest + 38, true, frame), 0.1f) << "the timestamp wrapped around";
  // Outside the room the frame's delta is used as it is, without the scale. The timestamp is still
  // remembered, so the next tick counts 30 ms from 5000 and yields 0.06 s.
  EXPECT_FLOAT_EQ(clock.Tick(5000, false, frame), 0.02f);
  EXPECT_FLOAT_EQ(clock.Tick(5030, true, frame), 0.06f);
}

TEST(EntryStageName, HasTheNumberOfTheEpisode) {
  const engine::TextsInTest texts(
      engine::TextTable{{"StoryMode/Chapter", "Chapter {0}"}, {"Battle/Episode", "Episode {0}"}});
  const support::MasterInTest master(R"(
      text_lang {} contents { id: 1 type: 1 } area { id: 5 contents_id: 1 }
      episode { id: 11 chapter_id: 1 } episode { id: 12 chapter_id: 1 } quest { id: 1120 episode_id: 12 }
      stage { id: 112004 area_id: 5 quest_id: 1120 })");
  const auto name = EntryStageNameFactory::Create(
      *master::Find<pmaster::Stage>(112004), *master::Find<pmaster::Area>(5), *master::Find<pmaster::Contents>(1), 0);
  // Episode 12 is the second row of chapter 1, so the number shown is its place in the chapter and
  // not its id.
  EXPECT_EQ(name.subName, "Chapter 1 Episode 2");
}

TEST(EntryStageName, DoesNotRepeatNames) {
  const support::MasterInTest master(R"(
      text_lang { id: 1 text: 'The descent' } text_lang { id: 2 text: 'The shaft' } contents { id: 24 type: 24 text_name: 1 }
      area { id: 5 contents_id: 24 text_name: 1 } area { id: 6 contents_id: 24 text_name: 2 }
      stage { id: 7 area_id: 5 text_name: 1 } stage { id: 8 area_id: 6 text_name: 1 } stage { id: 9 area_id: 6 text_name: 2 })");
  const auto subNameOf = [](uint32_t stageId) {
    const auto& stage = *master::Find<pmaster::Stage>(stageId);
    return EntryStageNameFactory::Create(stage, *master::Find<pmaster::Area>(stage.area_id()),
                                         *master::Find<pmaster::Contents>(24), 0)
        .subName;
  };
  // Stage, area and content share one name here, so nothing is left for the subtitle. Stage 8
  // differs from its area, whose name is shown; stage 9 repeats its area's name, so the content's
  // name is used.
  EXPECT_EQ(subNameOf(7), "");
  EXPECT_EQ(subNameOf(8), "The shaft");
  EXPECT_EQ(subNameOf(9), "The descent");
}

}  // namespace
}  // namespace battle
