// A test that narrows a list. Screens combine the player's choices into one:
//
//   auto anyChosen = Filter<Item>::Deny();
//   for (const auto& choice : choices) anyChosen = anyChosen.Union(choice.filter);

#pragma once

#include <concepts>
#include <functional>

namespace items {

template <class T>
class Filter {
 public:
  Filter() : Filter([](const T&) { return true; }) {}
  Filter(std::predicate<const T&> auto predicate) : predicate(std::move(predicate)) {}

  static Filter Allow() { return {}; }
  static Filter Deny() {
    return [](const T&) { return false; };
  }

  bool Apply(const T& element) const { return predicate(element); }

  // Or and and. `second` is asked only when this one leaves the answer open.
  Filter Union(Filter second) const {
    return [first = *this, second](const T& element) { return first.Apply(element) || second.Apply(element); };
  }
  Filter Merge(Filter second) const {
    return [first = *this, second](const T& element) { return first.Apply(element) && second.Apply(element); };
  }

 private:
  std::function<bool(const T&)> predicate;
};

}  // namespace items
