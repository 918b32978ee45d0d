// The towers: an area whose stages are its floors, climbed one after the other. In the first tower the player may sweep
// the cleared ones for rewards once a game day. A time attack also keeps the best time of each floor.

#pragma once

#include "features/dungeons/stages/rules/dungeon_base_finder.h"

namespace dungeons {

enum class DungeonTowerFloorStatus { Lock, Challenging, Cleared };

struct DungeonTowerFloor {
  StagePtr stage;
  uint32_t number;  // counted from 1
  DungeonTowerFloorStatus status;
};

struct DungeonTower {
  static constexpr size_t kFloorsOfBackground = 5;
  explicit DungeonTower(Dungeon dungeon);

  const DungeonTowerFloor& CurrentFloor() const;  // the floor at which the screen opens

  Dungeon dungeon;
  std::vector<DungeonTowerFloor> floors;  // from the top
  uint32_t arrivedFloorNumber;            // the next one to challenge; one above the top when all are cleared
  std::vector<uint32_t> backgrounds;      // the map of each five floors, from the top; none for the rest of them
};

// The floor's number; 0 for a stage that is no floor.
uint32_t TowerFloorNumber(uint32_t stageId);
// The next floor to challenge.
uint32_t NextTowerFloorNumber(uint32_t contentsId);

// Whether the tower can be swept now, by the player's last sweep.
class DungeonTowerSweepStartCheck {
 public:
  explicit DungeonTowerSweepStartCheck(const DungeonTower& tower);

  bool IsSwept() const { return SweptCount() > 0; }  // today
  bool IsPossibleSweep() const { return arrivedFloorNumber > 1 && SweptCount() < maxCount; }
  std::string ConditionText() const;

 private:
  uint32_t SweptCount() const;  // today

  uint32_t contentsId, arrivedFloorNumber, maxCount;
};

// Makes a floor's stage, whose reward list ends with those of a sweep.
StagePtr MakeTowerStage(const pmaster::Stage& row, DungeonStage::Parts parts);
// Makes a start check that refuses floors above the next one.
StartCheckPtr MakeTowerStartCheck(const pmaster::Stage& stage, const StartConditions& conditions);
// The same, and it refuses players outside the ranking's dates or the range of levels or power.
StartCheckPtr MakeTimeAttackStartCheck(const pmaster::Stage& stage, const StartConditions& conditions);

// The player's best in milliseconds; 0 for none.
uint32_t FastestClearTime(uint32_t contentsId, uint32_t stageId);

}  // namespace dungeons
