// Binary search in sorted sequences.

#pragma once

#include <algorithm>
#include <ranges>

namespace app {

// Returns the first index below n for which `test` is true, or n. `test` must be false up to some index, then true.
template <class Test>
int BinarySearch(int n, Test test) {
  return *std::ranges::partition_point(std::views::iota(0, n), [&](int index) { return !test(index); });
}

// Returns the index of the first matching element, or -1. `isAtLeast` tells whether an element's key is equal to or
// above the wanted one, `isEqual` whether it is equal.
template <std::ranges::random_access_range Sequence, class AtLeast, class Equal>
int BinarySearch(const Sequence& sequence, AtLeast isAtLeast, Equal isEqual) {
  const int size = static_cast<int>(std::ranges::size(sequence));
  const int index = BinarySearch(size, [&](int i) { return isAtLeast(sequence[i]); });
  return index < size && isEqual(sequence[index]) ? index : -1;
}

}  // namespace app
