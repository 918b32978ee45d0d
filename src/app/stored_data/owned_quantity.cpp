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

std::optional<uint64_t> GetQuantity(const StoredContext& stored, PaymentType::Enum currency) {
  const auto orbs = stored.Get<proto::Currency>();
  const auto player = stored.Get<puser::Player>();
  switch (currency) {
    case PaymentType::RedOrb:
      return orbs->total_orb();
    case PaymentType::BlueOrb:
      return uint64_t(orbs->free_blue_orb()) + orbs->paid_blue_orb();
    case PaymentType::Dodo:
      return player->dodo();
    case PaymentType::YellPoint:
      return player->yell();
    case PaymentType::Topaz:
      return player->topaz();
    case PaymentType::Mileage:
      return player->mileage();
    case PaymentType::GuildCoin:
      return player->guild_coin();
    case PaymentType::RorizCoin:
      return player->roriz_coin();
    case PaymentType::InteriorCoin:
      return player->interior_coin();
    default:
      engine::LogError("Unexpected currency: " + engine::EnumName(currency));
      return std::nullopt;
  }
}

uint64_t HeldQuantity(const StoredContext& stored, Currency currency, uint32_t itemId, const pmisc::Guild* guild) {
  switch (currency) {
    case Currency::GuildDodo:
      return guild ? guild->dodo() : 0;
    case Currency::GuildSandStar:
      return guild ? guild->star() : 0;
    case Currency::GuildSandMoon:
      return guild ? guild->moon() : 0;
    case Currency::Item:
      return GetItemQuantity(stored, RewardItemCategory::Item, itemId);
    default:
      return GetQuantity(stored, static_cast<PaymentType::Enum>(currency)).value_or(0);
  }
}

uint64_t GetItemQuantity(const StoredContext& stored, RewardItemCategory::Enum kind, uint32_t id) {
  const auto currency = [&](PaymentType::Enum type) { return *GetQuantity(stored, type); };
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
    case RewardItemCategory::RedOrb:
      return currency(PaymentType::RedOrb);
    case RewardItemCategory::FreeBlueOrb:
      return currency(PaymentType::BlueOrb);
    case RewardItemCategory::Dodo:
      return currency(PaymentType::Dodo);
    case RewardItemCategory::Topaz:
      return currency(PaymentType::Topaz);
    case RewardItemCategory::Mileage:
      return currency(PaymentType::Mileage);
    case RewardItemCategory::Yell:
      return currency(PaymentType::YellPoint);
    case RewardItemCategory::GuildCoin:
      return currency(PaymentType::GuildCoin);
    case RewardItemCategory::RorizCoin:
      return currency(PaymentType::RorizCoin);
    case RewardItemCategory::InteriorCoin:
      return currency(PaymentType::InteriorCoin);
    default:
      return 0;
  }
}

}  // namespace app
