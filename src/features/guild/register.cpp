/*
 * Registers the guild feature's view components and scenes with the engine. Each scene name is
 * paired with a function that builds the root behaviour of that scene, while smaller views are
 * registered by type alone.
 */
#include "features/guild/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/guild/castle/guild_castle_behaviour.h"
#include "features/guild/dungeon/dungeon_guild_root_behaviour.h"
#include "features/guild/gve/dungeon/dungeon_gve_root_behaviour.h"
#include "features/guild/gve/dungeon/dungeon_gve_stage_button_view.h"
#include "features/guild/gve/top/gve_top_root_behaviour.h"
#include "features/guild/hall/contents/guild_menu_contents_behaviour.h"
#include "features/guild/hall/search/guild_formation_apply_behaviour.h"
#include "features/guild/hall/symbol/guild_symbol_create_behaviour.h"
#include "features/guild/hall/top/guild_top_behaviour.h"
#include "features/guild/members/guild_member_list_behaviour.h"
#include "features/guild/raid/dungeon_holy_beast_root_behaviour.h"

namespace guild {

// A new scene needs its own line here, with the header of its behaviour included above, because
// Build is instantiated with the concrete type.
void Register() {
  // These types get no scene name, unlike the root behaviours below.
  engine::RegisterComponents<ButtonToStartHolyBeastBattle, DungeonGuildAreaListItemView, DungeonGuildTimerView,
                             DungeonHolyBeastAreaListItemView, DungeonHolyBeastStageButtonView>();
  engine::Scenes::Register("dungeon_guild", [] { engine::Build<DungeonGuildRootBehaviour>(); });
  // The name is a string of its own and doesn't follow the class name: renaming
  // DungeonHolyBeastRootBehaviour leaves "dungeon_holybeast" as it is.
  engine::Scenes::Register("dungeon_holybeast", [] { engine::Build<DungeonHolyBeastRootBehaviour>(); });
  engine::Scenes::Register("guild_castle", [] { engine::Build<GuildCastleBehaviour>(); });
  engine::RegisterComponents<DungeonGvEStageButtonView>();
  engine::Scenes::Register("dungeon_gve", [] { engine::Build<DungeonGvERootBehaviour>(); });
  engine::Scenes::Register("gve_top", [] { engine::Build<GvETopRootBehaviour>(); });
  engine::Scenes::Register("guild_formationapply", [] { engine::Build<GuildFormationApplyBehaviour>(); });
  engine::Scenes::Register("guild_memberlist", [] { engine::Build<GuildMemberListBehaviour>(); });
  engine::Scenes::Register("guild_menucontents", [] { engine::Build<GuildMenuContentsBehaviour>(); });
  engine::Scenes::Register("guild_symbolcreate", [] { engine::Build<GuildSymbolCreateBehaviour>(); });
  engine::Scenes::Register("guild_top", [] { engine::Build<GuildTopBehaviour>(); });
}

}  // namespace guild
