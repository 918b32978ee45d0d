// Holy beasts. A guild can summon one at a time.

#include "world/handlers/guild/holy_beasts.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"
#include "pmisc/guild_facility.pb.h"
#include "pmisc/raid.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_guild.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/guild/deputies.h"
#include "world/handlers/guild/donations.h"
#include "world/handlers/guild/guilds.h"
#include "world/periods.h"
#include "world/referee/raids.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

using app::AppDateTime;
using net::ApiErrorCode;

// Both the life of a new beast, set in Summon, and the span that FindRaid hands to LimitDate
// depend on this value. A beast summoned at 10:00 leaves at 16:00.
constexpr int64_t kRaidSeconds = 6 * 3600;

pmisc::HolybeastRaidList& Raids(Request& request) { return request.Shared<pmisc::HolybeastRaidList>(); }

// Returns the guild's living beast, or null. `summary` contains the time at which it leaves.
const pmisc::HolybeastRaid* FindRaid(Request& request, uint64_t guildId) {
  // The list is taken as mutable because LimitDate gets the stored `summary` itself, so even this
  // lookup may change the record.
  auto& all = *Raids(request).mutable_list();
  const auto raid = std::ranges::find(all, guildId, &pmisc::HolybeastRaid::guild_id);
  if (raid == all.end()) return nullptr;
  LimitDate(request, *raid->mutable_summary(), kRaidSeconds);
  // A raid whose time is over is reported as absent but stays in the list. Summon clears it away
  // before it adds the guild's next one.
  return AppDateTime::IsAfterEq(request.Now(), raid->summary()) ? nullptr : &*raid;
}

// Closes the matching raids first, while their ids can still be read, and then erases them from
// the list. `isOver` is asked twice about a raid, so it has to give the same answer both times and
// must not change the list.
template <class Test>
void EndRaids(Request& request, Test isOver) {
  auto& all = *Raids(request).mutable_list();
  for (const auto& raid : all)
    if (isOver(raid)) CloseRaid(request, raid.raid_id());
  all.erase(std::remove_if(all.begin(), all.end(), isOver), all.end());
}

// Null stands for "no beast" and gives a reply in which no field is set.
proto::HolyBeastInfo InfoOf(Request& request, const pmisc::HolybeastRaid* raid) {
  proto::HolyBeastInfo info;
  if (!raid) return info;
  info.set_raid_id(raid->raid_id());
  info.set_stage_id(raid->stage_id());
  info.set_battle_start(true);
  info.set_entry_cnt(static_cast<uint32_t>(FirstAttackers(request, raid->guild_id()).size()));
  info.set_raid_end_at(raid->summary());
  return info;
}

// The pointer leads into the shared list, so that Summon can lower the quantity in place. An item
// that has no entry for the guild gives null, which HasTickets treats as too few.
pmisc::GuildItem* FindTickets(Request& request, uint64_t guildId, uint32_t itemId) {
  auto& items = *request.Shared<pmisc::GuildItemList>().mutable_list();
  const auto held = std::ranges::find_if(
      items, [=](const auto& item) { return item.guild_id() == guildId && item.item_id() == itemId; });
  return held == items.end() ? nullptr : &*held;
}

// A stage can have several cost rows, and the guild must cover all of them. With a cost of 3, a
// quantity of 3 is enough and 2 is not. A stage without cost rows passes, as all_of is true for an
// empty range.
bool HasTickets(Request& request, uint64_t guildId, uint32_t stageId) {
  return std::ranges::all_of(master::AllWith<&pmaster::ContentsResource::target_id>(stageId), [&](const auto* cost) {
    const auto* const held = FindTickets(request, guildId, cost->item_id());
    return held && held->quantity() >= cost->cost();
  });
}

// Callers have to make sure with FindRaid that no beast is alive, because all of the guild's raids
// in the list are ended here without a look at their time. The returned reference points into the
// shared list.
const pmisc::HolybeastRaid& Summon(Request& request, uint64_t guildId, uint32_t stageId) {
  // Checking all costs before the first deduction keeps the guild from paying just a part. It also
  // guarantees that FindTickets finds an entry for each cost in the loop below.
  Require(HasTickets(request, guildId, stageId), "the guild has too few tickets");
  for (const auto* cost : master::AllWith<&pmaster::ContentsResource::target_id>(stageId)) {
    auto& held = *FindTickets(request, guildId, cost->item_id());
    held.set_quantity(held.quantity() - cost->cost());
  }
  EndRaids(request, [=](const auto& last) { return last.guild_id() == guildId; });  // the last one's time is over
  auto& raid = *Raids(request).add_list();
  raid.set_raid_id(OpenRaid(request, stageId));
  raid.set_guild_id(guildId);
  raid.set_stage_id(stageId);
  raid.set_summary(request.Date(kRaidSeconds));
  return raid;
}

