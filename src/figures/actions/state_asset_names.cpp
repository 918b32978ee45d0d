/*
 * Works out which bundle, timelines and effect belong to a character or skill, and translates
 * between asset names and state names. Base states are named by running through all character
 * states, whether or not the bundle has them. For skills it goes the other way: a formatter, set
 * up for one character, turns a skill group into a state name, and the prefix of that name then
 * leads to the bundle.
 */
#include "figures/actions/state_asset_names.h"

#include <algorithm>

#include "app/asset_names/action_names.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "figures/actions/character_state.h"
#include "master/look_up.h"
#include "master/queries/monsters.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/npc.pb.h"
#include "pmaster/skill.pb.h"
#include "schema/enumeration.h"

namespace figures {
namespace {

using app::ResourcePrefix;

// Calls the namer with the number of each state, in the order of the state list.
template <class Namer>
std::vector<std::string> NameAllStates(const Namer& nameOf) {
  std::vector<std::string> names;
  for (const CharacterState state : AllCharacterStates()) names.push_back(nameOf(static_cast<int>(state)));
  return names;
}

// Callers use this before they convert the bone id to a number, so a name that is too short, such
// as "100", ends in this ArgumentError and not in a failed conversion.
std::string ModelBundle(ResourcePrefix prefix, std::string_view modelName) {
  constexpr size_t kModelIdDigits = 7;
  if (modelName.size() < kModelIdDigits)
    throw engine::ArgumentError("A model id has seven digits: " + std::string(modelName), "modelName");
  return app::ToAssetBundleName(prefix, app::ToBoneId(modelName));
}

// These skills have their own bundle, which is named after the state.
StateAssetNames OwnBundle(const std::string& stateName, ResourcePrefix effectPrefix) {
  // The effect's name is the number of the prefix, then six characters of the state name from the
  // fourth on. For state "281010010" and a prefix with number 500, that gives "500010010".
  return {stateName, {stateName}, std::to_string(static_cast<int>(effectPrefix)) + stateName.substr(3, 6)};
}

// Compares enum values, so the attacks and the skills must each stay in one unbroken run in
// CharacterState.
bool IsSkillSlot(CharacterState state) {
  using enum CharacterState;
  return (state >= Attack1 && state <= Attack5) || (state >= Skill1 && state <= Skill9);
}

}  // namespace

// One bundle serves all weapons, and the weapon only changes the timeline names. No effect is set.
StateAssetNames StateAssetNames::ForAvatar(app::Weapon::Type weapon) {
  return {app::AvatarAssetBundleName, NameAllStates([&](int state) { return app::ToAvatarStateName(weapon, state); })};
}

StateAssetNames StateAssetNames::ForNpc(std::string_view modelName) {
  const std::string bundle = ModelBundle(ResourcePrefix::NPCMesh, modelName);
  const int boneId = std::stoi(app::ToBoneId(modelName));
  return {bundle, NameAllStates([&](int state) { return app::ToNpcStateName(boneId, state); }),
          app::ToNpcEffectAssetName(app::ToMonsterId(modelName))};
}

// Variations of a monster share a bundle. The variation only enters the names of the timelines and
// of the effect.
StateAssetNames StateAssetNames::ForMonster(std::string_view modelName, uint32_t variation) {
  const std::string bundle = ModelBundle(ResourcePrefix::MonsterMesh, modelName);
  const int boneId = std::stoi(app::ToBoneId(modelName)), digit = static_cast<int>(variation);
  return {bundle, NameAllStates([&](int state) { return app::ToMonsterStateName(boneId, state, digit); }),
          app::ToMonsterEffectAssetName(app::ToMonsterId(modelName), digit)};
}

StateAssetNames StateAssetNames::ForUniqueStates(app::Weapon::Type weapon, int timelineType) {
  // An empty list of timelines makes a StateAssetLoader finish at once, without any states.
  if (weapon == app::Weapon::None) return {};
  using enum CharacterState;
  StateAssetNames names{app::ToAvatarUniqueAssetBundleName(weapon, timelineType)};
  for (const CharacterState state : {Entry, Win, WaveMoveAirDash, WaveMoveAirDashEnd})
    names.timelines.push_back(app::ToAvatarUniqueStateName(weapon, timelineType, static_cast<int>(state)));
  return names;
}

StateAssetNames StateAssetNames::ForSkill(const std::string& stateName, std::string_view modelName) {
  using enum ResourcePrefix;
  // Skills of the first three kinds are in the same bundle as the character's base states, and get
  // no effect here. Only monsters and NPCs need the model name; if it is left empty for them,
  // ModelBundle throws ArgumentError.
  const auto prefix = app::ToResourcePrefix(stateName);
  if (prefix == CommandAvatar) return {app::AvatarAssetBundleName, {stateName}};
  if (prefix == CommandMonster) return {ModelBundle(MonsterMesh, modelName), {stateName}};
  if (prefix == CommandNPC) return {ModelBundle(NPCMesh, modelName), {stateName}};
  if (prefix == CommandAvatarWeaponSkill) return OwnBundle(stateName, EffectBattleWeaponSkill);
  if (prefix == CommandAvatarJobSkill) return OwnBundle(stateName, EffectBattleJobSkill);
  if (prefix == CommandAvatarCharaSkill) return OwnBundle(stateName, EffectBattleCharaSkill);
  throw engine::InvalidOperation("Invalid state name:" + stateName + ".");
}

std::string StateNameResolver::ResolveFromAssetName(const std::string& assetName) {
  using enum ResourcePrefix;
  const auto prefix = app::ToResourcePrefix(assetName);
  // The length check ensures that both digits of the state number exist. Other prefixes, such as
  // those of weapon skills, keep their names.
  if ((prefix != CommandAvatar && prefix != CommandMonster && prefix != CommandNPC) || assetName.size() < 8)
    return assetName;
  const std::string digits = assetName.substr(6, 2);
  for (const CharacterState state : AllCharacterStates()) {
    // The digits are compared as text, so only state numbers with two digits can match.
    // "250100100" has "10" at this place. Attack and skill slots are passed over and fall through
    // to the full asset name, which tells apart skills that share a slot.
    if (digits == std::to_string(static_cast<int>(state)) && !IsSkillSlot(state)) return StateName(state);
  }
  return assetName;
}

SkillStateFormatter SkillStateFormatter::ForAvatar(app::Weapon::Type weapon, uint32_t jobId) {
  SkillStateFormatter formatter;
  formatter.weapon = weapon;
  formatter.jobId = jobId;
  return formatter;
}

SkillStateFormatter SkillStateFormatter::ForNpc(uint32_t modelId) {
  SkillStateFormatter formatter;
  formatter.boneId = app::ToBoneId(static_cast<int>(modelId));
  return formatter;
}

// An NPC's formatter supplies the bone id. Since both kinds then have one, the flag is what tells
// them apart.
SkillStateFormatter SkillStateFormatter::ForMonster(uint32_t modelId, uint32_t variation) {
  SkillStateFormatter formatter = ForNpc(modelId);
  formatter.isMonster = true;
  formatter.variation = variation;
  return formatter;
}

std::string SkillStateFormatter::Format(const pmaster::ActiveSkillGroup& group) const {
  // A monster's variation becomes the last digit: state number 12 with variation 3 gives 123.
  // Variations must stay below 10, as 12 with variation 10 would give 130, the same as 13 with
  // variation 0.
  const uint32_t number = isMonster ? group.state_num() * 10 + variation : group.state_num();
  const auto type = schema::Known(group.skill_type(), app::SkillType::Gvg);  // Gvg isn't a character's action, either
  return app::ToSkillStateName(type, {number, jobId, weapon, boneId});
}

std::string SkillStateFormatter::FormatAttack() const {
  using enum app::SkillType;
  // A temporary group lets the attack go through the same naming as skills, including the extra
  // digit for monsters.
  pmaster::ActiveSkillGroup attack;
  // Monsters are checked first because they have a bone id, too. A bone id of 0 means an avatar.
  attack.set_skill_type(static_cast<uint32_t>(isMonster ? Monster : boneId != 0 ? NPC : AvatarAttack));
  attack.set_state_num(static_cast<uint32_t>(CharacterState::Attack1));
  return Format(attack);
}

SkillStateFormatter SkillStateFormatterFactory::Create(CharacterType type, uint32_t id, uint32_t variation) {
  // A value outside the enum matches no case and reaches the exception below. The variation is
  // used for monsters only.
  switch (type) {
    case CharacterType::Avatar:
      return CreateAvatorFormatterFromEquipmentId(id);
    case CharacterType::Npc:
      return SkillStateFormatter::ForNpc(id);
    case CharacterType::Monster:
      return SkillStateFormatter::ForMonster(id, variation);
  }
  throw engine::InvalidOperation(engine::Format("Invalid Create  characterType:{0}", static_cast<uint32_t>(type)));
}

SkillStateFormatter SkillStateFormatterFactory::Create(const pmaster::Npc& npc) {
  return Create(TypeOf(npc), npc.model_id(), 0);
}

SkillStateFormatter SkillStateFormatterFactory::Create(const pmaster::Monster& monster) {
  return Create(TypeOf(monster), monster.model_id(), master::FindVariation(monster));
}

// Needs two records: the equipment gives the job, and the equipment character that it refers to
// gives the weapon type. Each has its own error, so that a log shows which one is absent.
SkillStateFormatter SkillStateFormatterFactory::CreateAvatorFormatterFromEquipmentId(uint32_t equipmentId) {
  const auto equipment = master::Find<pmaster::Equipment>(equipmentId);
  if (!equipment) throw engine::InvalidOperation(engine::Format("Invalid avatar equipment_id:{0} ", equipmentId));
  const auto character = master::Find<pmaster::EquipmentCharacter>(equipment->equipment_character_id());
  if (!character)
    throw engine::InvalidOperation(engine::Format("Invalid avatar equipment_id :{0}, equipment_character_id:{1}.",
                                                  equipmentId, equipment->equipment_character_id()));
  return SkillStateFormatter::ForAvatar(app::Weapon::FromNumber(character->weapon_type()), equipment->job_id());
}

}  // namespace figures
