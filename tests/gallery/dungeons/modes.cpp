/*
 * Pictures the scenes of the single dungeon modes, with locked, cleared and fresh stages. Tests
 * that need progress merge it into the world's player before Open, so that the client starts with
 * it. Further scenes are reached with Transition::Jump, some with a DungeonSceneParameter that
 * picks what they show.
 */
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "gallery/gallery.h"
#include "scene/args/dungeon_args.h"
#include "scene/navigation/transition.h"

namespace dungeons {

namespace {

TEST_F(Gallery, LockedStages) {
  world.Player().Merge("proto.StoredData { contents { list { key: 2 value { contents_id: 2 stage_id: 3200301 } } } }");
  Open("dungeon_abyss");
  Press("Cell3/button");
  Look("long_condition");
  scene::Transition::Jump("dungeon_trigger_quest");
  Press("The marsh/buttonTab");
  Look("condition_and_cost");
}

TEST_F(Gallery, DungeonAreaPages) {
  Open();
  for (const std::string scene : {"dungeon_abyss", "dungeon_king_resurrection", "dungeon_comeback", "dungeon_gods",
                                  "dungeon_hero", "dungeon_risk_dungeon", "dungeon_risk_solo"}) {
    scene::Transition::Jump(scene);
    // The scene before may have a Cell0/button too, so the jump has to be over before the press.
    player.Settle();
    Press("Cell0/button");
    // Names the picture after the scene without its prefix: dungeon_gods gives "gods".
    Look(scene.substr(std::string("dungeon_").size()));
  }
}

TEST_F(Gallery, TowerAtItsFoot) {
  world.Player().Merge("proto.StoredData { contents { list { key: 6 value { contents_id: 6 } } } }");
  Open("dungeon_tower");
  Look();
}

// With everything that can stand beside the start button.
TEST_F(Gallery, DungeonClearedStage) {
  // Collects one entry for each of seven areas, from stage 3300012 for area 1 to 3300072 for area
  // 7. Key and stage_id have to agree.
  std::string cleared;
  for (int area = 1; area <= 7; ++area)
    cleared += engine::Format("list {{ key: 33000{0}2 value {{ stage_id: 33000{0}2 }} }}\n", area);
  world.Player().Merge("proto.StoredData { contents_week_monster { " + cleared + "} }");
  Open("dungeon_weekmonster");
  Press("Cell1/stageButton");
  Look();
  // The room is created without waiting for the task here. Settle gives it time to finish before
  // the party is pictured.
  social::party::GrpcManager::Instance().Party().ConnectAndCreateRoomAsync().Forget();
  player.Settle();
  Look("party");
}

TEST_F(Gallery, DungeonRiskDialogs) {
  Open("dungeon_risk_dungeon");
  Press("Cell0/button");
  Look("area");
  Press("rewardListButton");
  Look("rewards");
  Press("closeButton");
  scene::Transition::Jump("dungeon_risk_solo", std::make_shared<scene::DungeonSceneParameter>(25));
  player.Settle();
  Press("Cell0/button");
  Look("event");
  Press("rankingButton");
  Look("ranking");
  Press("closeButton");
  Press("pointLevelDifficultyButton");
  Look("points");
}

TEST_F(Gallery, DungeonTimeAttack) {
  Open();
  scene::Transition::Jump("dungeon_tower_extra", std::make_shared<scene::DungeonSceneParameter>(23));
  player.Settle();
  Look();
}

}  // namespace

}  // namespace dungeons
