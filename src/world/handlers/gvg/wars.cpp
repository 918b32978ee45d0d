#include "world/handlers/gvg/wars.h"

#include <algorithm>
#include <utility>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "features/gvg/bidding/rules/bidding_schedule.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/gvg.pb.h"
#include "proto/guild.pb.h"
#include "proto/gvg.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/guild/facilities.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/gvg/battle_fields.h"
#include "world/handlers/gvg/bidding.h"
#include "world/handlers/gvg/practice.h"
#include "world/handlers/social/player_summaries.h"
#include "world/mission_checks.h"
#include "world/people.h"

namespace world {
namespace {

bool IsPractice(uint32_t battleFieldId) {
  return master::Find<pmaster::GvgBattleField>(battleFieldId)->gvg_id() != gvg::kBiddingGvgId;
}

using Fighters = std::vector<proto::PlayerSummary>;

// Distributes helpers to both sides. Each is about as strong as the fighter in the same place of the other side.
void AddHelpers(std::array<Fighters, 2>& sides, Fighters helpers) {
  while (!helpers.empty()) {
    const size_t side = sides[0].size() <= sides[1].size() ? 0 : 1;
    const auto& others = sides[1 - side];
    const int64_t power = others.empty() ? 0 : others[std::min(sides[side].size(), others.size() - 1)].power();
    const auto nearest = std::ranges::min_element(
        helpers, {}, [power](const auto& helper) { return std::abs(int64_t{helper.power()} - power); });
    sides[side].push_back(std::move(*nearest));
    helpers.erase(nearest);
  }
}

// Returns the bots of both sides, the strongest of their own guild first. Bots of other guilds help out.
std::array<Fighters, 2> FightersOf(Request& request, const std::vector<proto::GuildSummary>& guilds) {
  std::array<Fighters, 2> sides;
  Fighters helpers;
  for (const uint64_t id : People(request)) {
    if (!IsBot(request, id)) continue;
    auto person = SummaryOf(request, id);
    const auto own = std::ranges::find(guilds, person.guild_id(), &proto::GuildSummary::guild_id);
    (own == guilds.end() ? helpers : sides[static_cast<size_t>(own - guilds.begin())]).push_back(std::move(person));
  }
  for (auto& side : sides) std::ranges::stable_sort(side, std::greater(), &proto::PlayerSummary::power);
  AddHelpers(sides, std::move(helpers));
  return sides;
}

// One war follows another. The last one ends with the week, when the battle fields are settled.
void SetTimes(Request& request, WarTerms& terms) {
  constexpr double kShortest = 1;
  const double left = (gvg::GvGBiddingDates::At(request.Now()).battleEnd - request.Now()).TotalSeconds();
  terms.seconds = static_cast<int>(std::clamp(left - terms.secondsToStart, kShortest, double(terms.seconds)));
}

// A practice battle has a fixed start and end, also for players who come late.
void SetTimes(Request& request, const pmisc::GvgPracticeBattle& battle, WarTerms& terms) {
  constexpr double kSecondsToEnter = 5, kShortest = 60;
  const auto start = app::AppDateTime::ParseDateTime(battle.start_battle_date());
  const double untilStart = (start - request.Now()).TotalSeconds();
  const double untilEnd = untilStart + 60.0 * battle.match_time();
  terms.secondsToStart = std::max(kSecondsToEnter, untilStart);
  terms.seconds = static_cast<int>(std::max(kShortest, untilEnd - terms.secondsToStart));
}

}  // namespace

void RewardFighter(Request& request, uint32_t battleFieldId) {
  if (!IsPractice(battleFieldId) || IsBot(request, request.PlayerId())) return;
  auto& record = (*request.Data().mutable_gvg_practice_reward()->mutable_list())[request.PlayerId()];
  if (!app::IsSameAppday(record.day(), request.Now())) record.set_count(0);
  record.set_day(Today(request));
  if (record.count() >= master::MasterUtil::GetConstantValue<uint32_t>("gvg_practice_reward_limit", 1)) return;
  record.set_count(record.count() + 1);
  const auto field = master::Find<pmaster::GvgBattleField>(battleFieldId);
  const auto contents = master::Find<pmaster::GvgBattleFieldContents>(field->battle_field_contents_id());
  for (const auto& reward : DrawRewards(request, contents->entry_reward_group_id()))
    SendPresentTo(request, request.PlayerId(), reward, "For a practice battle", proto::PresentBoxSenderCategory::Guild);
}

proto::GvgHistory WithGuilds(Request& request, proto::GvgHistory battle) {
  if (const auto* const guild = FindGuild(request, battle.guild1_id())) {
    battle.set_guild1_name(guild->name());
    battle.set_guild1_lv(guild->lv());
    battle.set_guild1_symbol(guild->symbol());
    battle.set_guild1_symbol_frame(guild->symbol_frame());
    battle.set_guild1_symbol_frame_color(guild->symbol_frame_color());
  }
  if (const auto* const guild = FindGuild(request, battle.guild2_id())) {
    battle.set_guild2_name(guild->name());
    battle.set_guild2_lv(guild->lv());
    battle.set_guild2_symbol(guild->symbol());
    battle.set_guild2_symbol_frame(guild->symbol_frame());
    battle.set_guild2_symbol_frame_color(guild->symbol_frame_color());
  }
  return battle;
}

void KeepGuildNames(Request& request) {
  for (auto& battle : *request.Shared<proto::GvgHistoryList>().mutable_list()) battle = WithGuilds(request, battle);
}

void LatestFirst(proto::GvgHistoryList& history) {
  std::ranges::stable_sort(*history.mutable_list(), app::AppDateTime::CompareDescendingUtcHexText,
                           &proto::GvgHistory::start_battle_date);
}

bool IsPlayed(Request& request, uint64_t guildId) {
  return std::ranges::any_of(MemberIds(request, guildId), [&](uint64_t id) { return !IsBot(request, id); });
}

std::optional<WarTerms> TermsOfWar(Request& request, uint32_t battleFieldId) {
  auto* const practice =
      IsPractice(battleFieldId) ? PracticeBattleOf(request, request.Data().guild_info().guild_id()) : nullptr;
  if (practice && practice->status() >= kPracticeFinished) return std::nullopt;
  std::vector<uint64_t> guilds;
  if (!IsPractice(battleFieldId)) guilds = ContendersFor(request, battleFieldId);
  if (practice) guilds = {practice->guild1_id(), practice->guild2_id()};

  WarTerms terms;
  if (practice) {
    practice->set_status(kPracticeFought);
    terms.practiceId = practice->id();
    terms.playersOnSide = practice->member_limit();
    SetTimes(request, *practice, terms);
  } else if (!IsPractice(battleFieldId)) {
    SetTimes(request, terms);
  }
  for (const uint64_t id : guilds)
    if (const auto* const guild = FindGuild(request, id)) terms.guilds.push_back(*guild);
  if (terms.guilds.size() != 2) terms.guilds.clear();
  for (size_t side = 0; side < terms.guilds.size(); ++side)
    for (const auto* const facility : FacilitiesOf(request, terms.guilds[side].guild_id()))
      terms.castles[side][facility->master_id()] = facility->level();
  terms.fighters = FightersOf(request, terms.guilds);
  return terms;
}

void SettleWar(Request& request, const WarOutcome& outcome) {
  proto::GvgHistory battle;
  battle.set_battle_field_id(outcome.battleFieldId);
  battle.set_start_battle_date(app::AppDateTime::GetUtcHexText(outcome.begun.value_or(request.Now())));
  battle.set_guild1_id(outcome.guilds[0]);
  battle.set_guild1_score(outcome.scores[0]);
  battle.set_guild2_id(outcome.guilds[1]);
  battle.set_guild2_score(outcome.scores[1]);
  battle.set_winner_guild_id(outcome.winner);
  if (IsPractice(outcome.battleFieldId)) {
    FinishPractice(request, outcome.practiceId, outcome.absentGuilds);
  } else {
    if (FieldHeldBy(request, outcome.guilds[0]) == outcome.battleFieldId)
      battle.set_pre_leader_guild_id(outcome.guilds[0]);
    // The guild may have been deleted meanwhile.
    if (FindGuild(request, outcome.winner)) TakeField(request, outcome.battleFieldId, outcome.winner);
  }
  constexpr ptrdiff_t kKept = 200;  // of each battle field
  auto& history = *request.Shared<proto::GvgHistoryList>().mutable_list();
  const auto isThere = [&](const auto& each) { return each.battle_field_id() == outcome.battleFieldId; };
  if (std::ranges::count_if(history, isThere) >= kKept) history.erase(std::ranges::find_if(history, isThere));
  *history.Add() = battle;
}

}  // namespace world
