// A list with reused cells, whose items are added and removed individually. A subclass defines how a cell shows a
// model:
//
//   class TitleList : public ui::DynamicScrollView<TitleRow, Title> {
//     rx::Disposable MakeRelation(TitleRow& row, const Title& title) override;
//   };
//
//   const auto item = titles->Add();
//   item->Connect(title);
//   titles->Remove(item->Id());
//
// Several changes cause a single update, a frame after the last one. The list keeps its scroll position.

#pragma once

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/loop/frame_loop.h"
#include "engine/rx/property.h"
#include "engine/scene/scene_object.h"
#include "ui/lists/scroll_view.h"

namespace ui {

using ListItemId = uint64_t;

// An item of a dynamic list. It stores its own state, as cells are reused for other items.
template <class TModel>
class ItemRelation {
 public:
  ItemRelation(ListItemId id, std::function<void()> onConnect) : id(id), onConnect(std::move(onConnect)) {}

  ListItemId Id() const { return id; }
  const TModel* Model() const { return model.Value().get(); }  // null before Connect
  rx::Observable<std::shared_ptr<const TModel>> ObserveModel() const { return model.Observe(); }
  void Connect(TModel value) {
    model.Set(std::make_shared<const TModel>(std::move(value)));
    onConnect();
  }

  rx::ReactiveProperty<bool> isSelected;  // used by DynamicScrollSelector

 private:
  const ListItemId id;
  const std::function<void()> onConnect;
  rx::ReactiveProperty<std::shared_ptr<const TModel>> model;
};

template <class TView, class TModel>
class DynamicScrollView : public engine::Component {
 public:
  using Item = ItemRelation<TModel>;
  using ItemPtr = std::shared_ptr<Item>;

  ItemPtr Add();  // adds it at the end
  void Remove(ListItemId id);
  void Clear();

  rx::Observable<int> ObserveNumberOfItems() const { return numberOfItems.Observe(); }
  // The number of items in the last update.
  rx::Observable<int> ObserveStrictNumberOfItems() const { return strictNumberOfItems.Observe(); }

 protected:
  // Shows a model in a cell. The result is disposed when the cell shows another item or the item gets another model.
  virtual rx::Disposable MakeRelation(TView& view, const TModel& model) = 0;
  // Called once for each new cell; the result is disposed with the cell.
  virtual rx::Disposable InitializeElement(TView&) { return {}; }
  // Connects the cell to the item's own state, independent of its model.
  virtual rx::Disposable BindItem(TView&, const ItemPtr&) { return {}; }
  virtual bool IsShown(const Item&) const { return true; }
  virtual void OnAdded(Item&) {}
  virtual void OnConnected() {}
  virtual void OnRemoved(ListItemId) {}

  void Created() override { RequestRebuild(); }
  void Destroyed() override;
  void RequestRebuild();
  const std::map<ListItemId, ItemPtr>& Items() const { return items; }  // in the order of addition

 private:
  struct Binding {
    rx::SerialDisposable item, models, model;
  };
  void Rebuild();
  void Bind(TView& view, const ItemPtr& item);

  engine::Ref<VerticalScrollView> scrollView{this, "scrollView"};
  std::map<ListItemId, ItemPtr> items;
  std::vector<ItemPtr> laidOut;  // items in the cells until the next update
  std::map<const TView*, Binding> bindings;
  ListItemId lastId = 0;
  rx::ReactiveProperty<int> numberOfItems, strictNumberOfItems;
  rx::SerialDisposable rebuilding;
};

template <class TView, class TModel>
auto DynamicScrollView<TView, TModel>::Add() -> ItemPtr {
  const auto item = std::make_shared<Item>(++lastId, [list = engine::Weak<DynamicScrollView>(this)] {
    if (list) list->OnConnected();
  });
  items.emplace(item->Id(), item);
  OnAdded(*item);
  RequestRebuild();
  numberOfItems = static_cast<int>(items.size());
  return item;
}

template <class TView, class TModel>
void DynamicScrollView<TView, TModel>::Remove(ListItemId id) {
  if (items.erase(id) == 0) return;
  RequestRebuild();
  numberOfItems = static_cast<int>(items.size());
  OnRemoved(id);
}

template <class TView, class TModel>
void DynamicScrollView<TView, TModel>::Clear() {
  while (!items.empty()) Remove(items.begin()->first);
}

template <class TView, class TModel>
void DynamicScrollView<TView, TModel>::Destroyed() {
  rebuilding.Dispose();
  bindings.clear();
}

template <class TView, class TModel>
void DynamicScrollView<TView, TModel>::RequestRebuild() {
  rebuilding = engine::FrameLoop::Current().AfterFrames(1, [this] { Rebuild(); });
}

template <class TView, class TModel>
void DynamicScrollView<TView, TModel>::Rebuild() {
  bindings.clear();
  laidOut.clear();
  for (const auto& [id, item] : items) {
    if (IsShown(*item)) laidOut.push_back(item);
  }
  const auto update = [this](engine::SceneObject& cell, int index) {
    if (TView* const view = cell.Get<TView>()) Bind(*view, laidOut[static_cast<size_t>(index)]);
  };
  const auto create = [this](engine::SceneObject& cell, int) {
    if (TView* const view = cell.Get<TView>()) view->Subscriptions() << InitializeElement(*view);
  };
  const glm::vec2 position = scrollView->GetContentPosition();
  scrollView->template UseCells<TView>();
  scrollView->ResetList(static_cast<int>(laidOut.size()), update, create);
  scrollView->MoveToTargetPosition(position);
  strictNumberOfItems = static_cast<int>(laidOut.size());
}

template <class TView, class TModel>
void DynamicScrollView<TView, TModel>::Bind(TView& view, const ItemPtr& item) {
  bindings.erase(&view);  // dispose it first, so that the previous item doesn't react to the cell's changes
  Binding& binding = bindings[&view];
  binding.item = BindItem(view, item);
  binding.models = item->ObserveModel().Subscribe([this, &view, &binding](const auto& model) {
    binding.model.Clear();
    if (model) binding.model = MakeRelation(view, *model);
  });
}

}  // namespace ui
