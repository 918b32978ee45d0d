#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "features/items/equipment/boosts/equipment_boost_dialogs.h"
#include "features/items/equipment/enhancement_bonus_dialog.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "features/items/equipment/rules/equipment_sort.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/equipment/runes/inventory_rune_detail_view.h"
#include "features/items/equipment/sort_dialog.h"
#include "features/items/inventory/rules/stacked_rune.h"
#include "gallery/gallery.h"

namespace {

void OpenOwnedEquipment(Gallery& gallery, uint64_t id) {
  gallery.Open();
  const items::LightweightEquipmentRepository owned(app::StoredContext::Instance());
  items::EquipmentDetailDialog().Open(owned.Find(id), {.editable = true, .enableMenu = true});
}

TEST_F(Gallery, EquipmentDetail) {
  OpenOwnedEquipment(*this, 501);
  Look("stats");
  Press("Skills/buttonTab");
  Look("skills");
  Press("Runes/buttonTab");
  Look("runes");
  Press("openButton");
  Look("menu");
}

TEST_F(Gallery, EquipmentDetailAtFullGrowth) {
  OpenOwnedEquipment(*this, 509);
  Press("Awakening/buttonTab");
  Look("awakening");
  Press("buttonShowMaxParameter");
  Look();
}

TEST_F(Gallery, EquipmentBoosts) {
  Open();
  items::EquipmentBoostDialog::Open(items::EquipmentBoostRepository::Create(app::AppDateTime::Now(), 1001));
  Look("area");
  Press("closeButton");
  items::EquipmentBoostDetailDialog::Open(items::EquipmentBoostUtil::FindRunning(10013), 0);
  Look("piece");
}

TEST_F(Gallery, EquipmentSortDialog) {
  Open();
  items::SortDialog::Open({items::SortOrder::Descending, items::SortCondition::Power},
                          items::EquipmentSort::GetValidSortConditions(proto::EquipmentGroupCategory::Weapon), {});
  Look();
}

TEST_F(Gallery, EquipmentEnhancementBonus) {
  Open();
  items::EnhancementBonusDialog::Open(7);
  Look();
}

TEST_F(Gallery, EquipmentRunePanel) {
  Open();
  const items::LightweightRuneRepository owned(app::StoredContext::Instance());
  Show<items::InventoryRuneDetailView>(R"({ "@at": "MiddleCenter", "@height": 800 })").SetRune({{owned.Find(702)}});
  Look();
  Press("runeRaritiesStatsButton");
  Look("rarities");
}

}  // namespace
