#include "ui/confirmations/shortage.h"

#include <map>

#include "engine/errors.h"
#include "engine/text/names.h"
#include "proto/enum_reward.pb.h"

namespace ui {

using app::Currency;
using app::Term;

std::shared_ptr<scene::ShopSceneParameter> Shortage::SceneArg() const {
  if (shelf == 0) return nullptr;
  const auto place = std::make_shared<scene::ShopSceneParameter>();
  place->viewSubCategory = shelf;
  return place;
}

Shortage FindShortage(Currency currency, bool isInShop) {
  using Shelf = proto::ShopSubCategory;
  static const std::map<Currency, Shortage> inShop = {
      {Currency::RedOrb, {Term("Shop/PurchaseUnavailableErrorOrb"), Term("OK"), "shop", Shelf::Orb}},
      {Currency::BlueOrb, {Term("Shop/PurchaseUnavailableErrorOrb"), Term("OK"), "shop", Shelf::Orb}},
      {Currency::GuildCoin, {Term("Shop/PurchaseUnavailableErrorGuildCoin")}},
      {Currency::GuildSandStar, {Term("Shop/PurchaseUnavailableErrorSandOfStar")}},
  };
  static const std::map<Currency, Shortage> ways = {
      {Currency::RedOrb, {{}, Term("Dialog/ToShop"), "shop"}},
      {Currency::BlueOrb, {{}, Term("Dialog/ToShop"), "shop"}},
      {Currency::Topaz, {{}, Term("Dialog/ToShop"), "shop", Shelf::Orb}},
      {Currency::Mileage, {{}, Term("Dialog/ToShop"), "shop", Shelf::Gacha}},
      {Currency::YellPoint, {{}, Term("Dialog/ToFriend"), "friend"}},
  };
  if (const auto own = inShop.find(currency); isInShop && own != inShop.end()) return own->second;
  const auto* const row = app::FindCurrency(currency);
  if (!row) throw engine::ArgumentError("Nobody has too little of " + engine::EnumName(currency) + '.', "currency");
  const auto way = ways.find(currency);
  Shortage shortage = way == ways.end() ? Shortage() : way->second;
  shortage.body = row->shortage;
  return shortage;
}

}  // namespace ui
