// Whether a piece of equipment is in use, and where.

#pragma once

#include <cstdint>

#include "engine/rx/observable.h"

namespace items {

enum class EquipmentState {
  Free = 0,
  EquippedAsMain,     // in the current deck
  EquippedAsSub,      // in the current deck
  EquippedAsStylish,  // as a skin, in any deck or of a favourite
  EquippedAsOther,    // in another deck
  EquippedAsFavorite,
};

class IEquipmentStateProvider {
 public:
  virtual ~IEquipmentStateProvider() = default;

  virtual EquipmentState GetEquipmentState(uint64_t id) const = 0;
  // The job that wears it, if that isn't the player's current one; else 0.
  virtual uint32_t GetOtherJob(uint64_t /*id*/) const { return 0; }
  // Emits at subscription, and then whenever an answer may have changed.
  virtual rx::Observable<rx::Unit> ObserveEquipmentStateChanged() const = 0;
};

}  // namespace items
