// The icons of one inventory tab. Each tab keeps its scroll position, and a hidden one catches up when it is shown.

#pragma once

#include "features/items/inventory/inventory_icon_list_view.h"
#include "features/items/inventory/rules/inventory_model.h"

namespace items {

template <class TIcon, class TModel>
class InventoryTabList : public InventoryIconList<TIcon, TModel> {
 public:
  struct Source {
    std::function<std::vector<TModel>()> models;
    rx::Observable<rx::Unit> changed;
    rx::Observable<bool> isShown;
  };

  InventoryTabList(InventoryIconListView& listView, Source source, std::function<void(TIcon&, const TModel&)> fill)
      : InventoryIconList<TIcon, TModel>(listView, std::move(fill)), frame(listView), models(std::move(source.models)) {
    subscriptions << source.changed.Subscribe([this](auto) {
      isStale = true;
      CatchUp();
    });
    subscriptions << source.isShown.Subscribe([this](bool isShown) {
      frame->Object().SetActive(isShown);
      CatchUp();
    });
  }

 private:
  void CatchUp() {
    if (!isStale || !frame || !frame->Object().IsActive()) return;
    isStale = false;
    this->SetList(models());
  }

  engine::Weak<InventoryIconListView> frame;
  std::function<std::vector<TModel>()> models;
  bool isStale = true;
  rx::CompositeDisposable subscriptions;
};

}  // namespace items
