#include "app/stored_data/owned_quantity.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "engine/text/names.h"
#include "pmisc/guild.pb.h"
#include "proto/stored_data.pb.h"

namespace app {

using proto::PaymentType;
using proto::RewardItemCategory;

uint64_t BlueOrbsOf(const proto::Currency& orbs) { return uint64_t{orbs.free_blue_orb()} + orbs.paid_blue_orb(); }

std::optional<uint64_t> GetQuantity(const StoredContext& stored, PaymentType::Enum currency) {
  const auto orbs = stored.Get<proto::Currency>();
  if (currency == PaymentType::RedOrb) return orbs->total_orb();
  if (currency == PaymentType::BlueOrb) return BlueOrbsOf(*orbs);
  const auto* const row = FindCurrency(static_cast<Currency>(currency));
  if (row && row->held) return std::invoke(row->held, *stored.Get<puser::Player>());
  engine::LogError("Unexpected currency: " + engine::EnumName(currency));
  return std::nullopt;
}

uint64_t HeldQuantity(const StoredContext& stored, Currency currency, uint32_t itemId, const pmisc::Guild* guild) {
  if (currency == Currency::Item) return GetItemQuantity(stored, RewardItemCategory::Item, itemId);
  const auto* const row = FindCurrency(currency);
  if (row && row->heldByGuild) return guild ? std::invoke(row->heldByGuild, *guild) : 0;
  return GetQuantity(stored, static_cast<PaymentType::Enum>(currency)).value_or(0);
}

uint64_t GetItemQuantity(const StoredContext& stored, RewardItemCategory::Enum kind, uint32_t id) {
  const auto count = [](const auto& table, const auto& isIt) {
    return static_cast<uint64_t>(std::ranges::count_if(table, [&](const auto& entry) { return isIt(*entry.second); }));
  };
  switch (kind) {
    case RewardItemCategory::Item: {
      const auto item = FindRecord(stored.Get<proto::StoredItem>(), id);
      return item ? item->quantity() : 0;
    }
    case RewardItemCategory::Equipment:
      return count(stored.Get<proto::StoredEquipment>(), [id](const auto& one) { return one.equipment_id() == id; });
    case RewardItemCategory::Rune:
      return count(stored.Get<proto::StoredRune>(), [id](const auto& one) { return one.rune_id() == id; });
    case RewardItemCategory::BlueSkillPoint:
      return stored.Get<puser::Player>()->blue_skill_point();
    case RewardItemCategory::RedSkillPoint:
      return stored.Get<puser::Player>()->red_skill_point();
    default: {
      const auto* const row = FindCurrency(kind);
      return row ? GetQuantity(stored, static_cast<PaymentType::Enum>(row->currency)).value_or(0) : 0;
    }
  }
}

}  // namespace app
