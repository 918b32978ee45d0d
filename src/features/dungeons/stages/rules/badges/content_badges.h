// For each kind of content, whether there is something to do there now. dungeon_type.cpp says which has which.

#pragma once

namespace pmaster {
class Contents;
}

namespace dungeons {

bool HasTries(const pmaster::Contents& contents);
bool HasTriesToday(const pmaster::Contents& contents);  // in the area of today's weekday
bool HasTriesInAnyArea(const pmaster::Contents& contents);
bool HasEntryItem(const pmaster::Contents& contents);
bool HasHeroRun(const pmaster::Contents& contents);
bool HasArenaTryOrReward(const pmaster::Contents& contents);
bool CanClimbOrSweepTower(const pmaster::Contents& contents);
bool CanClimbTowerExtra(const pmaster::Contents& contents);
bool CanPlayTimeAttack(const pmaster::Contents& contents);

}  // namespace dungeons
