#include "features/items/inventory/rules/inventory_sort.h"

#include "pmaster/rune.pb.h"
#include "puser/equipment.pb.h"

namespace items {
namespace {

constexpr std::array kItemTieBreaks{SortCondition::New, SortCondition::Rank, SortCondition::MasterId};
constexpr std::array kRuneTieBreaks{SortCondition::New,   SortCondition::Lock,     SortCondition::Rank,
                                    SortCondition::Level, SortCondition::ItemType, SortCondition::MasterId};

// A single rune sorts like a stack of one.
uint64_t RuneKey(std::span<const RunePtr> runes, SortCondition condition) {
  const auto& first = *runes.front();
  const auto level = [](const RunePtr& rune) { return rune->User().level(); };
  const auto acquiredAt = [](const RunePtr& rune) { return rune->AcquiredAt(); };
  switch (condition) {
    case SortCondition::Power:
      return first.Power();
    case SortCondition::Level:
      return level(*std::ranges::max_element(runes, {}, level));
    case SortCondition::Rank:
      return first.Master().rarity();
    case SortCondition::Lock:
      return std::ranges::count_if(runes, [](const RunePtr& rune) { return rune->IsProtected(); });
    case SortCondition::ItemType:
      return first.Master().type();
    case SortCondition::MasterId:
      return first.Master().id();
    case SortCondition::AcquisitionTime:
      return acquiredAt(*std::ranges::max_element(runes, {}, acquiredAt));
    default:
      return 0;
  }
}

template <class T, class KeyOf>
std::vector<T> SortByChain(std::vector<T> list, const std::vector<SortCondition>& chain, SortOrder order, KeyOf keyOf) {
  SortKeys keys(list.size(), chain.size());
  for (const auto& element : list) {
    for (const auto condition : chain) keys.Add(keyOf(element, condition), order);
  }
  return keys.Sorted(std::move(list));
}

}  // namespace

ItemList ItemSort::Sort(ItemList items, SortChoice choice, const IsNew<Item>& isNew) {
  const auto chain = SortChain(choice.condition, kItemTieBreaks, ValidSortConditions);
  return SortByChain(std::move(items), chain, choice.order, [&](const Item& item, SortCondition condition) -> uint64_t {
    if (condition == New) return isNew && isNew(item);
    return condition == Rank ? static_cast<uint32_t>(item.master->rarityType) : item.master->id;
  });
}

RuneList RuneSort::Sort(RuneList runes, SortChoice choice, const IsNew<LightweightRune>& isNew) {
  const auto chain = SortChain(choice.condition, kRuneTieBreaks, ValidSortConditions);
  return SortByChain(std::move(runes), chain, choice.order, [&](const RunePtr& rune, SortCondition condition) {
    return condition == New ? isNew && isNew(*rune) : RuneKey({&rune, 1}, condition);
  });
}

StackedRuneList StackedRuneSort::Sort(StackedRuneList stacks, SortChoice choice, const IsNew<StackedRune>& isNew) {
  const auto chain = SortChain(choice.condition, kRuneTieBreaks, ValidSortConditions);
  return SortByChain(std::move(stacks), chain, choice.order, [&](const StackedRune& stack, SortCondition condition) {
    return condition == New ? isNew && isNew(stack) : RuneKey(stack.runes, condition);
  });
}

}  // namespace items
