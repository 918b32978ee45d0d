// Practice battles between guilds. Random matching finds any guild that is ready, but rooms are for players who know
// the password. The battle runs on the war server (world/war), like any other war.

#include "world/handlers/gvg/practice.h"

#include <algorithm>
#include <array>

#include "app/clock/app_date_time.h"
#include "engine/random/random.h"
#include "features/gvg/practice/rules/training_conditions.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/guilds.h"
#include "net/errors/api_error_code.h"
#include "pmaster/gvg.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/gvg.pb.h"
#include "world/database.h"
#include "world/handlers/guild/deputies.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/gvg/wars.h"
#include "world/notices.h"
#include "world/people.h"
#include "world/periods.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

using Code = net::ApiErrorCode::Code;
using Entry = pmisc::GvgPracticeMatching;
using Battle = pmisc::GvgPracticeBattle;

constexpr uint32_t kWaiting = 0, kArranged = 1, kTimedOut = 90;  // states of an entry
constexpr int kSecondsToBattle = 120;
constexpr int kRoomAge = 300;  // of the sample rooms, which always wait

// The conditions that a room can have.
constexpr uint32_t kMatchTimes[] = {15, 30, 60};  // minutes
constexpr uint32_t kMemberLimits[] = {5, 10, 20};
constexpr uint32_t kPowers[] = {0, 100'000, 200'000, 500'000};

auto& Entries(Request& request) { return *request.Shared<pmisc::GvgPracticeMatchingList>().mutable_list(); }
auto& PracticeBattles(Request& request) { return *request.Shared<pmisc::GvgPracticeBattleList>().mutable_list(); }

bool IsArrangedByPlayers(Request& request, uint64_t guildId) {
  return IsUpToPlayers(request, guildId, guild::GuildRight::ArrangePractice);
}

// Returns what players have entered their guild for. The sample rooms of bots have no date.
Entry* EntryOf(Request& request, uint64_t guildId) {
  auto& entries = Entries(request);
  const auto found = std::ranges::find_if(
      entries, [=](const Entry& entry) { return entry.guild_id() == guildId && !entry.entry_at().empty(); });
  return found == entries.end() ? nullptr : &*found;
}

bool IsOver(const Battle& battle) { return battle.status() >= kPracticeFinished; }

engine::DateTime EndOf(const Battle& battle) {
  return app::AppDateTime::ParseDateTime(battle.start_battle_date()).AddMinutes(battle.match_time());
}

// Players fight one battle at a time. Bots are always ready for another one.
bool IsBusy(Request& request, uint64_t guildId) {
  const Battle* const battle = PracticeBattleOf(request, guildId);
  return battle && !IsOver(*battle) && request.Now() <= EndOf(*battle) && IsPlayed(request, guildId);
}

// Returns the room in which a guild waits for a challenger; null if it has none. While players arrange nothing, the
// guild's sample room is open.
const Entry* RoomOf(Request& request, uint64_t guildId) {
  const Entry* const entry = EntryOf(request, guildId);
  const auto& samples = request.World().database.SampleShared().Read<pmisc::GvgPracticeMatchingList>().list();
  const auto sample = std::ranges::find(samples, guildId, &Entry::guild_id);
  if ((!entry && sample == samples.end()) || IsBusy(request, guildId)) return nullptr;
  if (!IsArrangedByPlayers(request, guildId)) return sample == samples.end() ? nullptr : &*sample;
  return entry && entry->is_room_owner() != 0 && entry->status() == kWaiting ? entry : nullptr;
}

void RemoveEntry(Request& request, uint64_t guildId) {
  auto& entries = Entries(request);
  entries.erase(std::remove_if(entries.begin(), entries.end(), [=](auto& each) { return each.guild_id() == guildId; }),
                entries.end());
}

Entry& Enter(Request& request, uint64_t guildId) {
  Require(!master::GvgBattleFieldMaster::All(request.Number("gvg_id")).empty(), "that war has no battle field");
  RemoveEntry(request, guildId);
  Entry& entry = *Entries(request).Add();
  entry.set_guild_id(guildId);
  entry.set_gvg_id(request.Number("gvg_id"));
  entry.set_entry_at(request.Date());
  return entry;
}

void TellOfBattle(Request& request, uint64_t guildId, uint64_t opponentId) {
  const auto* const opponent = FindGuild(request, opponentId);
  if (!opponent) return;
  for (const uint64_t id : OtherMemberIds(request, guildId))
    TellOf(request, proto::PushNotificationGenericType::GvgPracticeBattleReserve, opponent->name(), id);
}

// Plans a battle, and notes it in the entries of both guilds.
void Arrange(Request& request, Entry& entry, uint64_t otherGuildId) {
  const auto fields = master::GvgBattleFieldMaster::All(entry.gvg_id());
  Battle& battle = *PracticeBattles(request).Add();
  battle.set_id(request.NewId());
  battle.set_gvg_id(entry.gvg_id());
  battle.set_status(kPracticePlanned);
  battle.set_battle_field_id(fields.front()->id());
  battle.set_start_battle_date(request.Date(kSecondsToBattle));
  battle.set_power(entry.power());
  battle.set_member_limit(entry.member_limit());
  battle.set_match_time(entry.match_time() == 0 ? 15 : entry.match_time());
  battle.set_guild1_id(entry.guild_id());
  battle.set_guild2_id(otherGuildId);
  for (Entry* const each : {&entry, EntryOf(request, otherGuildId)}) {
    if (!each) continue;
    each->set_status(kArranged);
    each->set_matching_at(request.Date());
    each->set_gvg_practice_battle_id(battle.id());
  }
  TellOfBattle(request, entry.guild_id(), otherGuildId);
  TellOfBattle(request, otherGuildId, entry.guild_id());
}

// Guilds that didn't come to the battle must wait after its end, which may be early.
void HoldBack(Request& request, const Battle& missed, std::span<const uint64_t> absentGuilds) {
  for (const uint64_t guildId : absentGuilds) {
    if (!IsArrangedByPlayers(request, guildId)) continue;
    auto& guild = GuildById(request, guildId);
    guild.set_gvg_practice_penalty_type(proto::GvgPracticePenaltyType::NotParticipated);
    guild.set_gvg_practice_limit_at(app::AppDateTime::GetUtcHexText(std::min(EndOf(missed), request.Now())));
  }
}

// After half an hour an entry expires and can't be cancelled any more.
double MostSecondsToWait() {
  return 60 * master::MasterUtil::GetConstantValue<double>("gvg_matching_valid_minutes", 30);
}

// Applies what has happened since the last request: an expired entry, the end of a battle.
void Progress(Request& request, uint64_t guildId) {
  Entry* const entry = EntryOf(request, guildId);
  if (entry) LimitDate(request, *entry->mutable_entry_at());
  if (entry && entry->status() == kWaiting &&
      request.Now() >= app::AppDateTime::ParseDateTime(entry->entry_at()).AddSeconds(MostSecondsToWait()))
    entry->set_status(kTimedOut);
  Battle* const battle = PracticeBattleOf(request, guildId);
  if (!battle || IsOver(*battle)) return;
  LimitDate(request, *battle->mutable_start_battle_date(), kSecondsToBattle);
  if (request.Now() <= EndOf(*battle)) return;
  if (battle->status() == kPracticePlanned)
    HoldBack(request, *battle, std::array{battle->guild1_id(), battle->guild2_id()});
  battle->set_status(kPracticeFinished);
  RemoveEntry(request, guildId);
}

// Returns a random guild that takes any opponent, as its players look for one, too, or arrange nothing. 0 if none is
// ready.
uint64_t AnyOpponentFor(Request& request, uint64_t guildId) {
  std::vector<uint64_t> others;
  for (const auto& guild : request.Shared<proto::GuildSummaryList>().guilds()) {
    const uint64_t id = guild.guild_id();
    if (id == guildId) continue;
    Progress(request, id);
    const Entry* const entry = EntryOf(request, id);
    const bool isLooking = entry && entry->status() == kWaiting && entry->is_room_owner() == 0;
    if (!IsBusy(request, id) && (isLooking || !IsArrangedByPlayers(request, id))) others.push_back(id);
  }
  return others.empty() ? 0 : others[static_cast<size_t>(request.Random().Next(static_cast<int>(others.size())))];
}

void AddChoices(google::protobuf::RepeatedPtrField<proto::GvgPracticeChoiceList>& list,
                std::span<const uint32_t> values) {
  for (const uint32_t value : values) list.Add()->set_id(std::to_string(value));
}

proto::GvgPracticeInfo Top(Request& request) {
  const uint64_t own = GuildOfPlayer(request).id();
  Progress(request, own);
  proto::GvgPracticeInfo reply;
  if (const Entry* const entry = EntryOf(request, own)) *reply.mutable_gvg_practice_matching() = *entry;
  if (const Battle* const battle = PracticeBattleOf(request, own)) {
    *reply.mutable_gvg_practice_battle() = *battle;
    const auto* const first = FindGuild(request, battle->guild1_id());
    const auto* const second = FindGuild(request, battle->guild2_id());
    if (first && second) {
      *reply.mutable_guild1_info() = *first;
      *reply.mutable_guild2_info() = *second;
    }
  }
  for (const auto& guild : request.Shared<proto::GuildSummaryList>().guilds()) {
    const Entry* const room = guild.guild_id() == own ? nullptr : RoomOf(request, guild.guild_id());
    if (!room) continue;
    auto& shown = *reply.add_gvg_practice_nominate_list();
    *shown.mutable_guild_info() = guild;
    auto& entry = *shown.mutable_gvg_practice_matching() = *room;
    if (!entry.password().empty()) entry.set_password(gvg::kHiddenPassword);
    if (entry.entry_at().empty()) entry.set_entry_at(request.Date(-kRoomAge));
  }
  AddChoices(*reply.mutable_match_time_list(), kMatchTimes);
  AddChoices(*reply.mutable_member_limit_list(), kMemberLimits);
  AddChoices(*reply.mutable_power_list(), kPowers);
  reply.add_waiting_minutes(1);
  reply.add_waiting_minutes(5);
  return reply;
}

uint32_t ChoiceOf(const Request& request, const char* name, std::span<const uint32_t> offered) {
  const uint32_t value = request.Number(name);
  Require(std::ranges::count(offered, value) > 0, "'" + std::string(name) + "' isn't offered");
  return value;
}

proto::GvgPracticeInfo Apply(Request& request) {
  const uint64_t own = GuildOfPlayer(request).id();
  if (!HasRight(request, guild::GuildRight::ArrangePractice)) Refuse(Code::GuildPermissionError);
  if (IsBusy(request, own)) Refuse(Code::GvgPracticeEntryOpponentDecidedError);
  Progress(request, own);
  const Entry* const entered = EntryOf(request, own);
  Require(!entered || entered->status() != kWaiting, "another deputy has just entered the guild");

  const uint64_t challenged = request.Has("match_guild_id") ? request.Id("match_guild_id") : 0;
  if (challenged != 0) {
    const Entry* const found = challenged == own ? nullptr : RoomOf(request, challenged);
    if (!found || found->password() != request.Text("password")) Refuse(Code::GvgPracticeError);
    const Entry room = *found;
    Entry& entry = Enter(request, own);
    entry.set_power(room.power());
    entry.set_member_limit(room.member_limit());
    entry.set_match_time(room.match_time());
    Arrange(request, entry, challenged);
  } else if (request.Has("description")) {
    Entry& entry = Enter(request, own);
    entry.set_is_room_owner(1);
    entry.set_description(request.Text("description"));
    entry.set_password(request.Text("password"));
    entry.set_power(ChoiceOf(request, "power", kPowers));
    entry.set_member_limit(ChoiceOf(request, "member_limit", kMemberLimits));
    entry.set_match_time(ChoiceOf(request, "match_time", kMatchTimes));
  } else {
    const uint64_t opponent = AnyOpponentFor(request, own);
    Entry& entry = Enter(request, own);
    if (opponent != 0) Arrange(request, entry, opponent);
  }
  return Top(request);
}

proto::GvgPracticeInfo Cancel(Request& request) {
  const uint64_t own = GuildOfPlayer(request).id();
  if (!HasRight(request, guild::GuildRight::ArrangePractice)) Refuse(Code::GuildPermissionError);
  const Entry* const entry = EntryOf(request, own);
  if (!entry) Refuse(Code::GvgPracticeVoteNotFound);  // another deputy has just cancelled it
  if (entry->status() != kWaiting) Refuse(Code::GvgPracticeEntryOpponentDecidedError);
  RemoveEntry(request, own);
  return Top(request);
}

proto::GvgHistoryList PracticeHistory(Request& request) {
  const uint64_t guild = request.Id("guild_id");
  const auto war = master::GvgMaster::FindByType(proto::GvgType::Practice);
  proto::GvgHistoryList reply;
  for (const auto& battle : request.Shared<proto::GvgHistoryList>().list()) {
    const auto field = master::Find<pmaster::GvgBattleField>(battle.battle_field_id());
    const bool isOurs = battle.guild1_id() == guild || battle.guild2_id() == guild;
    if (isOurs && field->gvg_id() == war->id()) *reply.add_list() = WithGuilds(request, battle);
  }
  LatestFirst(reply);
  return reply;
}

const Routes practiceRoutes = {{"/gvg/practice/top", Top},
                               {"/gvg/practice/entry", Apply},
                               {"/gvg/practice/cancel", Cancel},
                               {"/gvg/practice/history/list", PracticeHistory}};

}  // namespace

