// Guild dungeons: guilds open them, defeat one boss after another, give up or reset them. Each week they start anew.

#include "world/handlers/guild/guild_dungeons.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "features/guild/dungeon/rules/dungeon_guild_boss_group.h"
#include "master/look_up.h"
#include "master/queries/boosts.h"
#include "master/queries/dungeons.h"
#include "net/api/guild_api.h"
#include "pmaster/guild.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "world/handlers/guild/donations.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/histories.h"
#include "world/notices.h"
#include "world/people.h"
#include "world/referee/raids.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

using app::AppDateTime;
using net::ApiErrorCode;
using Status = proto::GuildDungeonStatus;

constexpr char kNever[] = "0";

bool HasPassed(Request& request, const std::string& date) { return AppDateTime::IsAfterEq(request.Now(), date); }

void EndRaid(Request& request, pmisc::GuildDungeon& record) {
  CloseRaid(request, record.raid_id());
  record.set_raid_id(0);
}

// Returns the guild's record of a dungeon, after ending a raid or week that is over.
pmisc::GuildDungeon& RecordOf(Request& request, uint64_t guildId, uint32_t dungeonId) {
  auto& all = *request.Shared<pmisc::GuildDungeonList>().mutable_list();
  auto found = std::ranges::find_if(
      all, [=](const auto& each) { return each.guild_id() == guildId && each.guild_dungeon_id() == dungeonId; });
  auto& record = found == all.end() ? *all.Add() : *found;
  if (!app::IsSameWeekdate(record.last_update_at(), request.Now())) {
    EndRaid(request, record);
    record.set_guild_id(guildId);
    record.set_guild_dungeon_id(dungeonId);
    record.set_last_clear_stage_id(0);
    record.set_stage_status(Status::Init);
    record.set_raid_end_at(kNever);
    if (record.last_reset_at().empty()) record.set_last_reset_at(kNever);
    if (record.last_clear_at().empty()) record.set_last_clear_at(kNever);
    record.set_last_update_at(request.Date());
  }
  if (record.raid_id() != 0 && HasPassed(request, record.raid_end_at())) EndRaid(request, record);
  return record;
}

master::List<pmaster::Stage> StagesOf(const pmaster::GuildDungeon& row) {
  return master::SortedBy<&pmaster::Stage::id>(
      master::AllWith<&pmaster::Stage::area_id, &pmaster::Stage::difficulty>(row.area_id(), row.difficulty()));
}

bool IsCleared(const pmisc::GuildDungeon& record, const pmaster::GuildDungeon& row) {
  return record.last_clear_stage_id() == StagesOf(row).back()->id();
}

const pmaster::Stage& NextStage(const pmisc::GuildDungeon& record, const pmaster::GuildDungeon& row) {
  return Existing(master::First(master::Rows<pmaster::Stage>(StagesOf(row)),
                                [&record](const auto& stage) { return stage.id() > record.last_clear_stage_id(); }));
}

// Bosses are fought in order.
proto::GuildDungeon StateOf(Request& request, uint64_t guildId, const pmaster::GuildDungeon& row) {
  proto::GuildDungeon state;
  const auto& record = *state.mutable_guild_dungeon() = RecordOf(request, guildId, row.id());
  state.set_battle_start(record.raid_id() != 0);
  if (record.raid_id() != 0) state.set_entry_cnt(static_cast<uint32_t>(FirstAttackers(request, guildId).size()));
  uint32_t next = record.stage_status() == Status::Retire ? Status::Retire
                  : record.raid_id() != 0                 ? Status::Progress
                                                          : Status::Open;
  for (const auto* stage : StagesOf(row)) {
    const bool isCleared = stage->id() <= record.last_clear_stage_id();
    (*state.mutable_stage_list())[stage->id()] =
        isCleared ? uint32_t{Status::Clear} : std::exchange(next, Status::Init);
  }
  return state;
}

// Only the leader may reset dungeons while the guild has chosen no setting.
net::DungeonGuildDungeonResetPermission ResetSettingOf(const pmisc::Guild& guild) {
  using Setting = net::DungeonGuildDungeonResetPermission;
  return guild.dungeon_reset_type() == 0 ? Setting::Master : static_cast<Setting>(guild.dungeon_reset_type());
}

proto::GuildDungeonTop TopOf(Request& request, uint64_t guildId) {
  proto::GuildDungeonTop top;
  const auto& summary = *FindGuild(request, guildId);
  top.set_guild_id(guildId);
  top.set_guild_lv(summary.lv());
  top.set_guild_member_cnt(summary.member_count());
  auto& guild = *top.mutable_guild() = GuildById(request, guildId);
  guild.set_dungeon_reset_type(static_cast<uint32_t>(ResetSettingOf(guild)));
  top.set_guild_tower_lv(1);
  for (const auto& facility : request.Shared<pmisc::GuildFacilityList>().list()) {
    if (facility.guild_id() == guildId && facility.master_id() == proto::GuildFacilityType::Watchtower)
      top.set_guild_tower_lv(facility.level());
  }
  for (const auto* row : master::MasterRepository::Get<pmaster::GuildDungeon>())
    (*top.mutable_guild_dungeon_raid())[row->id()] = StateOf(request, guildId, *row);
  return top;
}

