#include "features/dungeons/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/dungeons/arena/screen/dungeon_arena_root_behaviour.h"
#include "features/dungeons/menu/area_list/dungeon_area_list_item_view.h"
#include "features/dungeons/menu/shortcut_button_views.h"
#include "features/dungeons/menu/top/dungeon_top_root_behaviour.h"
#include "features/dungeons/modes/dungeon_abyss_root_behaviour.h"
#include "features/dungeons/modes/dungeon_battlefield_root_behaviour.h"
#include "features/dungeons/modes/dungeon_comeback_root_behaviour.h"
#include "features/dungeons/modes/dungeon_gods_root_behaviour.h"
#include "features/dungeons/modes/dungeon_hero_root_behaviour.h"
#include "features/dungeons/modes/dungeon_king_resurrection_root_behaviour.h"
#include "features/dungeons/modes/dungeon_treasure_root_behaviour.h"
#include "features/dungeons/modes/dungeon_trigger_quest_root_behaviour.h"
#include "features/dungeons/modes/dungeon_week_monster_root_behaviour.h"
#include "features/dungeons/risk/dungeon_risk_screen.h"
#include "features/dungeons/risk/solo/dungeon_risk_solo_root_behaviour.h"
#include "features/dungeons/stages/party/party_button_view.h"
#include "features/dungeons/tower/dungeon_tower_extra_root_behaviour.h"
#include "features/dungeons/tower/dungeon_tower_root_behaviour.h"

namespace dungeons {

namespace {

template <class TRoot>
void RegisterScene(const std::string& name) {
  engine::Scenes::Register(name, [] { engine::Build<TRoot>(); });
}

}  // namespace

void Register() {
  engine::RegisterComponents<DungeonAreaListItemView, DungeonGodsTimerView, DungeonRiskAreaListItemView,
                             DungeonTriggerQuestStageButtonView, PartyButtonView, TechnicalTrainingButtonView>();
  RegisterScene<DungeonTopRootBehaviour>("dungeon_top");
  RegisterScene<DungeonWeekMonsterRootBehaviour>("dungeon_weekmonster");
  RegisterScene<DungeonTreasureRootBehaviour>("dungeon_treasure");
  RegisterScene<DungeonBattlefieldRootBehaviour>("dungeon_battlefield");
  RegisterScene<DungeonKingResurrectionRootBehaviour>("dungeon_king_resurrection");
  RegisterScene<DungeonComebackRootBehaviour>("dungeon_comeback");
  RegisterScene<DungeonGodsRootBehaviour>("dungeon_gods");
  RegisterScene<DungeonHeroRootBehaviour>("dungeon_hero");
  RegisterScene<DungeonAbyssRootBehaviour>("dungeon_abyss");
  RegisterScene<DungeonTriggerQuestRootBehaviour>("dungeon_trigger_quest");
  RegisterScene<DungeonRiskDungeonRootBehaviour>("dungeon_risk_dungeon");
  RegisterScene<DungeonRiskSoloRootBehaviour>("dungeon_risk_solo");
  RegisterScene<DungeonTowerRootBehaviour>("dungeon_tower");
  RegisterScene<DungeonTowerExtraRootBehaviour>("dungeon_tower_extra");
  RegisterScene<DungeonArenaRootBehaviour>("arena_top");
}

}  // namespace dungeons
