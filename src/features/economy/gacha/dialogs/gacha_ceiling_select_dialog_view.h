// The ceiling exchange: the points that draws have earned buy one piece of the pool.

#pragma once

#include "features/economy/gacha/dialogs/gacha_equipment_row.h"
#include "features/economy/gacha/rules/gacha_model.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"

namespace economy {

class GachaCeilingSelectItemNode : public engine::Component {
 public:
  void Show(const pmaster::GachaPool& candidate, uint32_t ownedPoint, std::function<void()> onSelect);

 private:
  engine::Ref<GachaEquipmentRow> equipment{this, "equipment"};
  engine::Ref<engine::Text> pointsText{this, "pointsText"};
  engine::Ref<engine::Button> selectButton{this, "selectButton"};
  rx::SerialDisposable selection;
};

class GachaCeilingSelectDialogView : public ui::InformationDialogView {
 public:
  void Show(const GachaModel& shown);  // only for a gacha with an exchange

 private:
  void ShowPoints();
  engine::Task<> ExecuteExchangeAsync(const pmaster::GachaPool* candidate);

  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::Text> txtExchangePeriod{this, "txtExchangePeriod"}, txtOwnedPoint{this, "txtOwnedPoint"};
  std::optional<GachaModel> gacha;
  std::optional<ui::ScrollListController<GachaCeilingSelectItemNode, const pmaster::GachaPool*>> scrollList;
  rx::Subject<const pmaster::GachaPool*> selected;
};

}  // namespace economy
