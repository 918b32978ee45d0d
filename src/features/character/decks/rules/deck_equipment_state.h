// Where each owned piece is worn: in the current deck, in another one or as a favourite, in that order of precedence.
//
// Lists ask this for thousands of pieces and a deck has nearly 300 slots, so the answers are indexed by id. The index
// is rebuilt at the first question after a relevant delta.

#pragma once

#include <optional>
#include <unordered_map>

#include "features/items/equipment/rules/equipment_state.h"

namespace app {
class StoredContext;
}  // namespace app

namespace character {

class DeckEquipmentStateProvider : public items::IEquipmentStateProvider {
 public:
  explicit DeckEquipmentStateProvider(const app::StoredContext& stored);

  items::EquipmentState GetEquipmentState(uint64_t id) const override;
  uint32_t GetOtherJob(uint64_t id) const override;
  rx::Observable<rx::Unit> ObserveEquipmentStateChanged() const override;

 private:
  struct Place {
    items::EquipmentState state = items::EquipmentState::Free;
    uint32_t otherJob = 0;
  };
  using Places = std::unordered_map<uint64_t, Place>;
  static Places FindPlaces(const app::StoredContext& stored);
  Place PlaceOf(uint64_t id) const;

  const app::StoredContext& stored;
  mutable std::optional<Places> index;
  rx::CompositeDisposable subscriptions;
};

}  // namespace character
