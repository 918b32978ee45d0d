// What can be paid with or received, and what the client knows of it.

#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "app/text/localized_format_string.h"

namespace pmisc {
class Guild;
}
namespace proto {
enum RewardItemCategory_Enum : int;
}
namespace puser {
class Player;
}

namespace app {

// The first ones have the numbers of proto::PaymentType.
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
// As players read it. The member's name is its term, and with "Icon" behind it the name of its sprite.
std::string CurrencyName(Currency currency);

// How a currency looks as a reward.
struct CurrencyReward {
  proto::RewardItemCategory_Enum category = {};
  uint32_t picture = 0;  // a resource id
  LocalizedFormatString name = {}, description = {};
  const char* colorConstant = nullptr;  // the key of its background colour
};

struct CurrencyRow {
  Currency currency;
  bool hasPaySound = false;
  LocalizedFormatString shortage = {};  // for who has too little
  CurrencyReward reward = {};           // empty for what isn't received
  // The field that counts it, if it is one.
  uint64_t (puser::Player::*held)() const = nullptr;
  void (puser::Player::*setHeld)(uint64_t) = nullptr;
  uint64_t (pmisc::Guild::*heldByGuild)() const = nullptr;
};

// One row for each.
std::span<const CurrencyRow> Currencies();
// Null for None and for what this client doesn't know.
const CurrencyRow* FindCurrency(Currency currency);
// Null for rewards that aren't currencies.
const CurrencyRow* FindCurrency(proto::RewardItemCategory_Enum reward);

}  // namespace app
