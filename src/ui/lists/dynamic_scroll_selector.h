// A dynamic list with any number of selected items. Cells select them by a toggle, code by `item->isSelected`. The
// cell's view must have a function `engine::Toggle& SelectionToggle()`.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/toggle.h"
#include "ui/lists/dynamic_scroll_view_with_filter.h"

namespace ui {

template <class TView, class TModel>
class DynamicScrollSelector : public DynamicScrollViewWithFilter<TView, TModel> {
 public:
  // Emits the selected items in the order of their addition, at most once a frame. Items that a filter hides stay
  // selected.
  rx::Observable<std::vector<ListItemId>> ObserveSelectedItems() const { return selectedItems.Observe(); }

  // Selects only items that pass the filter, so that the player sees all of them.
  void SelectAll() {
    for (const auto& [id, item] : this->Items()) {
      if (this->IsShown(*item)) item->isSelected = true;
    }
  }
  void DeselectAll() {
    for (const auto& [id, item] : this->Items()) item->isSelected = false;
  }

 protected:
  void Created() override {
    DynamicScrollViewWithFilter<TView, TModel>::Created();
    if (buttonToSelectAll)
      this->subscriptions << buttonToSelectAll->ObserveClick().Subscribe([this](auto) { SelectAll(); });
    if (buttonToDeselectAll)
      this->subscriptions << buttonToDeselectAll->ObserveClick().Subscribe([this](auto) { DeselectAll(); });
  }
  void OnAdded(ItemRelation<TModel>& item) override {
    this->subscriptions << item.isSelected.Observe().Skip(1).Subscribe([this](bool) { RequestPublication(); });
  }
  void OnRemoved(ListItemId) override { RequestPublication(); }

  rx::Disposable BindItem(TView& view, const std::shared_ptr<ItemRelation<TModel>>& item) final {
    engine::Toggle& toggle = view.SelectionToggle();
    // Set the reused toggle to the item's state before the item observes it.
    const auto shows = item->isSelected.Subscribe([&toggle](bool isOn) { toggle.SetOn(isOn); });
    const auto listens = toggle.ObserveOn().Subscribe([item](bool isOn) { item->isSelected = isOn; });
    return rx::Disposable([shows, listens] {
      shows.Dispose();
      listens.Dispose();
    });
  }

 private:
  void RequestPublication() {
    publishing = engine::FrameLoop::Current().AfterFrames(1, [this] {
      std::vector<ListItemId> ids;
      for (const auto& [id, item] : this->Items()) {
        if (item->isSelected.Value()) ids.push_back(id);
      }
      selectedItems.Publish(std::move(ids));
    });
  }

  engine::Ref<engine::Button> buttonToSelectAll{this, "buttonToSelectAll", engine::Optional, engine::LaidOut{"null"}};
  engine::Ref<engine::Button> buttonToDeselectAll{this, "buttonToDeselectAll", engine::Optional,
                                                  engine::LaidOut{"null"}};
  rx::ReactiveProperty<std::vector<ListItemId>> selectedItems;
  rx::SerialDisposable publishing;
};

}  // namespace ui
