/*
 * Rewrites the time left as a returning player on each tick of the dungeon clock, so that the text
 * keeps counting down.
 */
#include "features/dungeons/modes/dungeon_comeback_root_behaviour.h"

#include "features/dungeons/modes/rules/comeback_time.h"
#include "ui/texts/time_utils.h"

namespace dungeons {

void DungeonComebackRootBehaviour::Created() {
  subscriptions << DungeonClock::ClockObservable().Subscribe(
      [this](auto) { textExpired->SetText(ui::TimeUtils::RemainingTimeToText(ComebackTime::Remaining())); });
}

}  // namespace dungeons
