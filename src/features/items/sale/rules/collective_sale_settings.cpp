#include "features/items/sale/rules/collective_sale_settings.h"

#include <nlohmann/json.hpp>

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "engine/text/base64.h"
#include "features/items/inventory/rules/master_item.h"
#include "master/look_up.h"
#include "pmaster/event.pb.h"
#include "pmaster/item.pb.h"

namespace items {

namespace {

constexpr auto kSettingsKey = app::SaveDataKey::CollectiveSaleSetting;
constexpr proto::Rarity::Enum kSettingRarities[] = {proto::Rarity::N,  proto::Rarity::Hn, proto::Rarity::R,
                                                    proto::Rarity::Hr, proto::Rarity::Sr, proto::Rarity::Ur};

std::string RarityKey(proto::Rarity::Enum rarity) { return "Rarity" + proto::Rarity::Enum_Name(rarity); }

bool HasCategorySetting(proto::ItemCategory::Enum category) {
  using Category = proto::ItemCategory;
  return category <= Category::EquipmentVariationColorItem || category == Category::EquipmentLimitBreakMaterialEvent ||
         category == Category::EquipmentEnhancementInheritMaterial || category == Category::DecreaseRiskValue ||
         category == Category::EquipmentAwakeningMaterial;
}

bool IsExpiredEventItem(const pmaster::Item& item) {
  if (item.event_id() == 0 || item.sell_price() == 0) return false;
  const auto event = master::Find<pmaster::Event>(item.event_id());
  return event && app::AppDateTime::IsAfter(app::AppDateTime::Now(), event->close_date());
}

}  // namespace

CollectiveSaleSettingRepository CollectiveSaleSettingRepository::Load() {
  CollectiveSaleSettingRepository settings;
  const std::string text = app::SaveData::Instance().GetData(kSettingsKey).value_or("");
  try {
    nlohmann::json::parse(engine::DecodeBase64(text).value_or("")).get_to(settings.table);
  } catch (const nlohmann::json::exception&) {
    for (const auto rarity : kSettingRarities) settings.SetAvailable(RarityKey(rarity), true);
  }
  return settings;
}

void CollectiveSaleSettingRepository::Save() const {
  app::SaveData::Instance().SetData(kSettingsKey, std::optional(engine::EncodeBase64(nlohmann::json(table).dump())));
}

bool CollectiveSaleSettingRepository::IsAvailable(const std::string& key) const {
  return table.contains(key) && table.at(key);
}

bool CollectiveSaleSettingRepository::Picks(const MasterItem& item) const {
  if (!item.IsSell()) return false;
  return IsAvailable("IItem" + proto::ItemCategory::Enum_Name(item.itemCategory)) ||
         (IsAvailable("EventItem") && IsExpiredEventItem(item.row));
}

bool CollectiveSaleSettingRepository::PicksRarity(proto::Rarity::Enum rarity) const {
  return std::ranges::any_of(kSettingRarities, [&](auto top) { return rarity <= top && IsAvailable(RarityKey(top)); });
}

bool CollectiveSaleSettingRepository::Receives(const MasterItem& item) {
  return item.IsSell() && (HasCategorySetting(item.itemCategory) || IsExpiredEventItem(item.row));
}

}  // namespace items
