#include "features/dungeons/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/dungeons/menu/top/dungeon_top_root_behaviour.h"
#include "features/dungeons/modes/battlefield/dungeon_battlefield_root_behaviour.h"
#include "features/dungeons/modes/treasure/dungeon_treasure_root_behaviour.h"
#include "features/dungeons/modes/week_monster/dungeon_week_monster_root_behaviour.h"

namespace dungeons {

namespace {

template <class TRoot>
void RegisterScene(const std::string& name) {
  engine::Scenes::Register(name, [] { engine::Build<TRoot>(); });
}

}  // namespace

void Register() {
  RegisterScene<DungeonTopRootBehaviour>("dungeon_top");
  RegisterScene<DungeonWeekMonsterRootBehaviour>("dungeon_weekmonster");
  RegisterScene<DungeonTreasureRootBehaviour>("dungeon_treasure");
  RegisterScene<DungeonBattlefieldRootBehaviour>("dungeon_battlefield");
}

}  // namespace dungeons
