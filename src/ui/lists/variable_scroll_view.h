// Lists whose items have different sizes, such as chat messages. A few elements are reused; the size of an item is
// estimated until an element has shown it. VariableInfiniteScroll (below) shows a list of records this way:
//
//   ui::VariableInfiniteScroll<Message, MessageRow> messages{*list, [](auto& row, auto& message) { row.Show(message);
//   }};
//
//   messages.InsertDataRange(0, newest, true);   // keeps the visible messages in place

#pragma once

#include <functional>
#include <vector>

#include "engine/errors.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/widget.h"
#include "ui/lists/element_template.h"

namespace engine {
class ScrollArea;
}

namespace ui {

// Only knows the number of items and their sizes, not their content.
class VariableScrollView : public engine::Widget {
 public:
  using ElementCallback = std::function<void(engine::SceneObject& element, size_t index)>;

  VariableScrollView();
  ~VariableScrollView() override;

  template <class TView>
  void UseElements() {
    element.MakeByDefault(engine::kKind<TView>);
  }
  // Called whenever an element shows another item.
  void SetOnUpdateData(ElementCallback update) { updateData = std::move(update); }

  size_t Count() const { return items.size(); }
  // With `holdPosition`, visible items stay in place: for items that are inserted before them.
  void Insert(size_t index, size_t count, bool holdPosition = false);
  void Remove(size_t index);
  void Clear();

  // The first item with an element, which is just above the view.
  size_t CurrentIndex() const { return currentIndex; }
  float GetPositionAt(size_t index) const;
  void MovePosition(float position);

  // Emits the relative scroll position while the list has items; below 0 or above 1 if it is pulled beyond an end.
  rx::Observable<float> ObserveScroll() const;

  engine::ScrollArea& Area() const;

 protected:
  void Created() override;

 private:
  struct Item {
    uint64_t id;
    float size;
  };
  struct Element {
    engine::Weak<engine::SceneObject> object;
    uint64_t item = 0;  // id of the shown item
    size_t index = 0;   // index of the shown item
  };

  int Along() const { return static_cast<int>(direction.Get()); }
  float Growth() const;
  float Room() const;
  float Position() const;
  void PlaceContent();
  void MakeElements();
  size_t FindCurrentIndex() const;
  void AddUp();
  void MeasureItems();
  void ShowItems();

  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};
  ElementTemplate element{this, "element"};
  engine::Setting<engine::Axis> direction{this, "direction", engine::Axis::Vertical};
  engine::Setting<int> instantiatedCount{this, "instantiatedCount", 6};
  engine::Setting<float> defaultSize{this, "defaultSize", 100}, spacing{this, "spacing"};
  engine::Setting<bool> isReverse{this, "isReverse"};  // starts at the lower or right end

  std::vector<Item> items;
  std::vector<float> ends;  // end position of each item
  std::vector<Element> elements;
  ElementCallback updateData;
  uint64_t lastId = 0;
  size_t currentIndex = 0;
};

template <class TData, class TElement>
class VariableInfiniteScroll {
 public:
  using UpdateData = std::function<void(TElement& element, const TData& data)>;

  VariableInfiniteScroll(VariableScrollView& view, UpdateData update);
  ~VariableInfiniteScroll() {
    if (view) view->SetOnUpdateData({});
  }

  const std::vector<TData>& Data() const { return data; }
  void SetData(std::vector<TData> next);
  void AddData(TData one) { InsertDataRange(data.size(), {std::move(one)}); }
  void InsertDataRange(size_t index, std::vector<TData> more, bool holdPosition = false);
  void RemoveDataAt(size_t index);
  void Clear() { SetData({}); }

  size_t CurrentIndex() const { return view->CurrentIndex(); }
  void MovePositionAt(size_t index) { view->MovePosition(view->GetPositionAt(index)); }

 private:
  engine::Weak<VariableScrollView> view;
  std::vector<TData> data;
};

template <class TData, class TElement>
VariableInfiniteScroll<TData, TElement>::VariableInfiniteScroll(VariableScrollView& view, UpdateData update)
    : view(view) {
  view.UseElements<TElement>();
  view.SetOnUpdateData([this, update = std::move(update)](engine::SceneObject& element, size_t index) {
    if (TElement* const shown = element.Get<TElement>()) update(*shown, data[index]);
  });
}

template <class TData, class TElement>
void VariableInfiniteScroll<TData, TElement>::SetData(std::vector<TData> next) {
  view->Clear();
  data = std::move(next);
  view->Insert(0, data.size());
}

template <class TData, class TElement>
void VariableInfiniteScroll<TData, TElement>::InsertDataRange(size_t index, std::vector<TData> more,
                                                              bool holdPosition) {
  const size_t count = more.size();
  data.insert(data.begin() + static_cast<ptrdiff_t>(std::min(index, data.size())), std::move_iterator(more.begin()),
              std::move_iterator(more.end()));
  view->Insert(index, count, holdPosition);
}

template <class TData, class TElement>
void VariableInfiniteScroll<TData, TElement>::RemoveDataAt(size_t index) {
  if (index >= data.size())
    throw engine::ArgumentOutOfRange(engine::Format("Data index out of range {0}/{1}", index, data.size()), "index");
  data.erase(data.begin() + static_cast<ptrdiff_t>(index));
  view->Remove(index);
}

}  // namespace ui
