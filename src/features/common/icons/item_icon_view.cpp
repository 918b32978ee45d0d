#include "features/common/icons/item_icon_view.h"

#include "assets/downloads/storage.h"
#include "engine/text/format.h"
#include "engine/text/parse_number.h"
#include "engine/ui/text.h"
#include "features/common/icons/icon_picture.h"
#include "master/background_color.h"
#include "master/master_util.h"
#include "pmaster/item.pb.h"
#include "schema/enumeration.h"
#include "ui/buttons/badge_view.h"

namespace common {
namespace {

bool IsListedResource(const assets::AssetPath& path) {
  const auto id = engine::ParseNumber<uint32_t>(path.bundlePath.value_or(""));
  return id && assets::Storage::Instance().IsExistResourceList(*id);
}

}  // namespace

ItemIconData ItemIconData::From(const pmaster::Item& item, uint32_t quantity, bool isUseInfinite) {
  return {.iconAssetPath = std::to_string(item.resource_id()),
          .rarityType = schema::Known<proto::Rarity::Enum>(item.rarity()),
          .quantity = quantity,
          .backgroundColor = master::BackgroundColor(item.bg_rgb(), engine::Format("item master id={0}", item.id())),
          .labelText = item.text_label() != 0 ? master::MasterUtil::GetText(item.text_label()) : "",
          .isUseInfinite = isUseInfinite,
          .id = item.id()};
}

ItemIconView::ItemIconView() = default;

void ItemIconView::SetItemIconData(const ItemIconData& data) {
  ShowPicture(IsListedResource(data.iconAssetPath) ? data.iconAssetPath : assets::AssetPath(), data.rarityType,
              data.backgroundColor);
  quantityText->Object().SetActive(!data.isUseInfinite);
  quantityText->SetText(engine::Format("{0:#,#}", data.quantity));
  labelObject->SetActive(!data.labelText.empty());
  labelText->SetText(data.labelText);
}

void ItemIconView::SetShowBadge(bool isShown) {
  if (isShown)
    badge->Show(0);
  else
    badge->Hide();
}

void ItemIconView::ShowExchangeIcon(bool isShown) { exchangeIconObj->SetActive(isShown); }
void ItemIconView::SetShowIconBg(bool isShown) { picture->SetShowBackground(isShown); }

}  // namespace common