// Unless players summon the guild's beasts, bots do so once a day while it has tickets, the strongest first.
void SummonForBots(Request& request, uint64_t guildId) {
  const Period today{0, app::Appdate(request.Now()).AddDays(1)};
  // The guild's id is part of the key, so that one guild's turn doesn't use up another's.
  if (!TakeEndedPeriod(request, "holy beast of guild " + std::to_string(guildId), today)) return;
  if (IsUpToPlayers(request, guildId, guild::GuildRight::SummonBeasts) || FindRaid(request, guildId)) return;
  const auto beasts =
      master::SortedBy<&pmaster::HolyBeastReward::guild_exp>(master::MasterRepository::Get<pmaster::HolyBeastReward>());
  // The list is sorted by experience and searched from its end. With beasts worth 100, 200 and
  // 300, and tickets for the first two, the one worth 200 is chosen.
  const auto strongest = std::ranges::find_if(beasts.rbegin(), beasts.rend(), [&](const auto* beast) {
    return HasTickets(request, guildId, beast->stage_id());
  });
  if (strongest != beasts.rend()) Summon(request, guildId, (*strongest)->stage_id());
}

// Showing the beast can also summon one. The raid is looked up afterwards, so that a beast which
// has just been summoned is already in the reply.
proto::HolyBeastInfo ShowBeast(Request& request) {
  SummonForBots(request, GuildOfPlayer(request).id());
  return InfoOf(request, FindRaid(request, GuildOfPlayer(request).id()));
}

proto::HolyBeastInfo SummonBeast(Request& request) {
  const uint64_t guildId = GuildOfPlayer(request).id();
  const auto& stage = Existing(master::Find<pmaster::Stage>(request.Number("stage_id")));
  Require(master::GetContentType(stage) == proto::ContentsType::HolyBeast, "the stage has no holy beast");
  if (!HasRight(request, guild::GuildRight::SummonBeasts)) Refuse(ApiErrorCode::HolyBeastSummonPermissionError);
  // Summon relies on this check, since it would end a living beast without asking.
  if (FindRaid(request, guildId)) Refuse(ApiErrorCode::HolyBeastSummonDuplicateError);
  const auto& raid = Summon(request, guildId, stage.id());
  // A stage without a reward row is still summoned, but brings no presents.
  if (const auto row = master::FirstWith<&pmaster::HolyBeastReward::stage_id>(stage.id())) {
    for (const auto& reward : DrawRewards(request, row->summon_reward_group_id()))
      SendPresent(request, reward, "For summoning a holy beast");  // the reply has no place for it
  }
  return InfoOf(request, &raid);
}

// Tells two cases apart. A raid that is no longer in the list, for example after a victory, is
// finished, while one that is still listed but past its end has expired.
proto::HolyBeastInfo EnterRaid(Request& request) {
  const auto& all = Raids(request).list();
  const auto raid = std::ranges::find(all, request.Number("raid_id"), &pmisc::HolybeastRaid::raid_id);
  if (raid == all.end()) Refuse(ApiErrorCode::HolyBeastFinishError);
  if (AppDateTime::IsAfterEq(request.Now(), raid->summary())) Refuse(ApiErrorCode::HolyBeastExpiredError);
  return InfoOf(request, &*raid);
}

const Routes holyBeastRoutes = {
    {"/holybeast/top", ShowBeast}, {"/holybeast/summon", SummonBeast}, {"/holybeast/entry", EnterRaid}};

}  // namespace

void WinHolyBeast(Request& request, uint32_t raidId) {
  auto& all = *Raids(request).mutable_list();
  const auto raid = std::ranges::find(all, raidId, &pmisc::HolybeastRaid::raid_id);
  // An entry is erased after its victory, so a second call with the same id pays nothing.
  if (raid == all.end()) return;
  if (const auto reward = master::FirstWith<&pmaster::HolyBeastReward::stage_id>(raid->stage_id())) {
    auto& guild = GuildById(request, raid->guild_id());
    guild.set_dodo(guild.dodo() + reward->guild_dodo());
    GrowGuild(request, guild, reward->guild_exp());
  }
  // This comes last because `raid` points to the erased entry and is read up to here. From now on
  // FindRaid finds nothing, and the guild can summon again.
  all.erase(raid);
}

void EndLostHolyBeasts(Request& request) {
  EndRaids(request, [&](const auto& raid) { return !FindGuild(request, raid.guild_id()); });
}

}  // namespace world
