#include "app/currency.h"

#include <algorithm>

#include "engine/text/names.h"
#include "pmisc/guild.pb.h"
#include "proto/enum_reward.pb.h"
#include "puser/player.pb.h"

namespace app {

std::string CurrencyName(Currency currency) { return Term(engine::EnumName(currency)); }

std::span<const CurrencyRow> Currencies() {
  using enum Currency;
  using Reward = proto::RewardItemCategory;
  using puser::Player;
  static const CurrencyRow rows[] = {
      {.currency = Cash, .hasPaySound = true},
      {.currency = RedOrb,
       .hasPaySound = true,
       .shortage = Term("Dialog/NotEnoughOrb"),
       .reward = {Reward::RedOrb, 712000001, Term("ItemNameRedOrb"), Term("ItemDescRedOrb"), "currency_bg_collar_orb"}},
      {.currency = BlueOrb,
       .hasPaySound = true,
       .shortage = Term("Dialog/NotEnoughOrb"),
       .reward = {Reward::FreeBlueOrb, 712000002, Term("ItemNameBlueOrb"), Term("ItemDescBlueOrb"),
                  "currency_bg_collar_orb"}},
      {.currency = Dodo,
       .hasPaySound = true,
       .shortage = Term("Dialog/NotEnoughDodo"),
       .reward = {Reward::Dodo, 712000003, Term("ItemNameDodo"), Term("ItemDescDodo")},
       .held = &Player::dodo,
       .setHeld = &Player::set_dodo},
      {.currency = YellPoint,
       .hasPaySound = true,
       .shortage = Term("Dialog/NotEnoughYell"),
       .reward = {Reward::Yell, 712000009, Term("Yell")},
       .held = &Player::yell,
       .setHeld = &Player::set_yell},
      {.currency = Topaz,
       .hasPaySound = true,
       .shortage = Term("Dialog/NotEnoughTopaz"),
       .reward = {Reward::Topaz, 712000007, Term("ItemNameJewel"), Term("ItemDescJewel")},
       .held = &Player::topaz,
       .setHeld = &Player::set_topaz},
      {.currency = Mileage,
       .hasPaySound = true,
       .shortage = Term("Dialog/NotEnoughMileage"),
       .reward = {Reward::Mileage, 712000008, Term("ItemNameMileage"), Term("ItemDescMileage")},
       .held = &Player::mileage,
       .setHeld = &Player::set_mileage},
      {.currency = GuildCoin,
       .hasPaySound = true,
       .shortage = Term("Dialog/NotEnoughGuildCoin"),
       .reward = {Reward::GuildCoin, 712000010, Term("Guild/GuildCoin"), Term("Guild/GuildCoinDescription")},
       .held = &Player::guild_coin,
       .setHeld = &Player::set_guild_coin},
      {.currency = GuildDodo,
       .hasPaySound = true,
       .shortage = Term("Dialog/NotEnoughDodo"),
       .heldByGuild = &pmisc::Guild::dodo},
      {.currency = GuildSandStar,
       .hasPaySound = true,
       .shortage = Term("Dialog/NotEnoughGuildSandStar"),
       .heldByGuild = &pmisc::Guild::star},
      {.currency = GuildSandMoon,
       .hasPaySound = true,
       .shortage = Term("Dialog/NotEnoughGuildSandMoon"),
       .heldByGuild = &pmisc::Guild::moon},
      {.currency = Item, .shortage = Term("Dialog/NotEnoughItem")},
      {.currency = Subscription},
      {.currency = RorizCoin,
       .shortage = Term("Dialog/NotEnoughRorizCoin"),
       .reward = {Reward::RorizCoin, 712000033, Term("ItemNameRorizCoin"), Term("ItemDescRorizCoin")},
       .held = &Player::roriz_coin,
       .setHeld = &Player::set_roriz_coin},
      {.currency = InteriorCoin,
       .shortage = Term("Dialog/NotEnoughInteriorCoin"),
       .reward = {Reward::InteriorCoin, 712000039, Term("ItemNameInteriorCoin"), Term("ItemDescInteriorCoin")},
       .held = &Player::interior_coin,
       .setHeld = &Player::set_interior_coin},
      {.currency = GuildContributionPoint},
      {.currency = GuildCastleBox},
      {.currency = WatchAds},
  };
  return rows;
}

const CurrencyRow* FindCurrency(Currency currency) {
  const auto rows = Currencies();
  const auto found = std::ranges::find(rows, currency, &CurrencyRow::currency);
  return found == rows.end() ? nullptr : &*found;
}

const CurrencyRow* FindCurrency(proto::RewardItemCategory_Enum reward) {
  if (reward == proto::RewardItemCategory::None) return nullptr;
  const auto rows = Currencies();
  const auto found = std::ranges::find(rows, reward, [](const CurrencyRow& row) { return row.reward.category; });
  return found == rows.end() ? nullptr : &*found;
}

}  // namespace app
