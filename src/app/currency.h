// Everything that players pay with or receive, with its name, icon and balance.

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

// Enumerators that proto::PaymentType has too keep its numbers.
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
  WatchAds,  // the player watches a video instead of paying
};

constexpr bool IsCash(Currency currency) { return currency == Currency::Cash || currency == Currency::Subscription; }
// The currency's name for players. Its enumerator is the text's term, and with "Icon" appended the icon's sprite.
std::string CurrencyName(Currency currency);

// How a currency is shown among rewards.
struct CurrencyReward {
  proto::RewardItemCategory_Enum category = {};
  uint32_t picture = 0;  // resource id
  LocalizedFormatString name = {}, description = {};
  const char* colorConstant = nullptr;  // key of the background colour
};

struct CurrencyRow {
  Currency currency;
  bool hasPaySound = false;
  LocalizedFormatString shortage = {};  // the message if the player has too little
  CurrencyReward reward = {};           // empty if the currency is never a reward
  // The player's field that holds the balance, if there is one.
  uint64_t (puser::Player::*held)() const = nullptr;
  void (puser::Player::*setHeld)(uint64_t) = nullptr;
  uint64_t (pmisc::Guild::*heldByGuild)() const = nullptr;
};

// The table of all currencies.
std::span<const CurrencyRow> Currencies();
// Null for Currency::None and for currencies that this client doesn't know.
const CurrencyRow* FindCurrency(Currency currency);
// Null for rewards that aren't currencies.
const CurrencyRow* FindCurrency(proto::RewardItemCategory_Enum reward);

}  // namespace app
