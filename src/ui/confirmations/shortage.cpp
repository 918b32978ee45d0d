#include "ui/confirmations/shortage.h"

#include <algorithm>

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

const Shortage& FindShortage(Currency currency, bool isInShop) {
  using Shelf = proto::ShopSubCategory;
  static const struct {
    Currency currency;
    Shortage shortage;
    bool isOnlyInShop = false;
  } all[] = {
      {Currency::RedOrb, {Term("Shop/PurchaseUnavailableErrorOrb"), Term("OK"), "shop", Shelf::Orb}, true},
      {Currency::BlueOrb, {Term("Shop/PurchaseUnavailableErrorOrb"), Term("OK"), "shop", Shelf::Orb}, true},
      {Currency::GuildCoin, {Term("Shop/PurchaseUnavailableErrorGuildCoin")}, true},
      {Currency::GuildSandStar, {Term("Shop/PurchaseUnavailableErrorSandOfStar")}, true},
      {Currency::RedOrb, {Term("Dialog/NotEnoughOrb"), Term("Dialog/ToShop"), "shop"}},
      {Currency::BlueOrb, {Term("Dialog/NotEnoughOrb"), Term("Dialog/ToShop"), "shop"}},
      {Currency::Dodo, {Term("Dialog/NotEnoughDodo")}},
      {Currency::GuildDodo, {Term("Dialog/NotEnoughDodo")}},
      {Currency::YellPoint, {Term("Dialog/NotEnoughYell"), Term("Dialog/ToFriend"), "friend"}},
      {Currency::Topaz, {Term("Dialog/NotEnoughTopaz"), Term("Dialog/ToShop"), "shop", Shelf::Orb}},
      {Currency::Mileage, {Term("Dialog/NotEnoughMileage"), Term("Dialog/ToShop"), "shop", Shelf::Gacha}},
      {Currency::GuildCoin, {Term("Dialog/NotEnoughGuildCoin")}},
      {Currency::GuildSandStar, {Term("Dialog/NotEnoughGuildSandStar")}},
      {Currency::GuildSandMoon, {Term("Dialog/NotEnoughGuildSandMoon")}},
      {Currency::Item, {Term("Dialog/NotEnoughItem")}},
      {Currency::RorizCoin, {Term("Dialog/NotEnoughRorizCoin")}},
      {Currency::InteriorCoin, {Term("Dialog/NotEnoughInteriorCoin")}},
  };
  const auto* const found = std::ranges::find_if(
      all, [&](const auto& row) { return row.currency == currency && (isInShop || !row.isOnlyInShop); });
  if (found == std::end(all))
    throw engine::ArgumentError("Nobody has too little of " + engine::EnumName(currency) + '.', "currency");
  return found->shortage;
}

}  // namespace ui