proto::GuildDungeonTop ShowDungeons(Request& request) { return TopOf(request, GuildOfPlayer(request).id()); }

const pmaster::GuildDungeon& NamedDungeon(Request& request) {
  return Existing(master::Find<pmaster::GuildDungeon>(request.Number("guild_dungeon_id")));
}

bool IsMember(Request& request) {
  return request.Data().guild_info().guild_member_role() == proto::GuildMemberRole::Member;
}

// ---- what a guild does

void TellMatesOfDungeon(Request& request, uint64_t guildId, proto::PushNotificationGenericType::Enum deed,
                        uint32_t dungeonId) {
  for (const uint64_t id : OtherMemberIds(request, guildId)) TellOfGuildDungeon(request, deed, dungeonId, id);
}

proto::GuildDungeonTop OpenDungeon(Request& request) {
  const auto& guild = GuildOfPlayer(request);
  const auto& row = NamedDungeon(request);
  if (IsMember(request) && guild.dungeon_type() == uint32_t(net::DungeonGuildDungeonPermission::MasterAndSubMaster))
    RefuseInReply(ApiErrorCode::GuilDungeonOpenPermissionError);
  auto& record = RecordOf(request, guild.id(), row.id());
  if (IsCleared(record, row)) RefuseInReply(ApiErrorCode::GuildDungeonAllClear);
  if (record.raid_id() == 0) {
    record.set_raid_id(OpenRaid(request, NextStage(record, row).id()));
    record.set_stage_status(Status::Progress);
    record.set_last_open_at(request.Date());
    record.set_last_update_at(request.Date());
    // No raid lasts into the next week.
    const auto monday = app::GetLastDayOfWeek(request.Now(), engine::DayOfWeek::Monday, app::ChangeHour).AddDays(7);
    record.set_raid_end_at(
        AppDateTime::GetUtcHexText(std::min(request.Now().AddMinutes(row.time_limit()), monday.AddSeconds(-1))));
    TellMatesOfDungeon(request, guild.id(), proto::PushNotificationGenericType::GuildDungeonOpen, row.id());
  }
  return TopOf(request, guild.id());
}

proto::GuildDungeonTop GiveUpDungeon(Request& request) {
  const uint64_t guildId = GuildOfPlayer(request, guild::GuildRight::GiveUpDungeons).id();
  auto& record = RecordOf(request, guildId, NamedDungeon(request).id());
  if (record.raid_id() == 0) RefuseInReply(ApiErrorCode::GuildDungeonFinishError);
  EndRaid(request, record);
  record.set_raid_end_at(kNever);
  record.set_stage_status(Status::Retire);
  return TopOf(request, guildId);
}

bool MayReset(Request& request, const pmisc::Guild& guild) {
  const auto role = static_cast<net::GuildMemberType>(request.Data().guild_info().guild_member_role());
  return guild::MayResetDungeons(role, ResetSettingOf(guild));
}

// Each dungeon can be reset once a day.
void ResetDungeon(Request& request, const pmisc::Guild& guild, const pmaster::GuildDungeon& row) {
  auto& record = RecordOf(request, guild.id(), row.id());
  const bool hasResetToday = app::IsSameAppdate(record.last_reset_at(), request.Now());
  if (hasResetToday || !IsCleared(record, row)) RefuseInReply(ApiErrorCode::GuildDungeonAlreadyResetError);
  record.set_reset_count(1);
  record.set_last_reset_at(request.Date());
  record.set_last_clear_stage_id(0);
  record.set_raid_end_at(kNever);
  record.set_stage_status(Status::Init);
  TellMatesOfDungeon(request, guild.id(), proto::PushNotificationGenericType::GuildDungeonReset, row.id());
}

proto::GuildDungeonTop ResetDungeons(Request& request) {
  auto& guild = GuildOfPlayer(request);
  if (!MayReset(request, guild)) RefuseInReply(ApiErrorCode::GuildPermissionError);
  uint64_t total = 0;
  for (const uint32_t id : request.Numbers("guild_dungeon_id_list")) {
    const auto& row = Existing(master::Find<pmaster::GuildDungeon>(id));
    ResetDungeon(request, guild, row);
    total += row.reset_price();
  }
  const auto boosts = master::BoostMaster::GetBoosts(ToStoredContext(request.Data()),
                                                     proto::BoostSourceMain::GuildDungeonResetCost, request.Now());
  const uint64_t price = guild::BoostedResetPrice(total, boosts.empty() ? nullptr : boosts.front());
  Require(guild.moon() >= price, "the guild has too little moon sand");
  guild.set_moon(guild.moon() - price);
  return TopOf(request, guild.id());
}

