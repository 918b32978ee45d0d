/*
 * Builds the battle data of a deck by joining the ids in the server's response with rows of the
 * master data. Create makes the characters first: DefineByKind takes the avatar, NPC or monster
 * path, which completes the definition and yields the formatter that TranslateSkills needs for
 * state names. The potions and their setting follow. A missing row that is required throws
 * ArgumentError and ends the creation, except for an active skill, which is replaced by a copy of
 * the normal attack. The functions of DataTranslator keep no state and also work on their own.
 */
#include "features/battle/state/rules/server/deck_data_creator.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/values/color_text.h"
#include "features/character/skills/rules/skill_module.h"
#include "figures/actions/state_asset_names.h"
#include "figures/presets/weapon_level_effect_presets.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/equipment.h"
#include "master/queries/items.h"
#include "master/queries/monsters.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/job.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/npc.pb.h"
#include "pmaster/skill.pb.h"
#include "schema/enumeration.h"

namespace battle {
namespace {

using engine::Format;
using figures::SkillStateFormatter;
using master::MasterCache;
using master::MasterUtil;
using realtime::messages::CharacterResponse;

template <class RowPointer>
const auto& RequiredRow(const RowPointer& row, std::string_view table, uint32_t id) {
  // TranslateSkills catches this error for active skills. From other callers here it passes
  // through Create to its caller.
  if (!row) throw engine::ArgumentError(Format("The master data has no {0} {1}.", table, id), "response");
  return *row;
}

std::string DescribeSkill(master::Rows<pmaster::SkillModule> modules) {
  const character::SkillModule description(modules);
  std::string text;
  for (const auto& block : description.Blocks()) {
    // Separates the blocks by an empty line. Two blocks give ">A", its detail, an empty line, ">B"
    // and its detail.
    if (!text.empty()) text += "\n\n";
    text += ">" + block.title + "\n" + block.detail;
  }
  return text;
}

// Combines three sources: the skill's own row has the cost and cast time, its group has the name,
// icon, range and action, and the modules have the hits and effects. A missing skill or group
// throws.
SkillData TranslateSkill(uint32_t id, int level, int number, const SkillStateFormatter& formatter, bool withDetail) {
  const auto& skill = RequiredRow(master::Find<pmaster::ActiveSkill>(id), "active skill", id);
  const uint32_t groupId = skill.active_skill_group_id();
  const auto& group = RequiredRow(master::Find<pmaster::ActiveSkillGroup>(groupId), "active skill group", groupId);
  const auto modules = MasterCache::GetSkillModules(id);

  SkillData data;
  data.id = static_cast<int>(id);
  data.name = MasterUtil::GetText(group.text_name());
  // The description is built only on request, as Create asks for it just for the player's deck.
  if (withDetail) data.detail = DescribeSkill(modules);
  data.mp = static_cast<int>(skill.mp());
  data.range = schema::Known<SkillRange>(group.range());
  data.stateName = formatter.Format(group);
  if (group.resource_id() != 0) data.iconName = std::to_string(group.resource_id());
  for (const auto* row : modules) {
    // Adds one entry for each module and not a sum: modules with 2 and 3 hits give {2, 3}. A
    // single module with sub damage is enough to set isSubDamage.
    data.hits.push_back(static_cast<int>(row->atk_times()));
    data.isSubDamage |= row->sub_damate_rate() > 0;
  }
  data.maxCastTime = skill.max_cast_time();
  data.effectRangeAlly = DataTranslator::MaxEffectRange(modules, true);
  data.effectRangeEnemy = DataTranslator::MaxEffectRange(modules, false);
  data.castEffectType = schema::Known<figures::CastEffectType>(group.cast_circle_type());
  data.level = level;
  data.number = number;
  data.message = app::Term("Battle/SkillMessage", data.name, level);
  return data;
}

// Replaces a skill that the client doesn't know. The server may use it, so it looks like the normal attack.
SkillData Substitute(const SkillData& normal, int id, int level, int number) {
  // The copy keeps the name, cost, hits and action of the normal attack. The id, level and number
  // are those that the server sent, so the skill can still be matched with later messages that use
  // them.
  SkillData data = normal;
  data.normal = false;
  data.id = id;
  data.level = level;
  data.number = number;
  // Composed again, because the copied message was made with the level of the normal attack, 0.
  data.message = app::Term("Battle/SkillMessage", data.name, level);
  return data;
}

std::vector<SkillData> TranslateSkills(const CharacterResponse& response, const SkillStateFormatter& formatter,
                                       bool withDetail) {
  // The normal attack comes first, as the code below uses front() as the fallback. It is outside
  // the try block, because without it there would be nothing to substitute, so an unknown one ends
  // the creation.
  std::vector skills{TranslateSkill(response.normalActiveSkillId, 0, SkillData::NormalAttackNumber, formatter, false)};
  skills.front().normal = true;
  // Must happen before the loop, which copies this name into skills that have none and into
  // substitutes.
  if (skills.front().stateName.empty()) skills.front().stateName = formatter.FormatAttack();
  for (const auto& skill : response.activeSkills) {
    const auto level = static_cast<int>(skill.level), number = static_cast<int>(skill.number);
    try {
      skills.push_back(TranslateSkill(skill.id, level, number, formatter, withDetail));
    } catch (const engine::ArgumentError&) {
      // Logs and goes on, so that one unknown skill doesn't prevent the battle. The substitute
      // takes the same place in the list, which keeps the order of the response.
      engine::LogException(std::current_exception());
      skills.push_back(Substitute(skills.front(), static_cast<int>(skill.id), level, number));
    }
    // An unknown kind of skill has no action, so it uses that of the normal attack.
    if (skills.back().stateName.empty()) skills.back().stateName = skills.front().stateName;
  }
  return skills;
}

WeaponData RequiredWeapon(uint32_t equipmentId, uint32_t enhancement, uint32_t stylishWeaponId) {
  // The optional is a temporary that lives only until the end of this statement, so the weapon
  // must be returned by value and not by reference.
  return RequiredRow(DataTranslator::Weapon(equipmentId, enhancement, stylishWeaponId), "weapon", equipmentId);
}

// For NPCs and monsters that look like avatars, the model id is that of the front equipment.
template <class Row>
WeaponData WeaponOfModel(const Row& row) {
  // Other models get a default WeaponData without any lookup, so their model id needn't belong to
  // any equipment.
  return figures::TypeOf(row) == figures::CharacterType::Avatar ? RequiredWeapon(row.model_id(), 0, 0) : WeaponData();
}

const std::string& JobName(uint32_t jobId) {
  return MasterUtil::GetText(RequiredRow(master::Find<pmaster::Job>(jobId), "job", jobId).text_name());
}

// Each of these functions sets the data for a kind of character, and returns the formatter for the names of its skill
// states.
SkillStateFormatter DefineAvatar(const CharacterResponse& response, CharacterDefinition& character) {
  const auto& avatar = response.avatar;
  // Comes first, because the race, the gender and the formatter below are taken from the weapon.
  character.weapon = RequiredWeapon(avatar.Front(), avatar.frontEnhancement, avatar.StylishWeapon());
  character.characterName = response.name;
  character.jobName = JobName(response.jobId);
  character.types.deadType = DeadType::Avatar;
  character.types.race = character.weapon.specialEffectRace;
  character.avatarGender = character.weapon.gender;
  character.skillCommandSlotNum = 3;
  return SkillStateFormatter::ForAvatar(character.weapon.type, response.jobId);
}

SkillStateFormatter DefineNpc(const CharacterResponse& response, CharacterDefinition& character) {
  const auto& npc = RequiredRow(master::Find<pmaster::Npc>(response.dataId), "NPC", response.dataId);
  // The race below comes from this weapon, so an NPC whose model isn't an avatar keeps the default
  // race of WeaponData.
  character.weapon = WeaponOfModel(npc);
  character.characterName = master::Name(npc);
  character.jobName = JobName(npc.job_id());
  character.types.race = character.weapon.specialEffectRace;
  character.staggerDamageRate = npc.stagger_damage_rate();
  return figures::SkillStateFormatterFactory::Create(npc);
}

SkillStateFormatter DefineMonster(const CharacterResponse& response, CharacterDefinition& character) {
  const auto& monster = RequiredRow(master::Find<pmaster::Monster>(response.dataId), "monster", response.dataId);
  character.weapon = WeaponOfModel(monster);
  character.characterName = master::Name(monster);
  // A fixed text, because no job is looked up for monsters.
  character.jobName = "monster";
  character.types.deadType = schema::Known(monster.dead_type(), DeadType::Normal);
  character.types.damageTargetPositionType =
      schema::Known(monster.damage_target_position_type(), DamageTargetPositionType::Midium);
  // Unlike for avatars and NPCs, the race comes from the monster's own row, even if it carries a
  // weapon.
  character.types.race = schema::Known<proto::Race::Enum>(monster.race_id());
  character.characterSize = figures::SizeOf(monster);
  character.characterScale = monster.model_scale();
  character.targetEffectScale = monster.effect_scale();
  character.staggerDamageRate = monster.stagger_damage_rate();
  character.hpSplit = monster.hp_split();
  return figures::SkillStateFormatterFactory::Create(monster);
}

SkillStateFormatter DefineByKind(const CharacterResponse& response, CharacterDefinition& character) {
  if (response.IsAvatar()) return DefineAvatar(response, character);
  if (response.IsNpc()) return DefineNpc(response, character);
  // Monsters are the remaining case: a response that is neither an avatar nor an NPC needs a
  // monster row for its dataId, or RequiredRow throws.
  return DefineMonster(response, character);
}

CharacterPtr CreateCharacter(const CharacterResponse& response, bool withSkillDetail) {
  // Holds what the response alone can tell. DefineByKind adds to it or overwrites it, such as the
  // dead type, so it has to run afterwards.
  CharacterDefinition definition{
      .id = response.id,
      .deckIndex = response.index,
      .types = {schema::Known(response.type, CharacterSource::Monster), response.bossType, response.deadCameraType,
                response.isRaid},
      .level = response.level,
      .jobId = response.jobId,
      .awakeningLevel = response.awakeningLevel,
  };
  const auto formatter = DefineByKind(response, definition);
  // Needs the formatter, and has to be done before the definition is moved into the character in
  // the next statement.
  definition.skills = TranslateSkills(response, formatter, withSkillDetail);
  auto character = std::make_shared<BattleCharacterData>(std::move(definition), response.currentHp, response.maxHp,
                                                         response.breakInfo);
  if (response.IsMonster()) character->form = response.form;
  return character;
}

// Returns all potions in the master data. The server sends the count only for those that the deck has.
std::vector<Potion> CreatePotions(const std::vector<realtime::messages::Potion>& stock) {
  std::vector<Potion> potions;
  for (const auto* item : master::ItemMaster::FindAllByType(proto::ItemCategory::Potion)) {
    // Matches by item id, and a potion that isn't in the stock gets 0. With potions 1, 2 and 3 in
    // the master data and a stock of five of potion 2, the counts are 0, 5 and 0.
    const auto held = std::ranges::find(stock, item->id(), &realtime::messages::Potion::id);
    potions.push_back({{item->id(), schema::Known<PotionType>(item->sub_category()), static_cast<int32_t>(item->rank()),
                        master::ItemName(*item), MasterUtil::GetConstantValue<float>("potion_cool_time")},
                       held == stock.end() ? 0 : held->num});
  }
  return potions;
}

// Tells whether a module with this target counts for the given side. Targets that neither list
// names, including unknown ones, count for both, so MaxEffectRange considers them in both of its
// calls.
bool ReachesSide(master::EffectTarget target, bool isAlly) {
  using enum master::EffectTarget;
  if (target == Self || target == Ally || target == AllyExceptSelf || target == AllyDeckAll) return isAlly;
  if (target == Enemy || target == EnemyCrystal || target == EnemyDeckAll) return !isAlly;
  return true;
}

// Lets Weapon log a reason and return its empty result in one statement.
std::nullopt_t NoWeapon(const std::string& reason) {
  engine::LogError(reason);
  return std::nullopt;
}

}  // namespace

DeckPtr DeckDataCreator::Create(const realtime::messages::DeckResponse& response, bool isAlly, bool isPlayer,
                                bool isGimick) {
  std::vector<CharacterPtr> characters;
  for (const auto& character : response.characters) characters.push_back(CreateCharacter(character, isPlayer));
  const DeckTypes types{isAlly, isPlayer, isGimick, response.actorNr != 0};
  // The deck gets a setting for HP potions only, although CreatePotions returns potions of every
  // type.
  const PotionSetting setting{PotionType::Hp, response.hpPotionSetting.isAuto, response.hpPotionSetting.rank};
  auto deck = std::make_shared<BattleDeckData>(response.id, response.activeIndex, std::move(characters), types,
                                               CreatePotions(response.potions), setting,
                                               BattleProfileData{response.jobId, response.maxLevel});
  deck->ActiveCharacter();  // throws if the active index is invalid
  return deck;
}

// Follows the equipment to its look, and returns nothing if either row is missing or the equipment
// isn't a weapon. The reason is logged here, so callers only have to handle the empty result.
std::optional<WeaponData> DataTranslator::Weapon(uint32_t equipmentId, uint32_t enhancement, uint32_t stylishWeaponId) {
  const auto equipment = master::Find<pmaster::Equipment>(equipmentId);
  if (!equipment) return NoWeapon(Format("Equipment not found {0}.", equipmentId));
  if (equipment->equipment_category() != static_cast<uint32_t>(master::EquipmentGroupCategory::Weapon)) {
    return NoWeapon(Format("Equipment is not weapon. category:{0}.", equipment->equipment_category()));
  }
  const auto look = master::Find<pmaster::EquipmentCharacter>(equipment->equipment_character_id());
  if (!look) return NoWeapon(Format("Equipment not found {0}.", equipment->equipment_character_id()));

  uint32_t effectType = equipment->weapon_effect_type();
  const auto stylish = master::Find<pmaster::Equipment>(stylishWeaponId);
  // The stylish weapon replaces only the effect type; the icon, voice and motions stay those of
  // the real one. With an own type of 3, a stylish type of 5 gives 5, while a type of 0 or a
  // missing row leaves 3.
  if (stylish && stylish->weapon_effect_type() != 0) effectType = stylish->weapon_effect_type();
  return WeaponData{
      .gender = schema::Known<proto::Gender::Enum>(equipment->gender()),
      .type = app::Weapon::FromNumber(look->weapon_type()),
      .timelineType = static_cast<int>(look->weapon_timeline_type()),
      .isAirDash = look->move_type() == 1,
      .effectLevel = static_cast<int>(figures::WeaponLevelEffectPresets::ConversionLevel(enhancement)),
      .useWeaponEffectType = static_cast<app::Weapon::Type>(effectType),
      .iconId = equipment->icon_m(),
      .memberId = equipment->member_id(),
      .voiceId = look->voice_index(),
      .bgColor = engine::ParseColor(equipment->bg_rgb()).value_or(engine::kBlack),
      .specialEffectRace = schema::Known<proto::Race::Enum>(equipment->special_effect_race()),
  };
}

// Reduces a skill's modules to one range for a side. Modules that don't reach the side are
// skipped, and if none is left, the result is None.
EffectRange DataTranslator::MaxEffectRange(master::Rows<pmaster::SkillModule> modules, bool isAlly) {
  using enum EffectRange;
  EffectRange widest = None;
  for (const auto* row : modules) {
    if (!ReachesSide(schema::Known<master::EffectTarget>(row->effect_target()), isAlly)) continue;
    const auto range = schema::Known<EffectRange>(row->effect_range());
    // Nothing can exceed these two, so the first one found ends the search.
    if (range == All || range == AllEach1) return range;
    // Once Random is found, only the two ranges above can replace it: Single, Random, Deck gives
    // Random. Ranges that aren't named here leave the result unchanged.
    if (widest != Random && (range == Single || range == Random || range == Deck)) widest = range;
  }
  return widest;
}

}  // namespace battle
