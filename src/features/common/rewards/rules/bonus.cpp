/*
 * Answers what a screen asks about a bonus, first from its master row and then from the data of
 * its kind. The accessors test the row pointers and fall back on FindBonusData, which serves kinds
 * without a row, such as currencies. A kind that has no data there yields an empty text, an empty
 * path or a clear colour instead of an error.
 */
#include "features/common/rewards/rules/bonus.h"

#include "app/text/localized_format_string.h"
#include "features/common/rewards/rules/bonus_descriptions.h"
#include "features/common/rewards/rules/bonus_kinds.h"
#include "master/background_color.h"
#include "master/master_util.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/rune.pb.h"

namespace common {
namespace {

// Text id 0 means that there is no text, so it is never looked up.
std::string OptionalText(uint32_t id) { return id == 0 ? "" : master::MasterUtil::GetText(id); }

}  // namespace

std::string Bonus::Name() const {
  if (item) return master::MasterUtil::GetText(item->text_name());
  if (equipment) return master::MasterUtil::GetText(equipment->text_name());
  if (rune) return master::MasterUtil::GetText(rune->text_name());
  // The rank is part of the term's key: rank 3 reads "Dungeon/DropItemNameEvolutionRank3". This
  // has to come before the lookup by kind, which doesn't know the rank.
  if (type == BonusType::HatenaMithril)
    return app::Term(engine::Format("Dungeon/DropItemNameEvolutionRank{0}", mithrilRank));
  const auto* kind = FindBonusData(type);
  return kind ? kind->name.ToString() : "";
}

std::string Bonus::Description() const {
  if (item) return master::MasterUtil::GetText(item->text_description());
  if (equipment) return DescribeEquipment(*equipment, rarity.value_or(proto::Rarity::None));
  if (rune) return DescribeRune(*rune);
  if (type == BonusType::HatenaMithril) return app::Term("Dungeon/DropItemDescEvolutionRank", Name());
  const auto* kind = FindBonusData(type);
  return kind ? kind->description.ToString() : "";
}

// Only items and runes have a label of their own; the other kinds pass 0 and get an empty text.
std::string Bonus::Label() const { return OptionalText(item ? item->text_label() : rune ? rune->text_label() : 0); }
std::string Bonus::RewardText() const { return OptionalText(rewardTextName); }
std::string Bonus::RewardDescription() const { return OptionalText(rewardDescriptionName); }

assets::AssetPath Bonus::AssetPath() const {
  if (item) return std::to_string(item->resource_id());
  if (rune) return std::to_string(rune->icon_resource_id());
  // Equipment whose icon_m is 0 goes on to the icon of its kind, as does an item whose master row
  // is missing.
  if (equipment && equipment->icon_m() != 0) return std::to_string(equipment->icon_m());
  if (const auto* kind = FindBonusData(type)) return std::to_string(kind->resourceId);
  return {};
}

engine::Color Bonus::BackgroundColor() const {
  if (item) return master::BackgroundColor(item->bg_rgb(), engine::Format("item master id={0}", id));
  if (equipment) return master::BackgroundColor(equipment->bg_rgb(), engine::Format("equipment master id={0}", id));
  // Runes have no branch above, so they take the colour of their kind like the currencies do.
  const auto* kind = FindBonusData(type);
  if (!kind || !kind->colorConstant) return engine::kClear;
  return master::BackgroundColor(master::MasterUtil::GetConstantValue<std::string>(kind->colorConstant),
                                 engine::Format("item type={0}", static_cast<uint32_t>(type)));
}

uint32_t Bonus::JobId() const { return equipment ? equipment->job_id() : 0; }

proto::Race::Enum Bonus::SpecialEffectRace() const {
  return static_cast<proto::Race::Enum>(equipment ? equipment->special_effect_race() : 0);
}

bool Bonus::DisplaySkinIconFlag() const { return equipment && equipment->display_skin_icon_flag() != 0; }

}  // namespace common
