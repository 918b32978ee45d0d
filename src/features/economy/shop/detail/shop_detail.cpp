#include "features/economy/shop/detail/shop_detail.h"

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

using Type = proto::ShopItemType;
constexpr struct {
  ShopItem::Type type;
  rx::Disposable (*open)(ShopItemPtr, ShownDetail);
} kDetails[] = {
    {Type::Normal, OpenDetailView<ShopDetailNormalView>},
    {Type::Guild, OpenDetailView<ShopDetailNormalView>},
    {Type::GuildFacilityShortenItem, OpenDetailView<ShopDetailNormalView>},
    {Type::GuildMasterShop, OpenDetailView<ShopDetailNormalView>},
    {Type::GachaSingle, OpenDetailView<ShopDetailGachaView>},
    {Type::GachaLump, OpenDetailView<ShopDetailGachaView>},
    {Type::SpecialStepGacha, OpenDetailView<ShopDetailGachaView>},
    {Type::TutorialGachaSingle, OpenDetailView<ShopDetailGachaView>},
    {Type::GuildGift, OpenDetailView<ShopDetailGuildGiftView>},
    {Type::SpecialGuildBuff, OpenDetailView<ShopDetailGuildBuffView>},
    {Type::GuildBuffAll, OpenDetailView<ShopDetailGuildAllBuffView>},
    {Type::Boost, OpenDetailView<ShopDetailGvEBoostView>},
    {Type::SpecialDailyPack, OpenDetailView<ShopDetailDailyPackView>},
    {Type::MonthlyBoostPack, OpenDetailView<ShopDetailBoostPackView>},
    {Type::SpecialLoginDays, OpenDetailView<ShopDetailLimitedPackView>},
    {Type::SpecialStory, OpenDetailView<ShopDetailLimitedPackView>},
    {Type::SpecialMaxJobLv, OpenDetailView<ShopDetailLimitedPackView>},
    {Type::SpecialUrCollection, OpenDetailView<ShopDetailLimitedPackView>},
};

}  // namespace

rx::Disposable OpenShopDetail(ShopItemPtr item, ShownDetail shown) {
  const auto* const found =
      std::ranges::find_if(kDetails, [&item](const auto& detail) { return detail.type == item->ItemType(); });
  if (found != std::end(kDetails)) return found->open(std::move(item), std::move(shown));
  throw engine::ArgumentError(
      engine::Format("Unexpected type: {0} (shop-item-id: {1})", engine::EnumName(item->ItemType()), item->Id()),
      "item");
}

}  // namespace economy
