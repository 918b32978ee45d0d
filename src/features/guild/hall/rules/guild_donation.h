// What members can give their guild every day, and what they get for it.

#pragma once

#include <array>

#include "app/currency/currency.h"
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

// The kind of the items that sand is: proto::ItemCategory::GuildCoin with this sub-category.
uint32_t SandCategoryOf(net::GuildDonateType type);
uint64_t OwnedQuantity(const app::StoredContext& stored, net::GuildDonateType type);

struct DonationRates {
  static DonationRates Of(net::GuildDonateType type);  // without boosts
  // The player's boosts change what it costs and what it brings, but not the points.
  DonationRates With(const app::StoredContext& boosts) const;

  // How often the player can give today, with so much left.
  uint32_t RemainingCount(uint64_t owned, uint32_t donatedToday) const;
  bool CanReset(uint32_t donatedToday) const { return donatedToday >= dailyLimit; }

  uint32_t dailyLimit = 0, cost = 0;                         // of one donation
  uint32_t guildCoin = 0, contribution = 0, experience = 0;  // for it
  uint32_t resetOrb = 0;                                     // to begin the day anew
};

// A guild takes gifts from as many members a day as it has places.
bool AcceptsDonationOf(uint64_t playerId, const proto::GuildDetail& detail);

}  // namespace guild
