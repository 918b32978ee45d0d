// Narrows a list of owned equipment by job, race, rarity and background, and keeps the choice on the device.

#pragma once

#include <cstdint>

#include "engine/rx/property.h"
#include "features/items/equipment/rules/lightweight_equipment.h"

namespace items {

// The kind of list. Each has its own saved filter.
enum class FilterSettings {
  SelectionEquipment = 0,
  SelectionFavoriteCharacter,
  SelectionFavoriteStylish,
  SelectionCharacterSynthetic,
  SelectionEquipmentSynthetic,
};

struct FilterData {
  static constexpr int32_t kEverything = 0x7FFFFFFF;

  EquipmentList Filter(EquipmentList equipments) const;
  // For synthesis materials.
  EquipmentList SyntheticFilter(EquipmentList equipments) const;
  bool PassesSyntheticFilter(const LightweightEquipment& equipment) const;
  // Unless `filterCanSelect` is off: fully levelled, below the top rarity, unlocked and, for characters, not worn.
  bool CheckConsumeEquipmentState(const LightweightEquipment& equipment) const;

  bool HidesBlack() const { return (filterBG & 0b10) != 0; }
  bool KeepsOnlyBlack() const { return (filterBG & 0b11111) != 0; }

  void Reset() { *this = {.settings = settings}; }
  bool IsDefault() const { return *this == FilterData{.settings = settings}; }
  bool operator==(const FilterData&) const = default;

  // Bit n lets the job, race or rarity n pass.
  int32_t filterJob = kEverything, filterRace = kEverything, filterRarity = kEverything;
  // Switches; the dialogs use bit 1. That of the background means HidesBlack() to decks, KeepsOnlyBlack() to synthesis.
  int32_t filterBG = 0, filterCanSelect = 0;
  FilterSettings settings = FilterSettings::SelectionEquipment;  // not saved
};

class FilterRepository {
 public:
  explicit FilterRepository(FilterSettings kind);

  const FilterData& GetFilterData() const { return filterData.Value(); }
  rx::Observable<FilterData> ObserveFilterData() const { return filterData; }  // now, then each change
  void SetData(FilterData data);                                               // also saves it

 private:
  const FilterSettings kind;
  rx::ReactiveProperty<FilterData> filterData;
};

}  // namespace items
