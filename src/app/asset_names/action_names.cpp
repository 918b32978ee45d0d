/*
 * Builds numeric names from a resource prefix and zero-padded ids, and reads ids and prefixes back
 * from such names by their position. The widths of the fields are therefore a contract between the
 * two directions and with the assets themselves.
 */
#include "app/asset_names/action_names.h"

#include "engine/text/format.h"

namespace app {

using engine::Format;
using enum ResourcePrefix;

std::string ToAvatarStateName(int weaponType, int state) {
  // The fixed "00" fills the place of `timelineType` in ToAvatarUniqueStateName, so a shared state
  // is named like a unique one with timeline type 0. Weapon type 3 and state 7 give the prefix and
  // "0300070".
  return Format("{0}{1:00}00{2:00}0", int(CommandAvatar), weaponType, state);
}
std::string ToAvatarUniqueStateName(int weaponType, int timelineType, int state) {
  return Format("{0}{1:00}{2:00}{3:00}0", int(CommandAvatar), weaponType, timelineType, state);
}
std::string ToNpcStateName(int boneId, int state) {
  return Format("{0}{1:0000}{2:00}0", int(CommandNPC), boneId, state);
}
std::string ToMonsterStateName(int boneId, int state, int variation) {
  // The variation takes the last digit, which is a fixed 0 in the names for avatars and NPCs.
  return Format("{0}{1:0000}{2:00}{3:0}", int(CommandMonster), boneId, state, variation);
}

std::string ToSkillStateName(SkillType type, const SkillState& s) {
  switch (type) {
    case SkillType::AvatarAttack:
      return ToAvatarStateName(s.weaponType, static_cast<int>(s.stateNum));
    case SkillType::Weapon:
      return Format("{0}{1:00}{2:000}0", int(CommandAvatarWeaponSkill), s.weaponType, s.stateNum);
    case SkillType::Job:
      return Format("{0}{1:00}{2:00}{3:00}", int(CommandAvatarJobSkill), s.weaponType, s.jobId, s.stateNum);
    case SkillType::Monster:
      return Format("{0}{1:0000}{2:000}", int(CommandMonster), s.boneId, s.stateNum);
    case SkillType::NPC:
      return ToNpcStateName(s.boneId, static_cast<int>(s.stateNum));
    case SkillType::Chara:
      return Format("{0}{1:00000}0", int(CommandAvatarCharaSkill), s.stateNum);
    // Gvg skills and unknown numbers both end at the empty name.
    case SkillType::Gvg:
      break;
  }
  return "";
}

std::string ToAvatarUniqueAssetBundleName(int weaponType, int timelineType) {
  // Equals a unique state's name with state 0, so the bundle and its states share all digits up to
  // the timeline type.
  return Format("{0}{1:00}{2:00}000", int(CommandAvatar), weaponType, timelineType);
}
std::string ToAssetBundleName(ResourcePrefix prefix, std::string_view boneId) {
  return Format("{0:00}{1}", int(prefix), boneId);
}

// Drops the last digit and keeps the four before it: 1234567 gives 3456. The overload for names
// takes the same digits from "1234567" by skipping the first two characters.
int ToBoneId(int modelId) { return modelId / 10 % 10000; }
std::string ToBoneId(std::string_view name) { return std::string(name.substr(2, 4)); }
std::string ToMonsterId(std::string_view name) { return std::string(name.substr(2, 5)); }

std::optional<ResourcePrefix> ToResourcePrefix(std::string_view name) {
  // The first match wins, so a prefix that begins with the digits of another one must come before
  // it.
  for (const auto prefix : {MonsterMesh, NPCMesh, CommandAvatar, CommandMonster, CommandNPC, CommandAvatarWeaponSkill,
                            CommandAvatarJobSkill, CommandAvatarCharaSkill})
    if (name.starts_with(std::to_string(int(prefix)))) return prefix;
  return std::nullopt;
}

std::string ToNpcEffectAssetName(std::string_view id) { return Format("{0}{1}1", int(EffectBattleNPC), id); }
std::string ToMonsterEffectAssetName(std::string_view id, int variation) {
  // Only the first four characters of the id count; the variation follows them.
  return Format("{0}{1}{2}1", int(EffectBattleMonster), id.substr(0, 4), variation);
}

}  // namespace app
