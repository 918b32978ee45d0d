#include "features/economy/shop/detail/shop_detail.h"

#include "engine/scene/build.h"
#include "features/economy/shop/detail/shop_detail_boost_pack_view.h"
#include "features/economy/shop/detail/shop_detail_daily_pack_view.h"
#include "features/economy/shop/detail/shop_detail_gacha_view.h"
#include "features/economy/shop/detail/shop_detail_guild_buff_view.h"
#include "features/economy/shop/detail/shop_detail_guild_gift_view.h"
#include "features/economy/shop/detail/shop_detail_gve_boost_view.h"
#include "features/economy/shop/detail/shop_detail_limited_pack_view.h"
#include "features/economy/shop/detail/shop_detail_normal_view.h"
#include "ui/dialogs/open_closable.h"

namespace economy {
namespace {

using ShownDetail = std::function<void(ShopDetailBaseView&)>;

template <class TView>
rx::Disposable OpenDetailView(ShopItemPtr item, ShownDetail shown) {
  return ui::OpenClosable<TView>([item = std::move(item), shown = std::move(shown)](TView& view) {
    view.SetShopItem(item);
    shown(view);
  });
}

struct Detail {
  ShopItem::Type type;
  rx::Disposable (*open)(ShopItemPtr, ShownDetail);
  engine::Kind& kind;
};
template <class TView>
constexpr Detail DetailOf(ShopItem::Type type) {
  return {type, OpenDetailView<TView>, engine::kKind<TView>};
}

using Type = proto::ShopItemType;
constexpr Detail kDetails[] = {
    DetailOf<ShopDetailNormalView>(Type::Normal),
    DetailOf<ShopDetailNormalView>(Type::Guild),
    DetailOf<ShopDetailNormalView>(Type::GuildFacilityShortenItem),
    DetailOf<ShopDetailNormalView>(Type::GuildMasterShop),
    DetailOf<ShopDetailGachaView>(Type::GachaSingle),
    DetailOf<ShopDetailGachaView>(Type::GachaLump),
    DetailOf<ShopDetailGachaView>(Type::SpecialStepGacha),
    DetailOf<ShopDetailGachaView>(Type::TutorialGachaSingle),
    DetailOf<ShopDetailGuildGiftView>(Type::GuildGift),
    DetailOf<ShopDetailGuildBuffView>(Type::SpecialGuildBuff),
    DetailOf<ShopDetailGuildAllBuffView>(Type::GuildBuffAll),
    DetailOf<ShopDetailGvEBoostView>(Type::Boost),
    DetailOf<ShopDetailDailyPackView>(Type::SpecialDailyPack),
    DetailOf<ShopDetailBoostPackView>(Type::MonthlyBoostPack),
    DetailOf<ShopDetailLimitedPackView>(Type::SpecialLoginDays),
    DetailOf<ShopDetailLimitedPackView>(Type::SpecialStory),
    DetailOf<ShopDetailLimitedPackView>(Type::SpecialMaxJobLv),
    DetailOf<ShopDetailLimitedPackView>(Type::SpecialUrCollection),
};

const Detail& FindDetail(const ShopItem& item) {
  const auto* const found = std::ranges::find(kDetails, item.ItemType(), &Detail::type);
  if (found != std::end(kDetails)) return *found;
  throw engine::ArgumentError(
      engine::Format("Unexpected type: {0} (shop-item-id: {1})", engine::EnumName(item.ItemType()), item.Id()), "item");
}

}  // namespace

rx::Disposable OpenShopDetail(ShopItemPtr item, ShownDetail shown) {
  return FindDetail(*item).open(std::move(item), std::move(shown));
}

rx::Disposable PlaceShopDetail(ShopItemPtr item, engine::SceneObject& place, const ShownDetail& shown) {
  static const auto layout = engine::Layout::Parse(R"({ "@style": "shopDetailBeside" })");
  auto& view =
      static_cast<ShopDetailBaseView&>(engine::Build(FindDetail(*item).kind, {.parent = &place, .layout = layout}));
  view.SetShopItem(std::move(item));
  shown(view);
  return rx::Disposable([view = engine::Weak(view)] {
    if (view) view->Object().Destroy();
  });
}

}  // namespace economy
