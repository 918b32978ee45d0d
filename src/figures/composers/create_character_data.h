// Describes a character to create outside battles: in the field, a room or a menu.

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
  // With `useFavorite`, uses the player's first favourite instead of the current deck; there must be one.
  static CreateCharacterData ForPlayer(const app::StoredContext& stored, bool useFavorite = false);
  static CreateCharacterData ForOtherPlayer(const proto::FieldPlayerDetail& detail, bool useFavorite = false);
  static CreateCharacterData ForAvatar(AvatarCreateData avatar);
  // With `useFavorite`, uses the player's outfit for the equipment.
  static CreateCharacterData ForEquipment(const pmaster::Equipment& equipment, bool useFavorite = false);
  static CreateCharacterData ForNpc(uint32_t npcId);

  SpawnCharacterType characterType = SpawnCharacterType::None;
  std::optional<AvatarCreateData> avatarData = {};  // set for players
  uint64_t playerId = 0;
  CharacterType npcCharacterType = {};
  uint32_t npcModelId = 0;
  engine::AnimationClipPtr animation = {};  // for code that plays an animation without an animator controller
  bool immediateUnlockCache = false;        // lets the model leave the cache while the character still exists
};

}  // namespace figures
