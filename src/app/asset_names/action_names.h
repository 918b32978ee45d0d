// Names of the characters' movements: their animator states and the assets that contain them. `weaponType` is a
// Weapon::Type.

#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "app/asset_names/resource_prefix.h"

namespace app {

// The values of pmaster.ActiveSkill.skill_type.
enum class SkillType : uint32_t { AvatarAttack = 0, Weapon = 1, Job = 2, Monster = 3, NPC = 4, Gvg = 5, Chara = 6 };

// The parts of a skill's state name; each skill type uses some of them.
struct SkillState {
  uint32_t stateNum = 0, jobId = 0;
  int weaponType = 0, boneId = 0;
};

std::string ToAvatarStateName(int weaponType, int state);
// The name of a state that only one character has.
std::string ToAvatarUniqueStateName(int weaponType, int timelineType, int state);
std::string ToNpcStateName(int boneId, int state);
std::string ToMonsterStateName(int boneId, int state, int variation);
// Empty for skills without a movement of the character.
std::string ToSkillStateName(SkillType type, const SkillState& state);

// The bundle with the movements that all avatars share, and the bundle with one weapon's own movements.
inline constexpr const char* AvatarAssetBundleName = "250000000";
std::string ToAvatarUniqueAssetBundleName(int weaponType, int timelineType);
std::string ToAssetBundleName(ResourcePrefix prefix, std::string_view boneId);

// The id of a model's skeleton, from the model's id or from the name of one of its assets.
int ToBoneId(int modelId);
std::string ToBoneId(std::string_view name);
std::string ToMonsterId(std::string_view name);  // for monsters and NPCs

// The kind of model or movement in an asset, by the asset's name; nothing for other assets.
std::optional<ResourcePrefix> ToResourcePrefix(std::string_view name);

std::string ToNpcEffectAssetName(std::string_view id);
std::string ToMonsterEffectAssetName(std::string_view id, int variation);

}  // namespace app