// Keeps the last defeated bosses of each dungeon for GuildOfFelledBoss().
void NoteFelledBoss(Request& request, const pmisc::GuildDungeon& dungeon) {
  constexpr ptrdiff_t kMost = 5;
  auto& all = *request.Shared<pmisc::GuildDungeonHistoryList>().mutable_list();
  const auto isThere = [&dungeon](const auto& each) {
    return each.guild_id() == dungeon.guild_id() && each.guild_dungeon_id() == dungeon.guild_dungeon_id();
  };
  if (std::ranges::count_if(all, isThere) >= kMost) all.erase(std::ranges::find_if(all, isThere));
  auto& felled = *all.Add();
  felled.set_raid_id(dungeon.raid_id());
  felled.set_guild_id(dungeon.guild_id());
  felled.set_guild_dungeon_id(dungeon.guild_dungeon_id());
}

// A party's raid in the player's guild, or in a guild that has called for help. If the boss was defeated, the reply
// tells the party which boss is next.
proto::GuildDungeonTop EnterDungeon(Request& request) {
  const uint32_t raidId = request.Number("raid_id");
  const auto& all = request.Shared<pmisc::GuildDungeonList>().list();
  const auto raid = std::ranges::find(all, raidId, &pmisc::GuildDungeon::raid_id);
  if (raidId != 0 && raid != all.end() && !HasPassed(request, raid->raid_end_at()))
    return TopOf(request, raid->guild_id());

  const bool helps = request.Number("help_flag") != 0;
  const uint64_t guildId = helps ? GuildOfFelledBoss(request, raidId) : GuildOfPlayer(request).id();
  if (guildId == 0) Refuse(ApiErrorCode::GuildDungeonHelpError);
  const auto& stage = Existing(master::Find<pmaster::Stage>(request.Number("stage_id")));
  const auto& row = Existing(master::GuildDungeonMaster::FindByArea(stage.area_id(), stage.difficulty()));
  const auto& record = RecordOf(request, guildId, row.id());
  if (helps && record.raid_id() == 0) Refuse(ApiErrorCode::GuildDungeonHelpError);
  if (IsCleared(record, row)) Refuse(ApiErrorCode::GuildDungeonAllClear);
  if (record.raid_id() == 0) Refuse(ApiErrorCode::GuildDungeonFinishError);
  return TopOf(request, guildId);
}

const Routes guildDungeonRoutes = {{"/guild/dungeon/top", ShowDungeons},
                                   {"/guild/dungeon/open", OpenDungeon},
                                   {"/guild/dungeon/retire", GiveUpDungeon},
                                   {"/guild/dungeon/reset/multiple", ResetDungeons},
                                   {"/guild/dungeon/entry", EnterDungeon}};

}  // namespace

void WinGuildDungeon(Request& request, uint32_t raidId, const std::string& winner) {
  auto& all = *request.Shared<pmisc::GuildDungeonList>().mutable_list();
  const auto record = std::ranges::find(all, raidId, &pmisc::GuildDungeon::raid_id);
  if (record == all.end()) return;
  const auto& row = Existing(master::Find<pmaster::GuildDungeon>(record->guild_dungeon_id()));
  const auto& stage = NextStage(*record, row);
  const auto& reward = Existing(master::FirstWith<&pmaster::GuildDungeonReward::stage_id>(stage.id()));
  auto& guild = GuildById(request, record->guild_id());
  guild.set_dodo(guild.dodo() + reward.guild_dodo());
  GrowGuild(request, guild, reward.guild_exp());
  auto& entry = AddHistory(request, guild.id(), proto::GuildHistoryIdentityType::ClearGuildDungeon);
  entry.set_dungeon_stage_id(stage.id());
  entry.set_player_name_1(winner);

  NoteFelledBoss(request, *record);
  record->set_last_clear_stage_id(stage.id());
  if (!IsCleared(*record, row)) return record->set_raid_id(OpenRaid(request, NextStage(*record, row).id()));
  record->set_raid_id(0);
  record->set_raid_end_at(kNever);
  record->set_is_once_cleared(1);
  record->set_last_clear_at(request.Date());
}

uint64_t GuildOfFelledBoss(Request& request, uint32_t raidId) {
  const auto& felled = request.Shared<pmisc::GuildDungeonHistoryList>().list();
  const auto found = std::ranges::find(felled, raidId, &pmisc::GuildDungeonHistory::raid_id);
  return found != felled.end() && FindGuild(request, found->guild_id()) ? found->guild_id() : 0;
}

void EndLostGuildDungeons(Request& request) {
  for (auto& record : *request.Shared<pmisc::GuildDungeonList>().mutable_list())
    if (record.raid_id() != 0 && !FindGuild(request, record.guild_id())) EndRaid(request, record);
}

}  // namespace world
