// Rules for rolls in the board game and the roulette. Each day some rolls are free; the others cost items of the event.

#pragma once

#include <cstdint>
#include <optional>

#include "engine/values/date_time.h"

namespace pmaster {
class EventRoulette;
class EventSugoroku;
}  // namespace pmaster

namespace goals {

struct RollRules {
  static RollRules Of(const pmaster::EventSugoroku& row);
  static RollRules Of(const pmaster::EventRoulette& row);

  std::optional<uint32_t> maxRolls;  // the limit for the whole event, if there is one
  uint32_t freeRollsADay = 0;
  uint32_t itemId = 0, itemsPerRoll = 0;
  uint32_t multiRollLimit = 0;  // the maximum for one press
};

// The player's progress in a game.
struct RollProgress {
  // `record` is a puser::EventSugoroku or puser::EventRoulette; null before the first roll.
  template <class Record>
  static RollProgress Of(const RollRules& rules, const Record* record, uint32_t ownedItems, engine::DateTime now);

  uint32_t totalRolls = 0;
  uint32_t usedFreeRolls = 0;  // today
  uint32_t ownedItems = 0;
  uint32_t position = 0, laps = 0;  // only for the board game
  bool operator==(const RollProgress&) const = default;
};

uint32_t FreeRollsLeft(const RollRules& rules, const RollProgress& progress);
bool CanRoll(const RollRules& rules, const RollProgress& progress);
// Returns the number of rolls for the button that rolls several times. Below 2, the button is hidden.
uint32_t MultiRollCount(const RollRules& rules, const RollProgress& progress);

}  // namespace goals
