#include "features/dungeons/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/dungeons/menu/top/dungeon_top_root_behaviour.h"
#include "features/dungeons/modes/week_monster/dungeon_week_monster_root_behaviour.h"

namespace dungeons {

void Register() {
  engine::Scenes::Register("dungeon_top", [] { engine::Build<DungeonTopRootBehaviour>(); });
  engine::Scenes::Register("dungeon_weekmonster", [] { engine::Build<DungeonWeekMonsterRootBehaviour>(); });
}

}  // namespace dungeons
