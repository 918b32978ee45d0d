// The bundles with the timelines of a character's states, and the names of its skill states.

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/asset_names/weapon_type.h"
#include "figures/models/character_kinds.h"

namespace pmaster {
class ActiveSkillGroup;
class Monster;
class Npc;
}  // namespace pmaster

namespace figures {

// A bundle with timelines and the effect that they play.
struct StateAssetNames {
  std::string bundle;
  std::vector<std::string> timelines = {};
  std::string effect = {};  // may be empty

  // The base states. `modelName` is the model's id as text.
  static StateAssetNames ForAvatar(app::Weapon::Type weapon);
  static StateAssetNames ForNpc(std::string_view modelName);
  static StateAssetNames ForMonster(std::string_view modelName, uint32_t variation);

  // The few base states with a special animation for one avatar. Empty without a weapon.
  static StateAssetNames ForUniqueStates(app::Weapon::Type weapon, int timelineType);

  // Avatars need no model name. Throws InvalidOperation if the name isn't that of a skill state.
  static StateAssetNames ForSkill(const std::string& stateName, std::string_view modelName = {});
};

struct StateNameResolver {
  // Converts an asset name to a state name, such as "250100100" to "Idle". Attacks and skills keep their asset names.
  static std::string ResolveFromAssetName(const std::string& assetName);
};

// Returns the names of a character's skill states.
class SkillStateFormatter {
 public:
  static SkillStateFormatter ForAvatar(app::Weapon::Type weapon, uint32_t jobId);
  static SkillStateFormatter ForNpc(uint32_t modelId);
  static SkillStateFormatter ForMonster(uint32_t modelId, uint32_t variation);

  // Empty for a skill that isn't an action of the character.
  std::string Format(const pmaster::ActiveSkillGroup& group) const;
  std::string FormatAttack() const;  // the first normal attack, which every character has

 private:
  app::Weapon::Type weapon = app::Weapon::None;
  uint32_t jobId = 0;
  int boneId = 0;
  bool isMonster = false;
  uint32_t variation = 0;
};

struct SkillStateFormatterFactory {
  // `id` is an equipment id for avatars, otherwise a model id.
  static SkillStateFormatter Create(CharacterType type, uint32_t id, uint32_t variation);
  static SkillStateFormatter Create(const pmaster::Npc& npc);
  static SkillStateFormatter Create(const pmaster::Monster& monster);
  static SkillStateFormatter CreateAvatorFormatterFromEquipmentId(uint32_t equipmentId);
};

}  // namespace figures
