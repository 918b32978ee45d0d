/*
 * Derives a guild buff's level, limits and price from its config rows, the guild's record and the
 * market facility, and finds the buffs that aren't running. The level comes from the guild's
 * record in the shared user data, while the remaining time comes from the item's own purchase. The
 * item for all buffs builds on this time to choose what it starts and to add up its price.
 */
#include "features/economy/shop/rules/guild_buff.h"

#include "app/clock/app_date_time.h"
#include "features/character/skills/rules/passive_skill_description.h"
#include "features/economy/shop/rules/shop_item.h"
#include "features/guild/castle/rules/facility_level.h"
#include "master/look_up.h"
#include "master/queries/shops.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_guild.pb.h"

namespace economy {

GuildBuff::GuildBuff(const ShopItem& item) {
  const auto levels = item.SpecialItemConfigList();
  levelCount = static_cast<uint32_t>(levels.size());
  // Without a record the level stays at 1. The rows are then matched by seq_id: at level 2, row 2
  // becomes `current` and row 3 `next`, which stays null when there is no higher row.
  if (const auto* record = item.UserData()->FindGuildShopItem(item.Id())) level = record->purchase_count();
  for (const auto* row : levels) {
    maxLevel = std::max(maxLevel, row->seq_id());
    if (row->seq_id() == level) current = row;
    if (row->seq_id() == level + 1) next = row;
  }
  const auto market = guild::FacilityLevel(proto::GuildFacilityType::Market);
  // A missing market level counts as 0, so Lock then reports a maximum and never offers a raise.
  currentMaxLevel = std::min(maxLevel, market.value_or(0));
}

// The price stands in the row of the level being left, not of the one being reached.
uint32_t GuildBuff::LevelUpPrice() const { return current ? current->price() : 0; }

// The order matters: at level 5 of 5 both limits may hold, and the final one has to be reported.
// If 5 levels exist and the market allows 3, level 3 gives MaxLevelCurrently however many stars
// are held.
GuildBuff::LockStatus GuildBuff::Lock(uint64_t heldStars) const {
  if (level >= maxLevel) return LockStatus::MaxLevel;
  if (level >= currentMaxLevel) return LockStatus::MaxLevelCurrently;
  return heldStars >= LevelUpPrice() ? LockStatus::None : LockStatus::NotEnoughtStar;
}

std::string NameWithLevel(const ShopItem& buff) {
  return engine::Format("{0} Lv {1}", buff.Name(), GuildBuff(buff).level);
}

std::string EffectOf(const pmaster::SpecialItemConfig* level) {
  const auto skill = level ? master::Find<pmaster::PassiveSkill>(level->param1()) : nullptr;
  return skill ? character::PassiveSkillDescription::CreateOrEmpty(*skill).effect : "-";
}

engine::TimeSpan RemainingBuffTime(const ShopItem& item) {
  const auto bought = item.Bought();
  const auto end = bought ? app::AppDateTime::TryParseDateTime(bought->expired_at()) : std::nullopt;
  // An ended purchase gives zero instead of a negative time, the same as no purchase or an end
  // that can't be parsed, so IdleBuffs treats them alike.
  return end ? std::max(*end - app::AppDateTime::Now(), engine::TimeSpan()) : engine::TimeSpan();
}

std::vector<ShopItemPtr> IdleBuffs(const ShopItem& allBuffs) {
  std::vector<ShopItemPtr> buffs;
  for (const auto* row : master::ShopItemMaster::FindAllInPeriodByShopId(allBuffs.Master().shop_id())) {
    if (row->type() != proto::ShopItemType::SpecialGuildBuff) continue;
    auto buff = TryMakeShopItem(*row, allBuffs.UserData(), allBuffs.SubCategory());
    if (buff && buff->IsUnlocked() && RemainingBuffTime(*buff) <= engine::TimeSpan()) buffs.push_back(std::move(buff));
  }
  return buffs;
}

uint32_t IdleBuffsPrice(const ShopItem& allBuffs) {
  uint32_t price = 0;
  // Sums the buffs that are idle at this moment, so two calls can differ when a buff starts or
  // runs out in between.
  for (const auto& buff : IdleBuffs(allBuffs)) price += buff->Payment().ViewPrice();
  return price;
}

}  // namespace economy
