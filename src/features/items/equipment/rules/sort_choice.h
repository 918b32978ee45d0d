// The choice from the sort dialog, and the stable multi-key sort that all inventory lists use.

#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

namespace items {

// Both are saved by number.
enum class SortOrder : uint32_t { Descending = 0, Ascending = 1 };
enum class SortCondition : uint32_t {
  Standard = 0,  // only the fixed tie-breaks
  Power,
  Level,
  Rank,        // rarity
  GrowthStep,  // enhancement
  Lock,
  Job,
  New,
  EquippedMain,
  EquippedSub,
  ItemType,
  MasterId,
  Equippable,
  AcquisitionTime,
  Kind,    // the character that a piece shows
  Bg_rbg,  // whether its icon has a black background
  Category,
};

struct SortChoice {
  SortOrder order = SortOrder::Descending;
  SortCondition condition = SortCondition::Standard;

  bool operator==(const SortChoice&) const = default;
};

// Whether an element carries the "new" label. May be empty: then nothing is new.
template <class T>
using IsNew = std::function<bool(const T&)>;

// The chosen condition if it is valid, then the tie-breaks.
std::vector<SortCondition> SortChain(SortCondition chosen, std::span<const SortCondition> tieBreaks,
                                     std::span<const SortCondition> valid);

// The keys of a list, computed once and stored row by row, so that comparisons never touch the elements.
class SortKeys {
 public:
  SortKeys(size_t elements, size_t keysPerElement) : width(keysPerElement) { keys.reserve(elements * width); }

  // Element by element, the most significant key first.
  void Add(uint64_t key, SortOrder order) { keys.push_back(order == SortOrder::Ascending ? key : ~key); }

  // Elements with equal keys keep their order.
  template <class T>
  std::vector<T> Sorted(std::vector<T> elements) const {
    std::vector<T> sorted;
    sorted.reserve(elements.size());
    for (const uint32_t index : Order()) sorted.push_back(std::move(elements[index]));
    return sorted;
  }

 private:
  std::vector<uint32_t> Order() const;

  size_t width;
  std::vector<uint64_t> keys;
};

}  // namespace items
