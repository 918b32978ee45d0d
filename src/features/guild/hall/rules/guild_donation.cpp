/*
 * Works out what a donation of each currency costs and earns, and how many more are possible.
 * DonationRates::Of reads the plain rates from the master constants, and With returns a boosted
 * copy. RemainingCount then combines those rates with the results of OwnedQuantity and
 * DonatedToday. Dodo is the fallback in the currency lookups: a type that is neither of the two
 * sands is treated as Dodo.
 */
#include "features/guild/hall/rules/guild_donation.h"

#include <algorithm>

#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/boosts.h"
#include "pmaster/item.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_item.pb.h"
#include "proto/guild.pb.h"

namespace guild {

using net::GuildDonateType;

app::Currency CurrencyOf(GuildDonateType type) {
  if (type == GuildDonateType::StartSand) return app::Currency::GuildSandStar;
  return type == GuildDonateType::MoonSand ? app::Currency::GuildSandMoon : app::Currency::Dodo;
}

uint32_t DonatedToday(const pmisc::GuildDonation& donation, GuildDonateType type) {
  if (type == GuildDonateType::StartSand) return donation.star();
  return type == GuildDonateType::MoonSand ? donation.moon() : donation.dodo();
}

// Only meaningful for the sands: Dodo would give 2 as well, so OwnedQuantity deals with Dodo
// before it gets here.
uint32_t SandCategoryOf(GuildDonateType type) { return type == GuildDonateType::StartSand ? 1 : 2; }

uint64_t OwnedQuantity(const app::StoredContext& stored, GuildDonateType type) {
  if (type == GuildDonateType::Dodo) return stored.Get<puser::Player>()->dodo();
  uint64_t quantity = 0;
  // Sums over all matching stored items, since several of them can belong to the same sand
  // category. Items without a master row are skipped.
  for (const auto& [id, item] : stored.Get<proto::StoredItem>()) {
    const auto row = master::Find<pmaster::Item>(item->item_id());
    if (row && row->type() == proto::ItemCategory::GuildCoin && row->sub_category() == SandCategoryOf(type))
      quantity += item->quantity();
  }
  return quantity;
}

DonationRates DonationRates::Of(GuildDonateType type) {
  const std::string kind = type == GuildDonateType::Dodo        ? "dodo"
                           : type == GuildDonateType::StartSand ? "star"
                                                                : "moon";
  // The key is put together from the rate and the kind: the cost for StartSand is read from
  // "guild_donation_required_star".
  const auto constant = [&](const char* name) {
    return master::MasterUtil::GetConstantValue<uint32_t>("guild_donation_" + std::string(name) + "_" + kind);
  };
  return {.dailyLimit = constant("daily_limit"),
          .cost = constant("required"),
          .guildCoin = constant("reward_coin"),
          .contribution = constant("reward_point"),
          .experience = constant("add_xp"),
          .resetOrb = constant("reset_orb")};
}

DonationRates DonationRates::With(const app::StoredContext& boosts) const {
  using Source = proto::BoostSourceMain;
  // The daily limit, the contribution and the reset price keep their plain values. Guild coins and
  // experience share one boost source.
  DonationRates boosted = *this;
  boosted.cost = master::BoostMaster::GetBoostValue(boosts, Source::GuildGiveCost, cost);
  boosted.guildCoin = master::BoostMaster::GetBoostValue(boosts, Source::GuildGiveReward, guildCoin);
  boosted.experience = master::BoostMaster::GetBoostValue(boosts, Source::GuildGiveReward, experience);
  return boosted;
}

uint32_t DonationRates::RemainingCount(uint64_t owned, uint32_t donatedToday) const {
  // Uses this object's own cost, so call it on the result of With to count boosted prices. With
  // 950 owned, a cost of 100, a limit of 5 and 3 donated, 9 are affordable but 2 are left today,
  // so the result is 2. A cost of 0 gives 0 instead of dividing by zero. The inner min keeps the
  // unsigned subtraction from wrapping when more was donated than the limit allows.
  const uint64_t affordable = cost == 0 ? 0 : owned / cost;
  return static_cast<uint32_t>(std::min<uint64_t>(affordable, dailyLimit - std::min(donatedToday, dailyLimit)));
}

bool AcceptsDonationOf(uint64_t playerId, const proto::GuildDetail& detail) {
  // Members already on the list may go on donating when it is full. With a maximum of 30 and 30
  // entries, a listed player passes and a new one is refused.
  return std::ranges::count(detail.donation_members(), playerId, &pmisc::GuildDonation::player_id) > 0 ||
         static_cast<uint32_t>(detail.donation_members_size()) < detail.max_member_count();
}

}  // namespace guild
