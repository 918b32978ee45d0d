// How the movements of characters are called: the states of their animators, and the assets that hold them. Weapon
// types are those of `Weapon`.

#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "app/asset_names/resource_prefix.h"

namespace app {

// Whose skill it is: pmaster.ActiveSkill.skill_type.
enum class SkillType : uint32_t { AvatarAttack = 0, Weapon = 1, Job = 2, Monster = 3, NPC = 4, Gvg = 5, Chara = 6 };

// What a skill's state is made of; each type reads what it needs.
struct SkillState {
  uint32_t stateNum = 0, jobId = 0;
  int weaponType = 0, boneId = 0;
};

std::string ToAvatarStateName(int weaponType, int state);
// Those that only one character has.
std::string ToAvatarUniqueStateName(int weaponType, int timelineType, int state);
std::string ToNpcStateName(int boneId, int state);
std::string ToMonsterStateName(int boneId, int state, int variation);
// Empty for skills that are no movement of a character.
std::string ToSkillStateName(SkillType type, const SkillState& state);

// The bundle with the movements of all avatars, and that of one weapon's unique ones.
inline constexpr const char* AvatarAssetBundleName = "250000000";
std::string ToAvatarUniqueAssetBundleName(int weaponType, int timelineType);
std::string ToAssetBundleName(ResourcePrefix prefix, std::string_view boneId);

// The skeleton that a model moves by, from the model's id or from a name such as these.
int ToBoneId(int modelId);
std::string ToBoneId(std::string_view name);
std::string ToMonsterId(std::string_view name);  // of characters that nobody plays, too

// What kind of model or movement an asset holds, by its name; none for all others.
std::optional<ResourcePrefix> ToResourcePrefix(std::string_view name);

std::string ToNpcEffectAssetName(std::string_view id);
std::string ToMonsterEffectAssetName(std::string_view id, int variation);

}  // namespace app
