// The team that the player has registered for the arena, or else their current deck.

#pragma once

#include <array>
#include <optional>
#include <string>

#include "features/battle/state/rules/weapon_data.h"
#include "figures/avatars/avatar_create_data.h"

namespace app {
class StoredContext;
}

namespace dungeons {

struct DungeonArenaTeam {
  struct Member {
    figures::AvatarCreateData avatar;
    battle::WeaponData weapon;
  };

  explicit DungeonArenaTeam(const app::StoredContext& stored);

  uint32_t jobId = 0, jobLevel = 0;
  std::string deckName = {};
  std::array<std::optional<Member>, 3> lines = {};  // a line without a weapon has nobody
};

}  // namespace dungeons
