// The conditions for opening a guild dungeon.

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
  std::string GetConditionText() const override;  // one line per condition that isn't met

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
