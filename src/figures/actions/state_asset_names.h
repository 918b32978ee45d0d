// Which bundles hold the timelines of a character's states, and what the states of its skills are called.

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

// Timelines, and the effect that they play, in one bundle.
struct StateAssetNames {
  std::string bundle;
  std::vector<std::string> timelines = {};
  std::string effect = {};  // may be empty

  // The base states. A model name is the model id in decimal.
  static StateAssetNames ForAvatar(app::Weapon::Type weapon);
  static StateAssetNames ForNpc(std::string_view modelName);
  static StateAssetNames ForMonster(std::string_view modelName, uint32_t variation);

  // The few base states that an avatar plays in its own way; no timelines without a weapon.
  static StateAssetNames ForUniqueStates(app::Weapon::Type weapon, int timelineType);

  // Avatars need no model name. InvalidOperation for a name that is no skill state's.
  static StateAssetNames ForSkill(const std::string& stateName, std::string_view modelName = {});
};

struct StateNameResolver {
  // "250100100" is "Idle". Attacks and skills keep their asset names.
  static std::string ResolveFromAssetName(const std::string& assetName);
};

// Names the skill states of one character.
class SkillStateFormatter {
 public:
  static SkillStateFormatter ForAvatar(app::Weapon::Type weapon, uint32_t jobId);
  static SkillStateFormatter ForNpc(uint32_t modelId);
  static SkillStateFormatter ForMonster(uint32_t modelId, uint32_t variation);

  // Empty for a skill that is no action of a character.
  std::string Format(const pmaster::ActiveSkillGroup& group) const;
  std::string FormatAttack() const;  // the first ordinary attack, which every character has

 private:
  app::Weapon::Type weapon = app::Weapon::None;
  uint32_t jobId = 0;
  int boneId = 0;
  bool isMonster = false;
  uint32_t variation = 0;
};

struct SkillStateFormatterFactory {
  // `id` is an equipment id for avatars, else a model id.
  static SkillStateFormatter Create(CharacterType type, uint32_t id, uint32_t variation);
  static SkillStateFormatter Create(const pmaster::Npc& npc);
  static SkillStateFormatter Create(const pmaster::Monster& monster);
  static SkillStateFormatter CreateAvatorFormatterFromEquipmentId(uint32_t equipmentId);
};

}  // namespace figures
