// Where the runes of a displayed piece of equipment come from. A screen keeps one for its life, so that another
// player's piece is fetched once.

#pragma once

#include <unordered_map>

#include "engine/rx/observable.h"
#include "features/items/equipment/rules/rune_table.h"

namespace puser {
class Equipment;
}  // namespace puser

namespace items {

class EquipmentRuneRepository {
 public:
  enum class Source {
    Empty,        // previews
    Player,       // the stored runes
    OtherPlayer,  // asked of the server
  };

  explicit EquipmentRuneRepository(Source source) : source(source) {}

  // Emits once: the runes attached to the piece. Nothing when the request is refused.
  rx::Observable<RuneTable> ObserveRunes(const puser::Equipment& equipment) const;

 private:
  using Cache = std::unordered_map<uint64_t, RuneTable>;  // by the id of the piece

  Source source;
  std::shared_ptr<Cache> fetched = std::make_shared<Cache>();
};

}  // namespace items
