// A stack whose items may also leave from the middle: whoever pushed an item can take it out again, wherever it stands.

#pragma once

#include <memory>
#include <vector>

#include "engine/errors.h"
#include "engine/rx/subject.h"

namespace app {

// An item has Dispose(), which is called once when it leaves.
template <class T>
class WeedableStack {
 public:
  using Item = std::shared_ptr<T>;

  // Disposing the result takes the item out.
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

  // The top item; InvalidOperation when there is none.
  Item Peek() const { return Top().item; }
  Item Pop() {
    const Element top = Top();
    top.handle.Dispose();
    return top.item;
  }

  // Takes all items out, from the top down.
  void Clear() {
    while (Count() > 0) Pop();
  }

  int Count() const { return static_cast<int>(state->elements.size()); }
  // Tells the new count after each push and each item that left.
  rx::Observable<int> ObserveCountChanged() const { return state->countChanged; }

  // Whether this very item is in the stack.
  bool Contains(const Item& item) const {
    return std::ranges::find(state->elements, item, &Element::item) != state->elements.end();
  }
  // From the bottom to the top.
  std::vector<Item> Items() const {
    std::vector<Item> items;
    for (const auto& element : state->elements) items.push_back(element.item);
    return items;
  }

 private:
  struct Element {
    int id;  // the same item may be pushed twice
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
