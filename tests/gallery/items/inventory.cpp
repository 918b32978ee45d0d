#include "features/items/inventory/inventory_taps.h"
#include "gallery/gallery.h"

namespace {

TEST_F(Gallery, InventoryBoxes) {
  Open("character_top");
  items::TapItem(player, 1001);
  Look("random");
  items::TapItem(player, 2001);
  items::TapNth(player, "choiceListView", 1);
  Look("choice");
}

TEST_F(Gallery, InventoryExchange) {
  Open("character_top");
  items::TapItem(player, 4001);
  player.Touch("exchangeButton");
  Look();
}

TEST_F(Gallery, InventoryExpansion) {
  Open("character_top");
  player.Touch("expansionButton/button");
  Look();
}

TEST_F(Gallery, InventoryJobLevelSkip) {
  Open("character_top");
  items::TapItem(player, 42001);
  player.Touch("useButton");
  player.Touch("positiveButton");
  player.Touch("tapNextButton");
  Look();
}

TEST_F(Gallery, InventoryRuneSale) {
  Open("character_top");
  items::TapRune(player, 201);
  Look("panel");
  player.Touch("sellButton");
  Look();
}

TEST_F(Gallery, InventoryCollectiveSale) {
  Open("character_top");
  player.Touch("collectiveSaleButton");
  player.Touch("settingButton");
  player.Touch("LevelUpMaterials/toggle");
  player.Touch("StackedRunes/toggle");
  Look("settings");
  player.Touch("positiveButton");
  Look();
}

}  // namespace
