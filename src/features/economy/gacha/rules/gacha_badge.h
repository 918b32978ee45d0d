// The badge on the main menu's summon entry: some gacha offers a free draw that the player hasn't taken.

#pragma once

#include "engine/rx/observable.h"
#include "engine/values/date_time.h"

namespace pmaster {
class Gacha;
}
namespace puser {
class GachaHistory;
}

namespace economy {

// Whether a free draw is left: one of the first ones, or that of the game day.
bool CanDrawFree(const pmaster::Gacha& gacha, const puser::GachaHistory& history, engine::DateTime now);

struct GachaBadge {
  static bool HasBadge();
  // Emits the state now, then each change. `clock` is the server's time.
  static rx::Observable<bool> ObserveBadge(const rx::Observable<engine::DateTime>& clock);
};

}  // namespace economy