Battle* PracticeBattleOf(Request& request, uint64_t guildId) {
  Battle* last = nullptr;
  for (Battle& battle : PracticeBattles(request))
    if (battle.guild1_id() == guildId || battle.guild2_id() == guildId) last = &battle;
  return last;
}

void FinishPractice(Request& request, uint64_t battleId, std::span<const uint64_t> absentGuilds) {
  auto& battles = PracticeBattles(request);
  const auto battle = std::ranges::find(battles, battleId, &Battle::id);
  if (battle == battles.end()) return;
  battle->set_status(kPracticeFinished);
  HoldBack(request, *battle, absentGuilds);
}

void CallOffLostPractice(Request& request) {
  const auto isLost = [&request](uint64_t guildId) { return !FindGuild(request, guildId); };
  for (Battle& battle : PracticeBattles(request)) {
    const bool isAhead = battle.status() < kPracticeFought && request.Now() <= EndOf(battle);
    if (!isAhead || (!isLost(battle.guild1_id()) && !isLost(battle.guild2_id()))) continue;
    battle.set_status(kPracticeCalledOff);
    for (const uint64_t guildId : {battle.guild1_id(), battle.guild2_id()}) {
      RemoveEntry(request, guildId);
      for (const uint64_t id : MemberIds(request, guildId))
        TellOf(request, proto::PushNotificationGenericType::GvgPracticeBattleForceCancel, "", id);
    }
  }
  auto& entries = Entries(request);
  entries.erase(
      std::remove_if(entries.begin(), entries.end(), [&](const Entry& entry) { return isLost(entry.guild_id()); }),
      entries.end());
}

}  // namespace world
