// A stage with places for an ally and two enemies. Its characters react to deaths and revivals as in a battle.

#pragma once

#include "engine/scene/build.h"
#include "features/battle/characters/character_stage.h"
#include "features/battle/characters/creation/character_create_flow.h"
#include "features/battle/characters/creation/special_monster_presenter.h"
#include "features/battle/characters/presentation/character_presenter.h"
#include "features/battle/stage/camera/battle_camera.h"
#include "features/battle/stage/drops/drop_item_presenter.h"
#include "features/battle/stage/map/battle_stage_map_view.h"

namespace battle {

class MapStage : public SampleStage {
 protected:
  explicit MapStage(figures::SampleFigures& given) : SampleStage(given) {
    camera.SetMapView(map);
    map.SetEnemyPosition(0, {{0, 1}});
  }

  BattleCharacterController& Create(const DeckPtr& deck) {
    EXPECT_TRUE(client.Succeeds(deck->types.isAllyMember ? flow.CreateAllyAsync(deck, ComposerOf)
                                                         : flow.CreateEnemyAsync(deck, ComposerOf, false)));
    return *supplier.GetCharacterController(deck->id);
  }

  BattleStageMapView& map = engine::Build<BattleStageMapView>({.layout = engine::Layout::Parse(R"({ "battleAreaList": [
    { "allyPositionPatterns": [[[0, 0, -3]]], "allyMeleePositions": [[0, 0, 1]],
      "enemyPositionPatterns": [[[-1, 0, 3], [1, 0, 3]], [[-1, 0, 3], [1, 0, 3]]] } ] })")});
  BattleCamera& camera = engine::Build<BattleCamera>();
  DropItemPresenter drops;
  BattleVariationUI variation;
  CharacterArrangement arrangement{map};
  SpecialMonsterPresenter specialMonsters{supplier};
  CharacterCreateFlow flow{creator, arrangement, supplier, field, specialMonsters};
  int wavesWon = 0, playerDeaths = 0;
  std::function<void(const ControllerPtr&)> bindStatusViews = [](const auto&) {};
  CharacterPresenter presenter{supplier,
                               field,
                               camera,
                               drops,
                               variation,
                               BattleVariationOption::Default(),
                               {.bindStatusViews = [this](const ControllerPtr& added) { bindStatusViews(added); },
                                .stanbyBattleEnd = [this](uint32_t) { ++wavesWon; },
                                .playerDead = [this] { ++playerDeaths; }}};
};

}  // namespace battle
