// For each kind of content, whether there is something to do there now. dungeon_type.cpp says which has which.

#pragma once

namespace app {
class StoredContext;
}
namespace pmaster {
class Contents;
}

namespace dungeons {

bool HasTries(const app::StoredContext& stored, const pmaster::Contents& contents);
// Whether a try is left in the area of today's weekday.
bool HasTriesToday(const app::StoredContext& stored, const pmaster::Contents& contents);
// Whether a try is left in any area, while the player counts as returning.
bool HasComebackTries(const app::StoredContext& stored, const pmaster::Contents& contents);
bool HasEntryItem(const app::StoredContext& stored, const pmaster::Contents& contents);
bool HasHeroRun(const app::StoredContext& stored, const pmaster::Contents& contents);
bool HasArenaTryOrReward(const app::StoredContext& stored, const pmaster::Contents& contents);
bool CanClimbOrSweepTower(const app::StoredContext& stored, const pmaster::Contents& contents);
bool CanClimbTowerExtra(const app::StoredContext& stored, const pmaster::Contents& contents);
bool CanPlayTimeAttack(const app::StoredContext& stored, const pmaster::Contents& contents);

}  // namespace dungeons
