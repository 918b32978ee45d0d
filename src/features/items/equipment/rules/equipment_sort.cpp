/*
 * Sorts equipment by turning each piece into a fixed number of integer keys. Sort builds a chain
 * from the chosen condition and the tie-breaks, asks the state provider once per piece, and fills
 * SortKeys in list order before reordering the list. EquipmentKey maps a condition to its number
 * and is shared with Key, so mixed lists rank equipment by the same values.
 */
#include "features/items/equipment/rules/equipment_sort.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "puser/equipment.pb.h"

namespace items {
namespace {

uint64_t EquipmentKey(const LightweightEquipment& piece, SortCondition condition, EquipmentState state, bool isNew) {
  constexpr uint32_t kAnyJobKey = 99;
  const auto& user = piece.User();
  const auto& row = piece.Master();
  switch (condition) {
    case SortCondition::Power:
      return piece.Power();
    case SortCondition::Level:
      return user.level();
    case SortCondition::Rank:
      return user.rarity();
    case SortCondition::GrowthStep:
      return user.enhancement();
    case SortCondition::Lock:
      return user.is_protected();
    case SortCondition::Job:
      // Pieces without a job get 99 instead of 0, so in ascending order they come after jobs with
      // smaller ids rather than first.
      return row.job_id() == 0 ? kAnyJobKey : row.job_id();
    case SortCondition::New:
      // Flags become 0 or 1, so flagged pieces come last when ascending and first when descending.
      return isNew;
    case SortCondition::EquippedMain:
      return state == EquipmentState::EquippedAsMain;
    case SortCondition::EquippedSub:
      return state == EquipmentState::EquippedAsSub;
    case SortCondition::MasterId:
      return row.id();
    case SortCondition::AcquisitionTime:
      return piece.AcquiredAt();
    case SortCondition::Kind:
      return row.member_id();
    case SortCondition::Bg_rbg:
      return row.bg_rgb() == std::string_view("000000");
    case SortCondition::Category:
      return row.equipment_category();
    default:
      return 0;
  }
}

}  // namespace

uint64_t EquipmentSort::Key(const LightweightEquipment& piece, SortCondition condition, EquipmentState state) {
  // No new label is known here, so the New condition gives 0 for any piece.
  return EquipmentKey(piece, condition, state, false);
}

std::vector<SortCondition> EquipmentSort::GetValidSortConditions(proto::EquipmentGroupCategory::Enum category) {
  using enum SortCondition;
  std::vector valid{Power,       Level,    Rank, GrowthStep,      Lock, New,    EquippedMain,
                    EquippedSub, MasterId, Job,  AcquisitionTime, Kind, Bg_rbg, Category};
  // Accessories lose the Job condition and character equipment keeps the full list. Any other
  // category throws, and Sort passes that on because it calls this too.
  if (master::IsAccessoryInventory(category))
    std::erase(valid, Job);
  else if (!master::IsCharacterInventory(category))
    throw engine::ArgumentError(engine::Format("Invalid equipment category {0}.", engine::EnumName(category)),
                                "category");
  return valid;
}

EquipmentList EquipmentSort::Sort(EquipmentList list, proto::EquipmentGroupCategory::Enum category, SortChoice choice,
                                  const IEquipmentStateProvider& states, const IsNew<LightweightEquipment>& isNew,
                                  const std::function<uint64_t(const LightweightEquipment&)>& customOrder) {
  using enum SortCondition;
  std::vector tieBreaks{New, EquippedMain, EquippedSub, MasterId, Lock, Rank, Level};
  // Sorting by Kind puts background colour and category ahead of the usual tie-breaks.
  if (choice.condition == Kind) tieBreaks.insert(tieBreaks.begin(), {Bg_rbg, Category});
  const auto chain = SortChain(choice.condition, tieBreaks, GetValidSortConditions(category));

  // The second number must equal the Add calls made for each piece below. A chain of 8 with a
  // custom order makes 9 keys per piece.
  SortKeys keys(list.size(), chain.size() + (customOrder ? 1 : 0));
  for (const auto& piece : list) {
    const auto state = states.GetEquipmentState(piece->Id());
    // Calling an empty std::function throws, so the default argument is tested first and means
    // that nothing is new.
    const bool hasNewLabel = isNew && isNew(*piece);
    // Added before the chain so that it outranks it, with its own fixed direction.
    if (customOrder) keys.Add(customOrder(*piece), SortOrder::Ascending);
    for (const auto condition : chain) keys.Add(EquipmentKey(*piece, condition, state, hasNewLabel), choice.order);
  }
  // The keys carry no piece id and were added in list order, so the list must reach this point
  // unchanged.
  return keys.Sorted(std::move(list));
}

}  // namespace items
