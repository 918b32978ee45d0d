// What can be paid with or received. The first ones are those of the message records (proto::PaymentType).

#pragma once

#include <cstdint>
#include <string>

namespace app {

enum class Currency : uint32_t {
  None = 0,
  Cash,
  RedOrb,
  BlueOrb,
  Dodo,
  YellPoint,
  Topaz,
  Mileage,
  GuildCoin,
  GuildDodo,
  GuildSandStar,
  GuildSandMoon,
  Item,
  Subscription,
  RorizCoin,
  InteriorCoin,
  GuildContributionPoint = 100,
  GuildCastleBox,
  WatchAds,  // a video instead of a price
};

constexpr bool IsCash(Currency currency) { return currency == Currency::Cash || currency == Currency::Subscription; }
// As players read it.
std::string CurrencyName(Currency currency);

}  // namespace app
