// The screen of an event's exchange.

#pragma once

#include "features/goals/events/exchange/item_exchange_list_node_view.h"
#include "features/goals/events/rules/item_exchange_event.h"
#include "features/goals/events/screen/event_system_view.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "ui/lists/scroll_list_controller.h"

namespace goals {

class ItemExchangeEventSystemView : public EventSystemView {
 public:
  void Open(std::shared_ptr<ItemExchangeEventSystem> game, const EventModel& model);

 private:
  using Stock = std::vector<std::pair<uint32_t, uint32_t>>;  // the remaining stock by exchange

  void ShowPeriod(engine::DateTime now);
  void ShowList(std::vector<common::Exchange> exchanges);
  engine::Task<> ExecAsync(common::Exchange exchange);

  engine::Ref<engine::Text> titleText{this, "titleText"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};

  std::shared_ptr<ItemExchangeEventSystem> stall;
  std::optional<ui::ScrollListController<ItemExchangeListNodeView, common::Exchange>> rows;
  std::optional<Stock> shownStock;  // none before the first list
  std::optional<items::LightweightInventory> inventory;
  rx::Subject<common::Exchange> chosen;
  rx::CompositeDisposable clicks;
};

}  // namespace goals
