#include "world/arena/arena_league.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "engine/random/random.h"
#include "engine/values/rounding.h"
#include "proto/player.pb.h"
#include "world/database.h"
#include "world/handlers/social/player_summaries.h"
#include "world/people.h"
#include "world/ranking_points.h"
#include "world/referee/roster.h"
#include "world/refusal.h"

namespace world {
namespace {

using engine::DateTime;

// Computes a bot's points, which are the same throughout a season. A player overtakes the weakest bots after a few
// victories and the strongest at the end of a season. The points vary by a quarter from season to season, so that bots
// change places.
uint32_t PointsOfBot(const proto::PlayerSummary& player, uint32_t seasonId) {
  const double thousands = player.power() / 1000.0;
  const double luck = engine::Random(player.player_id() * 1000 + seasonId).Range(0.75f, 1.25f);
  return engine::TruncateTo<uint32_t>(thousands * thousands / 8 * luck);
}

const proto::ArenaRanking* FindDummy(Request& request, uint64_t playerId) {
  for (const auto& dummy : request.Shared<proto::ArenaRankingResponse>().list()) {
    if (dummy.ranker().player_summary().player_id() == playerId) return &dummy;
  }
  return nullptr;
}

proto::StoredData Defending(Request& request, const Contestant& contestant) {
  if (contestant.isDummy) return MakeUpRecords(contestant.player).Get<proto::StoredData>();
  return WithArenaTeam(request.DataOf(contestant.player.player_id()));
}

// Returns a player's summary with the job and power of the team that others fight, which may not be the current deck.
proto::PlayerSummary FighterOf(Request& request, uint64_t playerId) {
  auto player = SummaryOf(request, playerId);
  const auto& data = request.DataOf(playerId);
  const uint64_t registered = data.arena().job_deck_id();
  if (registered == 0 || registered == CurrentDeck(data).id()) return player;
  const auto fighting = JobSummaryOf(WithArenaTeam(data), CastleOf(request, data));
  player.set_job_id(fighting.job_id());
  player.set_job_level(fighting.job_level());
  player.set_power(fighting.power());
  return player;
}

// Makes a bot's deck as strong as its power in the lists, for which its made-up equipment is too weak: each line gets
// the challenger's stats, scaled by the ratio of their power.
void Train(FightingDeck& deck, uint32_t power, const FightingDeck& challenger) {
  using character::Parameter;
  constexpr double kInPlaceOfPotions = 1.08;  // which only the challenger drinks
  const double rate = kInPlaceOfPotions * static_cast<double>(power) / std::max(challenger.power, 1u);
  for (size_t line = 0; line < deck.fighters.size(); ++line) {
    auto& fighter = deck.fighters[line];
    const auto& model = challenger.fighters[std::min(line, challenger.fighters.size() - 1)].stats;
    for (auto kind = Parameter::Hp; kind <= Parameter::Agility; kind = Parameter(uint32_t(kind) + 1))
      fighter.stats[kind] = model.Get(kind) * rate;
    fighter.look.maxHp = std::max(1, static_cast<int32_t>(fighter.stats.Get(Parameter::Hp)));
    fighter.hp = fighter.look.maxHp;
    fighter.reported = fighter.Properties();
  }
  deck.power = power;
}

}  // namespace

proto::ArenaSeasonResponse ArenaSeasons(const Request& request) {
  constexpr int kDays = 14, kPauseHours = 2;
  const DateTime first(2024, 1, 1, app::ChangeHour, 0, 0);  // a Monday
  const auto id = static_cast<int32_t>((request.Now() - first).Days() / kDays);
  const auto write = [&first](int32_t number, pmisc::ArenaSeason& season) {
    const DateTime begin = first.AddDays(number * kDays);
    season.set_id(static_cast<uint32_t>(number));
    season.set_open_date(app::AppDateTime::GetUtcHexText(begin.AddHours(kPauseHours)));
    season.set_close_date(app::AppDateTime::GetUtcHexText(begin.AddDays(kDays)));
  };
  proto::ArenaSeasonResponse reply;
  if (request.Now() >= first.AddDays(id * kDays).AddHours(kPauseHours)) write(id, *reply.mutable_current_season());
  write(id - 1, *reply.mutable_pre_season());
  write(id - 2, *reply.mutable_pre_pre_season());
  return reply;
}

uint32_t LatestArenaSeason(const Request& request) {
  const auto seasons = ArenaSeasons(request);
  return seasons.current_season().id() != 0 ? seasons.current_season().id() : seasons.pre_season().id();
}

std::vector<Contestant> RankContestants(Request& request, uint32_t seasonId) {
  const bool isLatest = seasonId == LatestArenaSeason(request);
  std::vector<Contestant> all;
  for (const auto& dummy : request.Shared<proto::ArenaRankingResponse>().list()) {
    const auto& player = dummy.ranker().player_summary();
    all.push_back({player, PointsOfBot(player, seasonId), true, dummy.comment()});
  }
  for (const uint64_t id : People(request)) {
    const bool isBot = IsBot(request, id);
    const uint64_t points = isBot ? 0 : ArenaPointsOf(request.RecordsOf(id), seasonId, isLatest);
    if (!isBot && points == 0) continue;
    const auto player = FighterOf(request, id);
    all.push_back(
        {player, isBot ? PointsOfBot(player, seasonId) : static_cast<uint32_t>(points), false, player.comment()});
  }
  std::ranges::stable_sort(all, std::greater(), &Contestant::points);
  return all;
}

uint32_t ArenaPlaceOf(Request& request, uint64_t playerId) {
  const auto all = RankContestants(request, LatestArenaSeason(request));
  const auto found = std::ranges::find(all, playerId, [](const auto& each) { return each.player.player_id(); });
  return found == all.end() ? 0 : static_cast<uint32_t>(found - all.begin() + 1);
}

bool IsOfferedInArena(Request& request, uint64_t playerId) {
  const auto idOf = [](const auto& each) { return each.opponent().player_summary().player_id(); };
  return std::ranges::count(request.Private<proto::ArenaOpponentResponse>().list(), playerId, idOf) > 0;
}

std::optional<Contestant> FindContestant(Request& request, uint64_t playerId) {
  if (const auto* dummy = FindDummy(request, playerId))
    return Contestant{dummy->ranker().player_summary(), 0, true, dummy->comment()};
  if (!request.World().database.FindPlayer(playerId)) return std::nullopt;
  return Contestant{FighterOf(request, playerId)};
}

proto::StoredData WithArenaTeam(proto::StoredData player) {
  const auto& decks = player.job_deck().list();
  const auto registered = decks.find(player.arena().job_deck_id());
  if (registered == decks.end()) return player;
  const auto deck = registered->second;
  const bool hasWeapon = deck.line1_main_front() != 0 || deck.line2_main_front() != 0 || deck.line3_main_front() != 0;
  if (hasWeapon) UseDeck(player, deck);
  return player;
}

proto::ArenaPlayer TeamOf(Request& request, const Contestant& contestant) {
  const auto data = Defending(request, contestant);
  const auto& deck = CurrentDeck(data);
  proto::ArenaPlayer team;
  team.set_is_dummy(contestant.isDummy);
  *team.mutable_player_summary() = contestant.player;
  *team.mutable_current_job_deck() = deck;
  for (const uint64_t id : {deck.line1_main_front(), deck.line2_main_front(), deck.line3_main_front()}) {
    const auto piece = data.equipment().list().find(id);
    if (piece != data.equipment().list().end()) (*team.mutable_equipments())[id] = piece->second;
  }
  return team;
}

FightingDeck DeckOfAbsent(Request& request, const Contestant& player, const proto::StoredData& data, int16_t deckId) {
  const auto deckOf = [&](const proto::StoredData& each) {
    return PlayerDeck(each, deckId, {.castle = CastleOf(request, each)});
  };
  auto deck = deckOf(data);
  const bool isMadeUp = player.isDummy || IsBot(request, player.player.player_id());
  if (isMadeUp) Train(deck, player.player.power(), deckOf(request.Data()));
  deck.potions.clear();  // only a player who is there can use them
  deck.autoMode = messages::AutoMode::FullAutoSwitchOn;
  return deck;
}

FightingDeck ArenaDeck(Request& request, uint64_t playerId, int16_t deckId) {
  const auto opponent = FindContestant(request, playerId);
  Require(opponent.has_value(), "there is no such opponent");
  return DeckOfAbsent(request, *opponent, Defending(request, *opponent), deckId);
}

}  // namespace world
