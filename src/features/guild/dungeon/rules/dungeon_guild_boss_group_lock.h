// What a guild dungeon asks of the guild and of the player before it can be opened.

#pragma once

#include <vector>

#include "features/common/unlocks/rules/lock.h"

namespace pmaster {
class GuildDungeon;
}

namespace guild {

class DungeonGuildBossGroupLock : public common::ILock {
 public:
  struct Guild {
    uint32_t level = 0, towerLevel = 0;
    std::vector<uint32_t> clearedDungeonIds = {};
  };

  DungeonGuildBossGroupLock(const pmaster::GuildDungeon& row, uint32_t minJobLv, Guild guild);

  bool IsUnlocked() const override;
  std::string GetConditionText() const override;  // a line for each condition that isn't met

 private:
  bool IsFailureGuildLv() const;
  bool IsFailureGuildTowerLv() const;
  bool IsFailureJobLv() const;
  bool IsFailurePreviousDungeon() const;

  const pmaster::GuildDungeon& row;
  uint32_t minJobLv;
  Guild guild;
};

}  // namespace guild
