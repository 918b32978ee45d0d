#include "features/dungeons/stages/start/dungeon_battle_start_cost_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"
#include "features/common/rewards/popups/item_detail_popup.h"

namespace dungeons {

void DungeonBattleStartCostView::Created() {
  subscriptions << button->ObserveClick().Subscribe([this](auto) {
    if (cost.Item()) popup = common::ItemDetailPopup::Create(resourceImage->Rectangle(), *cost.Item(), cost.Quantity());
  });
}

void DungeonBattleStartCostView::SetBattleStartCost(const DungeonBattleStartCost& value) {
  cost = value;
  SetVisibleCost(!cost.IsFree());
  resourceImage->SetAssetPath(cost.Item() ? cost.Item()->iconAssetPath : assets::AssetPath());
  labelText->SetText(cost.Item() ? cost.Item()->labelText : "");
  quantity = cost.CurrentQuantityObservable().Subscribe([this](uint32_t held) { ShowQuantity(held); });
}

void DungeonBattleStartCostView::SetVisibleCost(bool isVisible) {
  button->Object().SetActive(isVisible);
  iconFreeObject->SetActive(!isVisible);
}

void DungeonBattleStartCostView::ShowQuantity(uint32_t held) {
  quantityText->SetText(app::Term("Dungeon/BattleButtonOptionItemValue", app::ToPlusStringIfReachMax(held, 9999),
                                  cost.RequiredQuantity()));
  quantityText->SetColor(engine::ThemeColor(cost.HasQuantity() ? "text" : "bad"));
}

}  // namespace dungeons
