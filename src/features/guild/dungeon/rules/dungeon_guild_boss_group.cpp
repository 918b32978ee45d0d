#include "features/guild/dungeon/rules/dungeon_guild_boss_group.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "engine/values/rounding.h"
#include "features/guild/dungeon/rules/dungeon_guild_boss_group_lock.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "master/enumeration_texts.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/area.pb.h"
#include "pmaster/guild.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_system.pb.h"

namespace guild {

using app::AppDateTime;
using engine::DateTime;

namespace {

// None for "0", which means never, and for dates of other weeks, as all dungeons are reset each Monday.
std::optional<DateTime> DateOfThisWeek(const std::string& text) {
  const auto date = text == "0" ? std::nullopt : AppDateTime::TryParseDateTime(text);
  return date && app::IsSameWeekdate(*date, AppDateTime::Now()) ? date : std::nullopt;
}

std::vector<DungeonGuildBoss> MakeBosses(const std::vector<dungeons::StagePtr>& stages,
                                         const google::protobuf::Map<uint32_t, uint32_t>& statuses) {
  std::vector<DungeonGuildBoss> bosses;
  for (const auto& stage : stages) {
    const auto size = static_cast<DungeonGuildBossSizeType>(std::min<size_t>(bosses.size(), 3));
    const auto status = statuses.find(stage->Id());
    bosses.push_back({stage, size, static_cast<DungeonGuildBossStatus>(status == statuses.end() ? 0 : status->second)});
  }
  std::ranges::stable_sort(bosses, {}, [](const DungeonGuildBoss& boss) { return boss.dungeonStage->Id(); });
  return bosses;
}

bool HasStatus(const std::vector<DungeonGuildBoss>& bosses, DungeonGuildBossStatus status) {
  return std::ranges::count(bosses, status, &DungeonGuildBoss::status) > 0;
}

// A cleared dungeon opens the next one: for good after the first time, otherwise for this week.
DungeonGuildBossGroupLock::Guild GuildOf(const proto::GuildDungeonTop& top) {
  DungeonGuildBossGroupLock::Guild guild{top.guild_lv(), top.guild_tower_lv()};
  for (const auto& [id, raid] : top.guild_dungeon_raid()) {
    const auto& record = raid.guild_dungeon();
    if (record.is_once_cleared() != 0 || DateOfThisWeek(record.last_clear_at())) guild.clearedDungeonIds.push_back(id);
  }
  return guild;
}

}  // namespace

std::string AreaNameOf(const pmaster::GuildDungeon& row) {
  return master::MasterUtil::GetText(master::Find<pmaster::Area>(row.area_id())->text_name());
}

std::string DifficultyNameOf(const pmaster::GuildDungeon& row) {
  return master::Localize(proto::EnumGroup::Difficulty, row.difficulty());
}

DungeonGuildBossGroup::DungeonGuildBossGroup(const pmaster::GuildDungeon& row,
                                             const std::vector<dungeons::StagePtr>& stages,
                                             const dungeons::AreaAccess& area, const proto::GuildDungeonTop& top)
    : row(row), resetPermission(top.guild().dungeon_reset_type()) {
  const auto found = top.guild_dungeon_raid().find(row.id());
  const auto& raid = found == top.guild_dungeon_raid().end() ? proto::GuildDungeon::default_instance() : found->second;
  record = raid.guild_dungeon();
  bosses = MakeBosses(stages, raid.stage_list());
  status = FindStatus();
  timer = dungeons::DungeonTimer(std::vector<dungeons::TimeWindow>{
      {AppDateTime::Now(), DateOfThisWeek(record.raid_end_at()).value_or(DateTime())}});
  lock = std::make_shared<DungeonGuildBossGroupLock>(row, stages.front()->StageMaster().min_job_lv(), GuildOf(top));
  startCheck = std::make_shared<dungeons::DungeonBattleStartCheck>(dungeons::StartConditions{
      .stageLock = lock, .isActiveByParty = [] { return true; }, .playableTimer = area.timer, .eventArea = area.event});
}

DungeonGuildBossGroupStatus DungeonGuildBossGroup::FindStatus() const {
  if (IsGiveup()) return Status::Failed;
  const auto cleared = DateOfThisWeek(record.last_clear_at());
  const auto reset = DateOfThisWeek(record.last_reset_at());
  const auto end = DateOfThisWeek(record.raid_end_at());
  const auto isCleared = [](const DungeonGuildBoss& boss) { return boss.status == DungeonGuildBossStatus::Cleared; };
  if (cleared > reset && std::ranges::all_of(bosses, isCleared)) return Status::Cleared;
  if (end > reset) return end > AppDateTime::Now() ? Status::Challenging : Status::Failed;
  return Status::None;
}

uint32_t DungeonGuildBossGroup::Id() const { return row.id(); }
std::string DungeonGuildBossGroup::GetName() const { return AreaNameOf(row) + " (" + DifficultyNameOf(row) + ")"; }

DungeonGuildBossStatus DungeonGuildBossGroup::GetBossStatusBySize(Size size) const {
  const auto boss = std::ranges::find(bosses, size, &DungeonGuildBoss::size);
  if (boss == bosses.end()) return DungeonGuildBossStatus::NotRelease;
  const bool isOver = status == Status::Failed && boss->status == DungeonGuildBossStatus::Challenging;
  return isOver ? DungeonGuildBossStatus::NotRelease : boss->status;
}

const dungeons::StagePtr& DungeonGuildBossGroup::ViewDungeonStage() const {
  const auto next = std::ranges::find_if(
      bosses, [](const DungeonGuildBoss& boss) { return boss.status != DungeonGuildBossStatus::Cleared; });
  return next == bosses.end() ? bosses.front().dungeonStage : next->dungeonStage;
}

bool DungeonGuildBossGroup::IsGiveup() const { return HasStatus(bosses, DungeonGuildBossStatus::Giveup); }

bool DungeonGuildBossGroup::IsShowBadge() const {
  return record.raid_id() == 0 && !DateOfThisWeek(record.last_clear_at()) && lock->IsUnlocked();
}

// ---- resets

uint32_t DungeonGuildBossGroup::DailyResetCount() const {
  return app::IsSameAppdate(record.last_reset_at(), AppDateTime::Now()) ? record.reset_count() : 0;
}

uint32_t DungeonGuildBossGroup::ResetPrice() const { return row.reset_price(); }

bool DungeonGuildBossGroup::IsEnableResetPermission() const {
  const auto setting = static_cast<net::DungeonGuildDungeonResetPermission>(resetPermission);
  return setting == net::DungeonGuildDungeonResetPermission::Everyone ||
         MayResetDungeons(GuildUtils::OwnRole(), setting);
}

bool DungeonGuildBossGroup::IsEnableResetButton() const {
  return status == Status::Cleared && DailyResetCount() < kDailyMaxResetCount && IsEnableResetPermission() &&
         lock->IsUnlocked();
}

uint64_t BoostedResetPrice(uint64_t price, const pmaster::Boost* boost) {
  return engine::TruncateTo<uint64_t>(static_cast<float>(price) * (1 + (boost ? boost->op_value() : 0)));
}

}  // namespace guild
