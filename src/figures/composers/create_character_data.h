// A request for a character outside battle: in the field, a room or a menu.

#pragma once

#include <optional>

#include "engine/animation/animation_clip.h"
#include "figures/avatars/avatar_equipment.h"
#include "figures/models/character_kinds.h"

namespace pmaster {
class Equipment;
}

namespace figures {

enum class SpawnCharacterType { None, Player, OtherPlayer, StoryNpc };

struct CreateCharacterData {
  // With `useFavorite` the player's first favourite instead of their current deck; they must have one.
  static CreateCharacterData ForPlayer(const app::StoredContext& stored, bool useFavorite = false);
  static CreateCharacterData ForOtherPlayer(const proto::FieldPlayerDetail& detail, bool useFavorite = false);
  static CreateCharacterData ForAvatar(AvatarCreateData avatar);
  // With `useFavorite` dressed as the player has dressed it.
  static CreateCharacterData ForEquipment(const pmaster::Equipment& equipment, bool useFavorite = false);
  static CreateCharacterData ForNpc(uint32_t npcId);

  SpawnCharacterType characterType = SpawnCharacterType::None;
  std::optional<AvatarCreateData> avatarData = {};  // of players
  uint64_t playerId = 0;
  CharacterType npcCharacterType = {};
  uint32_t npcModelId = 0;
  engine::AnimationClipPtr animation = {};  // for the caller to play instead of an animator controller
  bool immediateUnlockCache = false;        // its model may leave the cache while the character still stands
};

}  // namespace figures
