/*
 * Builds the chain of sort conditions and sorts rows of precomputed keys through their indices, so
 * the elements stay put meanwhile.
 */
#include "features/items/equipment/rules/sort_choice.h"

#include <algorithm>
#include <numeric>

namespace items {

std::vector<SortCondition> SortChain(SortCondition chosen, std::span<const SortCondition> tieBreaks,
                                     std::span<const SortCondition> valid) {
  std::vector<SortCondition> chain;
  if (std::ranges::count(valid, chosen) > 0) chain.push_back(chosen);
  // Leaves out the chosen condition so it isn't compared twice: a valid Level with tie-breaks
  // Power, Level gives Level, Power.
  std::ranges::remove_copy(tieBreaks, std::back_inserter(chain), chosen);
  return chain;
}

std::vector<uint32_t> SortKeys::Order() const {
  std::vector<uint32_t> order(keys.size() / width);
  std::iota(order.begin(), order.end(), 0);
  // With two keys per element, row 3 covers keys 6 and 7.
  const auto row = [this](uint32_t index) { return std::span(keys).subspan(index * width, width); };
  std::ranges::stable_sort(order, std::ranges::lexicographical_compare, row);
  return order;
}

}  // namespace items
