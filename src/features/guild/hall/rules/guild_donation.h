// Daily donations of members to their guild, and their rewards.

#pragma once

#include <array>

#include "app/currency.h"
#include "app/stored_data/stored_context.h"
#include "net/api/enumerations.h"

namespace pmisc {
class GuildDonation;
}
namespace proto {
class GuildDetail;
}

namespace guild {

// In the order of the dialog's tabs.
inline constexpr std::array kDonateTypes = {net::GuildDonateType::Dodo, net::GuildDonateType::StartSand,
                                            net::GuildDonateType::MoonSand};
app::Currency CurrencyOf(net::GuildDonateType type);
uint32_t DonatedToday(const pmisc::GuildDonation& donation, net::GuildDonateType type);

// The sub-category of a sand's item, whose type is proto::ItemCategory::GuildCoin.
uint32_t SandCategoryOf(net::GuildDonateType type);
uint64_t OwnedQuantity(const app::StoredContext& stored, net::GuildDonateType type);

struct DonationRates {
  static DonationRates Of(net::GuildDonateType type);  // without boosts
  // Applies the player's boosts to the cost, the guild coins and the experience.
  DonationRates With(const app::StoredContext& boosts) const;

  // Returns how often the player can still donate today with `owned` of the currency.
  uint32_t RemainingCount(uint64_t owned, uint32_t donatedToday) const;
  bool CanReset(uint32_t donatedToday) const { return donatedToday >= dailyLimit; }

  uint32_t dailyLimit = 0, cost = 0;                         // of one donation
  uint32_t guildCoin = 0, contribution = 0, experience = 0;  // rewards for one donation
  uint32_t resetOrb = 0;                                     // price of a reset of the daily limit
};

// The number of members who can donate on one day is limited by the guild's size.
bool AcceptsDonationOf(uint64_t playerId, const proto::GuildDetail& detail);

}  // namespace guild
