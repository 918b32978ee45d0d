#include "features/guild/gve/rules/gve_dungeon.h"

#include "features/dungeons/dungeon_test.h"
#include "features/dungeons/modes/rules/find_dungeon.h"
#include "pmaster/monster.pb.h"

namespace guild {
namespace {

using dungeons::DungeonStartCheckResult;
using dungeons::DungeonType;
using dungeons::Hex;
using dungeons::January;
using support::Add;
using testing::ElementsAre;

struct GvEDungeon : dungeons::DungeonTest {
  // Stage 14 takes an item, and 15 is for parties. Its contest has a round on 1 January, from 11:00 to 13:00.
  static std::string Rows() {
    return Row("contents", "id: 5 type: 18 contents_resource_id: 6") + Row("area", "id: 1 contents_id: 5") +
           Row("stage", "id: 13 area_id: 1 party_type: 1 npc_id_2: 10002 npc_id_3: 123456") +
           Row("stage", "id: 14 area_id: 1 party_type: 1") + Row("stage", "id: 15 area_id: 1") +
           "item { id: 9 } contents_resource { id: 6 target_id: 14 type: 12 item_id: 9 cost: 1 }"
           "stage_sequence { id: 1 stage_id: 13 wave_id: 1 } stage_sequence { id: 2 stage_id: 13 wave_id: 2 }"
           "wave { id: 1 } wave { id: 2 } wave_monster { wave_id: 1 monster_id: 7 }"
           "wave_monster { wave_id: 2 monster_id: 7 } wave_monster { wave_id: 2 monster_id: 8 boss_type: 1 }"
           "monster { id: 7 } monster { id: 8 }";
  }
  static dungeons::AreaPtr FirstArea() { return dungeons::FindDungeon(DungeonType::GvE).areas.at(0); }
  static const DungeonGvEStage& Stage(const dungeons::AreaPtr& area, uint32_t id) {
    return static_cast<const DungeonGvEStage&>(*area->FindStage(id));
  }
};

TEST_F(GvEDungeon, AffordableStagesComeFirst) {
  Tables(Rows() + "gve { id: 1 open_date: '1' close_date: '2' }");
  const auto ids = [] {
    std::vector<uint32_t> found;
    const auto area = FirstArea();
    for (const auto& stage : area->Stages()) found.push_back(stage->Id());
    return found;
  };
  EXPECT_THAT(ids(), ElementsAre(13, 15, 14));
  support::Merge(Add("item", 9, "quantity: 1"));
  EXPECT_THAT(ids(), ElementsAre(13, 14, 15));
}

TEST_F(GvEDungeon, StageHasBossAndGuests) {
  Tables(Rows() + "gve { id: 1 open_date: '1' close_date: '2' }");
  const auto area = FirstArea();
  EXPECT_EQ(Stage(area, 13).Boss()->id(), 8u);
  EXPECT_EQ(Stage(area, 14).Boss(), nullptr);
  EXPECT_THAT(Stage(area, 13).CharacterIds(), ElementsAre(2, 2345));
  EXPECT_TRUE(Stage(area, 13).IsRepeatable()) << "it needn't be cleared";
  EXPECT_FALSE(Stage(area, 15).IsRepeatable());
  EXPECT_TRUE(IsMultiArea(*area));
}

TEST_F(GvEDungeon, StagesOpenDuringRounds) {
  const std::string day = Hex(January(1, 4));
  Tables(Rows() +
         Row("gve", "id: 1 start_date: " + day +
                        " round_start_time: '11:00:00' round_end_time: '13:00:00' total_round: 1 contents_id: 5"));
  const auto stage = FirstArea()->Stages().front();
  const std::pair<int, DungeonStartCheckResult> cases[] = {{10, DungeonStartCheckResult::NotPlayableTime},
                                                           {11, DungeonStartCheckResult::Success},
                                                           {14, DungeonStartCheckResult::NotPlayableTime}};
  for (const auto& [hour, result] : cases) {
    SetNow(January(1, hour));
    EXPECT_EQ(stage->BattleStartCheck()->GetStartCheckResult(), result) << hour;
  }
  Tables(Rows() + "gve { id: 1 open_date: '1' close_date: '2' }");
  EXPECT_TRUE(FirstArea()->Stages().front()->BattleStartCheck()->IsFreePossible()) << "without a contest";
}

}  // namespace
}  // namespace guild
