// Bisection in sorted sequences.

#pragma once

#include <algorithm>
#include <ranges>

namespace app {

// The first index below n whose test passes, or n. The test must fail up to some index and pass from there on.
template <class Test>
int BinarySearch(int n, Test test) {
  return *std::ranges::partition_point(std::views::iota(0, n), [&](int index) { return !test(index); });
}

// The index of the first element that is the wanted one, or -1. `isAtLeast` tells whether an element's key has reached
// the wanted key, `isEqual` whether it is that key.
template <std::ranges::random_access_range Sequence, class AtLeast, class Equal>
int BinarySearch(const Sequence& sequence, AtLeast isAtLeast, Equal isEqual) {
  const int size = static_cast<int>(std::ranges::size(sequence));
  const int index = BinarySearch(size, [&](int i) { return isAtLeast(sequence[i]); });
  return index < size && isEqual(sequence[index]) ? index : -1;
}

}  // namespace app
