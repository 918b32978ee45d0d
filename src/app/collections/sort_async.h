// Sorts by keys that must be waited for, such as the state of a mission:
//
//   co_await SortAsync(titles, [](const Title& title) { return engine::FirstOf(title.ObserveState()); });

#pragma once

#include <algorithm>
#include <numeric>

#include "engine/task/waits.h"

namespace app {

// `keyOf` returns a task with the key, or with a pair or tuple to sort by several keys. All keys are requested at once,
// one time each. Equal elements keep their order.
template <class T, class F, class Key = typename std::invoke_result_t<F, const T&>::Result>
engine::Task<std::vector<T>> SortAsync(std::vector<T> source, F keyOf) {
  std::vector<engine::Task<Key>> fetching;
  for (const T& element : source) fetching.push_back(keyOf(element));
  const auto fetched = engine::WhenAll(std::move(fetching));
  const auto keys = co_await fetched;

  std::vector<size_t> order(source.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, {}, [&](size_t index) -> const Key& { return keys[index]; });
  std::vector<T> sorted;
  for (const size_t index : order) sorted.push_back(std::move(source[index]));
  co_return sorted;
}

}  // namespace app
