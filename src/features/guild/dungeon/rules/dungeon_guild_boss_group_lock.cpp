#include "features/guild/dungeon/rules/dungeon_guild_boss_group_lock.h"

#include <algorithm>

#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "features/guild/dungeon/rules/dungeon_guild_boss_group.h"
#include "master/look_up.h"
#include "pmaster/guild.pb.h"

namespace guild {

using app::Term;

DungeonGuildBossGroupLock::DungeonGuildBossGroupLock(const pmaster::GuildDungeon& row, uint32_t minJobLv, Guild guild)
    : row(row), minJobLv(minJobLv), guild(std::move(guild)) {}

bool DungeonGuildBossGroupLock::IsFailureGuildLv() const { return guild.level < row.guild_lv(); }
bool DungeonGuildBossGroupLock::IsFailureGuildTowerLv() const { return guild.towerLevel < row.guild_tower_lv(); }
bool DungeonGuildBossGroupLock::IsFailureJobLv() const {
  return app::MaxJobLv(app::StoredContext::Instance()) < minJobLv;
}
bool DungeonGuildBossGroupLock::IsFailurePreviousDungeon() const {
  return row.previous_dungeon_id() != 0 && std::ranges::count(guild.clearedDungeonIds, row.previous_dungeon_id()) == 0;
}

bool DungeonGuildBossGroupLock::IsUnlocked() const {
  return !IsFailureGuildLv() && !IsFailureGuildTowerLv() && !IsFailureJobLv() && !IsFailurePreviousDungeon();
}

std::string DungeonGuildBossGroupLock::GetConditionText() const {
  std::string lines;
  const auto add = [&lines](const std::string& line) { lines += (lines.empty() ? "" : "\n") + line; };
  if (IsFailureGuildLv()) add(Term("Lock/ConditionGuildLv", row.guild_lv()));
  if (IsFailureGuildTowerLv()) add(Term("Lock/ConditionGuildGuardTowerLv", row.guild_tower_lv()));
  if (IsFailureJobLv()) add(Term("Lock/ConditionJobLv", minJobLv));
  if (IsFailurePreviousDungeon()) {
    if (const auto previous = master::Find<pmaster::GuildDungeon>(row.previous_dungeon_id()))
      add(Term("Lock/ConditionPreviousStage", AreaNameOf(*previous), DifficultyNameOf(*previous)));
  }
  return lines;
}

}  // namespace guild
