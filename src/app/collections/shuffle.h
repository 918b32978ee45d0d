// Random order and random choice. A generator is any type with Next(below): engine::Random, or engine::SeededRandom
// where all players must see the same order.

#pragma once

#include <numeric>
#include <utility>
#include <vector>

#include "engine/random/random.h"

namespace app {

// Draws one number for each element, from the last to the first. Equal seeds give equal orders on all clients.
template <class Generator, class T>
void Shuffle(Generator& random, std::vector<T>& elements) {
  for (int i = static_cast<int>(elements.size()) - 1; i >= 0; --i) std::swap(elements[random.Next(i + 1)], elements[i]);
}

// The numbers 0 to count - 1 in random order.
template <class Generator>
std::vector<int> ShuffledIndexes(Generator& random, int count) {
  std::vector<int> indexes(count);
  std::iota(indexes.begin(), indexes.end(), 0);
  Shuffle(random, indexes);
  return indexes;
}

// A random element; an empty value if there is none.
template <class T>
T PickRandom(const std::vector<T>& elements) {
  return elements.empty() ? T() : elements[engine::SharedRandom().Next(static_cast<int>(elements.size()))];
}

}  // namespace app
