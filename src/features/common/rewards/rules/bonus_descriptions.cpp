/*
 * Composes the multi-line texts that Bonus::Description returns for equipment and runes. Each part
 * adds its lines with AppendLine, so the order of the calls is the order on screen. Equipment text
 * runs from category through special effects to event, and parts that don't apply leave no blank
 * line.
 */
#include "features/common/rewards/rules/bonus_descriptions.h"

#include "app/text/localized_format_string.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/equipment/rules/lightweight_rune.h"
#include "features/items/equipment/rules/rune_extensions.h"
#include "master/enumeration_texts.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/event.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/rune.pb.h"
#include "proto/enum_battle.pb.h"
#include "puser/equipment.pb.h"
#include "schema/enumeration.h"

namespace common {
namespace {

// The break goes before a line, and only if text already has content. Adding "A" and then "B" to
// an empty text gives "A\nB", without a break at either end.
void AppendLine(std::string& text, const std::string& line) { text += (text.empty() ? "" : "\n") + line; }

// Follows the skill to its event and gives that event's name. A zero id or a missing row at either
// step means no event, and the result is empty.
std::string EventNameOfSkill(uint32_t passiveSkillId) {
  if (passiveSkillId == 0) return "";
  const auto skill = master::Find<pmaster::PassiveSkill>(passiveSkillId);
  if (!skill || skill->event_id() == 0) return "";
  const auto event = master::Find<pmaster::Event>(skill->event_id());
  return event ? master::MasterUtil::GetText(event->text_name()) : "";
}

// An equipment has no event of its own here; it is found through the passive skills for this
// rarity. The second skill is asked only if the first leads to no event name.
std::string EventNameOf(const pmaster::Equipment& equipment, uint32_t rarity) {
  const auto skills = master::MasterCache::GetEquipmentPassiveSkill(equipment.id(), rarity, 0);
  if (!skills) return "";
  const auto first = EventNameOfSkill(skills->passive_skill_id_1());
  return first.empty() ? EventNameOfSkill(skills->passive_skill_id_2()) : first;
}

void AppendSpecialEffects(std::string& text, const pmaster::Equipment& equipment) {
  using app::Term;
  // Category and race are independent, and 0 means unset. With both set the text gets two lines,
  // with one set a single line, and with neither the line that says there is none.
  std::vector<std::string> targets;
  if (const uint32_t category = equipment.special_effect_monster_category())
    targets.push_back(master::Localize(static_cast<proto::MonsterCategory::Enum>(category)));
  if (const uint32_t race = equipment.special_effect_race())
    targets.push_back(master::Localize(static_cast<proto::Race::Enum>(race)));

  // Weapons use the attack wording, and all other equipment uses the defense wording for the same
  // targets.
  const bool isWeapon = equipment.equipment_category() == proto::EquipmentGroupCategory::Weapon;
  if (targets.empty())
    AppendLine(text, isWeapon ? Term("Dialog/EquipmentSpecialAttackNone") : Term("Dialog/EquipmentSpecialDefenseNone"));
  for (const auto& target : targets) {
    AppendLine(text, isWeapon ? Term("Dialog/EquipmentSpecialAttack", target)
                              : Term("Dialog/EquipmentSpecialDefense", target));
  }
}

}  // namespace

std::string DescribeEquipment(const pmaster::Equipment& equipment, uint32_t rarity) {
  using Category = proto::EquipmentGroupCategory;
  std::string text;
  if (const auto category = schema::Known<Category::Enum>(equipment.equipment_category()); category != Category::None)
    text = app::Term("Dialog/EquipmentCategory", master::LocalizeSlot(category));
  AppendSpecialEffects(text, equipment);
  const auto event = EventNameOf(equipment, rarity);
  if (!event.empty()) AppendLine(text, app::Term("Dialog/EquipmentEventEffect", event));
  return text;
}

std::string DescribeRune(const pmaster::Rune& rune) {
  // Material runes must leave here, because their text states a purpose and the code below would
  // list stats instead.
  if (items::IsMaterial(rune)) return items::RuneExtensions::GetMaterialText(rune);
  // The stats are calculated from a user's rune, which a reward isn't yet, so a substitute user
  // rune is made from the master row.
  const auto stats = character::ParameterFactory::CreateByRune(items::GetDammyUserRune(rune));
  std::string text;
  for (const auto& [kind, value] : stats.Parameter())
    AppendLine(text, character::Localize(kind) + "  +" + character::FormatValue(kind, value));
  return text;
}

}  // namespace common
