// A dynamic list that shows only items accepted by a filter, in the order of their addition. Items without a model are
// hidden.

#pragma once

#include "ui/lists/dynamic_scroll_view.h"

namespace ui {

template <class TView, class TModel>
class DynamicScrollViewWithFilter : public DynamicScrollView<TView, TModel> {
 public:
  using ItemFilter = std::function<bool(const TModel&)>;

  // An empty filter accepts all items. ObserveStrictNumberOfItems() emits the number of accepted ones.
  void SetFilter(ItemFilter value) {
    filter = std::move(value);
    this->RequestRebuild();
  }

 protected:
  bool IsShown(const ItemRelation<TModel>& item) const override {
    return item.Model() && (!filter || filter(*item.Model()));
  }
  void OnConnected() override { this->RequestRebuild(); }

 private:
  ItemFilter filter;
};

}  // namespace ui
