// One guild dungeon: the bosses of an area's stages of one difficulty. A guild must defeat them one after the other
// before the raid's time is over. The object shows the state of one reply; each reply creates new objects.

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
std::string DifficultyNameOf(const pmaster::GuildDungeon& row);  // "Very hard"

class DungeonGuildBossGroup {
 public:
  using Status = DungeonGuildBossGroupStatus;
  using Size = DungeonGuildBossSizeType;

  // `stages` are sorted from the small boss to the large one. `area` has the opening hours and the event.
  DungeonGuildBossGroup(const pmaster::GuildDungeon& row, const std::vector<dungeons::StagePtr>& stages,
                        const dungeons::AreaAccess& area, const proto::GuildDungeonTop& top);

  uint32_t Id() const;
  std::string GetName() const;                          // "The old mine (Hard)"
  uint32_t RaidId() const { return record.raid_id(); }  // 0: none is open
  Status GetBossGroupStatus() const { return status; }
  const dungeons::DungeonTimer& Timer() const { return timer; }  // of the raid; expired if there is none
  bool IsRaidRunning() const { return status == Status::Challenging && timer.RemainTime() > engine::TimeSpan(); }
  const dungeons::LockPtr& Lock() const { return lock; }
  const dungeons::StartCheckPtr& BattleStartCheck() const { return startCheck; }

  DungeonGuildBossStatus GetBossStatusBySize(Size size) const;
  const dungeons::StagePtr& ViewDungeonStage() const;  // of the next boss
  bool IsGiveup() const;
  bool IsShowBadge() const;  // the dungeon can be opened and wasn't cleared this week

  // ---- resets: for moon sand a cleared dungeon can be fought again
  static constexpr uint32_t kDailyMaxResetCount = 1;
  uint32_t DailyResetCount() const;
  uint32_t ResetPrice() const;           // without boosts
  bool IsEnableResetPermission() const;  // depends on the player's role and the guild's setting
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

// Returns the price with a boost, or unchanged without one.
uint64_t BoostedResetPrice(uint64_t price, const pmaster::Boost* boost);

}  // namespace guild
