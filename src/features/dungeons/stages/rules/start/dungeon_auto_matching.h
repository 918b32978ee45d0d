// The search for partners for one stage, read from the party when asked.

#pragma once

#include "features/dungeons/stages/rules/start/dungeon_battle_start_check.h"

namespace dungeons {

enum class DungeonAutoMatchingStatus { None, AutoMachingNotJoin, AutoMachingJoined };

class DungeonAutoMatching {
 public:
  DungeonAutoMatching(StartCheckPtr startCheck, uint32_t stageId)
      : startCheck(std::move(startCheck)), stageId(stageId) {}

  // The time since `startAt`, in Unix seconds, as "01 : 05 : 09".
  static std::string WaitingTimeText(int64_t startAt);

  uint32_t StageId() const { return stageId; }
  DungeonAutoMatchingStatus CurrentAutoMatchingStatus() const;
  std::string TimeText() const;  // empty while the stage isn't being matched
  bool CanToggle() const;        // alone, or as the leader of a party of four

 private:
  StartCheckPtr startCheck;
  uint32_t stageId;
};

}  // namespace dungeons
