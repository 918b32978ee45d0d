// A dynamic list that shows only the connected items that its filter accepts, in the order of adding.

#pragma once

#include "ui/lists/dynamic_scroll_view.h"

namespace ui {

template <class TView, class TModel>
class DynamicScrollViewWithFilter : public DynamicScrollView<TView, TModel> {
 public:
  using ItemFilter = std::function<bool(const TModel&)>;

  // An empty filter accepts all. ObserveStrictNumberOfItems() tells how many passed.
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
