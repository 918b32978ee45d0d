// The board game and the roulette are played in rolls. Some are free each day, the others cost items of the event.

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

  std::optional<uint32_t> maxRolls;  // in the whole event, if that is limited
  uint32_t freeRollsADay = 0;
  uint32_t itemId = 0, itemsPerRoll = 0;
  uint32_t multiRollLimit = 0;  // the most rolls at once
};

// Where the player stands.
struct RollProgress {
  // `record` is a puser::EventSugoroku or a puser::EventRoulette, null for who has never rolled.
  template <class Record>
  static RollProgress Of(const RollRules& rules, const Record* record, uint32_t ownedItems, engine::DateTime now);

  uint32_t totalRolls = 0;
  uint32_t usedFreeRolls = 0;  // today
  uint32_t ownedItems = 0;
  uint32_t position = 0, laps = 0;  // on the board
  bool operator==(const RollProgress&) const = default;
};

uint32_t FreeRollsLeft(const RollRules& rules, const RollProgress& progress);
bool CanRoll(const RollRules& rules, const RollProgress& progress);
// What the button for several rolls makes now. Less than 2: there is no such button.
uint32_t MultiRollCount(const RollRules& rules, const RollProgress& progress);

}  // namespace goals
