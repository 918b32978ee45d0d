// One guild dungeon: the bosses of an area's stages of one difficulty, which a guild fights one after the other before
// the time of their raid is up. A group shows what one server reply told; the next reply brings new groups.

#pragma once

#include "features/dungeons/stages/rules/dungeon_area.h"
#include "proto/guild_contents.pb.h"

namespace pmaster {
class Boost;
class GuildDungeon;
}  // namespace pmaster

namespace guild {

enum class DungeonGuildBossGroupStatus { None, Challenging, Cleared, Failed };
enum class DungeonGuildBossStatus : uint32_t { NotRelease, Released, Challenging, Cleared, Giveup };
enum class DungeonGuildBossSizeType { Small, Medium, Large, None };

struct DungeonGuildBoss {
  dungeons::StagePtr dungeonStage;
  DungeonGuildBossSizeType size;
  DungeonGuildBossStatus status;
};

std::string AreaNameOf(const pmaster::GuildDungeon& row);
std::string DifficultyNameOf(const pmaster::GuildDungeon& row);  // "VERYHARD"

class DungeonGuildBossGroup {
 public:
  using Status = DungeonGuildBossGroupStatus;
  using Size = DungeonGuildBossSizeType;

  // The stages in their order: small, medium, large. The area's hours and event are those of its dungeons.
  DungeonGuildBossGroup(const pmaster::GuildDungeon& row, const std::vector<dungeons::StagePtr>& stages,
                        const dungeons::AreaAccess& area, const proto::GuildDungeonTop& top);

  uint32_t Id() const;
  std::string GetName() const;                          // "The old mine HARD"
  uint32_t RaidId() const { return record.raid_id(); }  // 0: none is open
  Status GetBossGroupStatus() const { return status; }
  const dungeons::DungeonTimer& Timer() const { return timer; }  // of the raid; over while there is none
  bool IsRaidRunning() const { return status == Status::Challenging && timer.RemainTime() > engine::TimeSpan(); }
  const dungeons::LockPtr& Lock() const { return lock; }
  const dungeons::StartCheckPtr& BattleStartCheck() const { return startCheck; }

  DungeonGuildBossStatus GetBossStatusBySize(Size size) const;
  const dungeons::StagePtr& ViewDungeonStage() const;  // that of the boss that comes next
  bool IsGiveup() const;
  bool IsShowBadge() const;  // it could be opened, and wasn't cleared this week

  // ---- a cleared dungeon can be reset for moon sand, to be fought again
  static constexpr uint32_t kDailyMaxResetCount = 1;
  uint32_t DailyResetCount() const;
  uint32_t ResetPrice() const;           // without boosts
  bool IsEnableResetPermission() const;  // by the player's role and the guild's setting
  bool IsEnableResetButton() const;

 private:
  Status FindStatus() const;

  const pmaster::GuildDungeon& row;
  pmisc::GuildDungeon record;
  uint32_t resetPermission;
  std::vector<DungeonGuildBoss> bosses;
  Status status;
  dungeons::DungeonTimer timer;
  dungeons::LockPtr lock;
  dungeons::StartCheckPtr startCheck;
};

using BossGroupPtr = std::shared_ptr<const DungeonGuildBossGroup>;

// A price in moon sand, changed by a boost or by none.
uint64_t BoostedResetPrice(uint64_t price, const pmaster::Boost* boost);

}  // namespace guild
