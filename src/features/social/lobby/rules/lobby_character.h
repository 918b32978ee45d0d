// The look of a player's character in the lobby: the current deck's costume, and the weapon of its first character.

#pragma once

#include "features/battle/state/rules/weapon_data.h"
#include "figures/avatars/avatar_create_data.h"

namespace app {
class StoredContext;
}
namespace proto {
class FieldPlayerDetail;
}

namespace social {

struct LobbyCharacter {
  static LobbyCharacter OfPlayer(const app::StoredContext& stored);
  static LobbyCharacter Of(const proto::FieldPlayerDetail& other);

  figures::AvatarCreateData avatar;
  battle::WeaponData weapon;
};

}  // namespace social
