// Who may enter a time attack of the tower extra, and when.

#pragma once

#include <cstdint>

namespace pmaster {
class ContentsAncientTowerEx;
}

namespace dungeons {

class DungeonTowerExtraTimeAttackBattlePlayable {
 public:
  // A player who has set a time keeps entering after outgrowing the level range.
  DungeonTowerExtraTimeAttackBattlePlayable(const pmaster::ContentsAncientTowerEx& terms, bool hasClearTime)
      : terms(terms), hasClearTime(hasClearTime) {}

  bool CanPlayable() const { return CanPlayableTime() && CanPlayableLv() && CanPlayableCp(); }
  bool CanPlayableTime() const;  // while its ranking is open
  bool CanPlayableLv() const;
  bool CanPlayableCp() const;

 private:
  const pmaster::ContentsAncientTowerEx& terms;
  bool hasClearTime;
};

}  // namespace dungeons
