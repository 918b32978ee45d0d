// A stack whose items can be removed from any position by the code that pushed them.

#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/errors.h"
#include "engine/rx/subject.h"

namespace app {

// Items have a method Dispose(), called once when they are removed.
template <class T>
class WeedableStack {
 public:
  using Item = std::shared_ptr<T>;

  // Disposing the returned handle removes the item.
  rx::Disposable Push(Item item) {
    if (!item) throw engine::ArgumentNull("item");
    const int id = ++state->lastId;
    const rx::Disposable handle([item, id, from = std::weak_ptr(state)] {
      const auto stack = from.lock();
      if (stack) std::erase_if(stack->elements, [id](const Element& element) { return element.id == id; });
      item->Dispose();
      if (stack) stack->TellCount();
    });
    state->elements.push_back({id, std::move(item), handle});
    state->TellCount();
    return handle;
  }

  // The top item; throws InvalidOperation if the stack is empty.
  Item Peek() const { return Top().item; }
  Item Pop() {
    const Element top = Top();
    top.handle.Dispose();
    return top.item;
  }

  // Removes all items, the top one first.
  void Clear() {
    while (Count() > 0) Pop();
  }

  int Count() const { return static_cast<int>(state->elements.size()); }
  // Emits the new count after each push and each removal.
  rx::Observable<int> ObserveCountChanged() const { return state->countChanged; }

  // Tells whether the stack contains this very item.
  bool Contains(const Item& item) const {
    return std::ranges::find(state->elements, item, &Element::item) != state->elements.end();
  }
  // All items, the bottom one first.
  std::vector<Item> Items() const {
    std::vector<Item> items;
    for (const auto& element : state->elements) items.push_back(element.item);
    return items;
  }

 private:
  struct Element {
    int id;  // distinguishes items that are pushed twice
    Item item;
    rx::Disposable handle;
  };
  struct State {
    std::vector<Element> elements;
    rx::Subject<int> countChanged;
    int lastId = 0;

    void TellCount() const { countChanged.OnNext(static_cast<int>(elements.size())); }
  };

  const Element& Top() const {
    if (state->elements.empty()) throw engine::InvalidOperation("The stack is empty.");
    return state->elements.back();
  }

  std::shared_ptr<State> state = std::make_shared<State>();
};

}  // namespace app
