#include "features/dungeons/stages/start/dungeon_refresh.h"

#include "app/stored_data/stored_context.h"
#include "engine/rx/operators.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/dungeons/stages/rules/time/dungeon_clock.h"

namespace dungeons {

rx::Observable<rx::Unit> ObserveStartConditions() {
  return DungeonClock::ClockObservable()
      .Merge(app::StoredContext::Instance().ObserveStoredDataDelta().AsUnit())
      .Merge(DungeonParty::ObserveState().Skip(1));
}

}  // namespace dungeons
