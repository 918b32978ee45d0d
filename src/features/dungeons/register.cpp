#include "features/dungeons/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/dungeons/menu/top/dungeon_top_root_behaviour.h"
#include "features/dungeons/modes/week_monster/dungeon_week_monster_root_behaviour.h"
#include "features/dungeons/stages/party/party_button_view.h"

namespace dungeons {

void Register() {
  engine::RegisterComponents<PartyButtonView>();

  engine::Scenes::Register("dungeon_top", [] { engine::Build<DungeonTopRootBehaviour>(); });
  engine::Scenes::Register("dungeon_weekmonster", [] { engine::Build<DungeonWeekMonsterRootBehaviour>(); });
}

}  // namespace dungeons
