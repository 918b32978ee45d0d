// The conditions for entering a time attack of the tower extra: its dates, job levels and combat power.

#pragma once

namespace app {
class StoredContext;
}
namespace pmaster {
class ContentsAncientTowerEx;
}

namespace dungeons {

class DungeonTowerExtraTimeAttackBattlePlayable {
 public:
  // Players who have set a time may still enter after outgrowing the level range.
  DungeonTowerExtraTimeAttackBattlePlayable(const app::StoredContext& stored,
                                            const pmaster::ContentsAncientTowerEx& terms)
      : stored(stored), terms(terms) {}

  bool CanPlayable() const { return CanPlayableTime() && CanPlayableLv() && CanPlayableCp(); }
  bool CanPlayableTime() const;  // while its ranking is open
  bool CanPlayableLv() const;
  bool CanPlayableCp() const;

 private:
  bool HasClearTime() const;

  const app::StoredContext& stored;
  const pmaster::ContentsAncientTowerEx& terms;
};

}  // namespace dungeons
