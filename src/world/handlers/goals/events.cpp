// Event games: the board, the roulette, and the stock of exchanges.

#include "world/handlers/goals/events.h"

#include "engine/random/random.h"
#include "features/goals/events/rules/item_exchange_event.h"
#include "features/goals/events/rules/roll_rules.h"
#include "master/look_up.h"
#include "master/queries/events.h"
#include "pmaster/event.pb.h"
#include "proto/reward.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/routes.h"

namespace world {
namespace {

using goals::RollProgress;
using goals::RollRules;

const pmaster::Event& OpenEvent(Request& request, uint32_t id) {
  const auto& event = Existing(master::Find<pmaster::Event>(id));
  if (!master::IsInPeriod(event, request.Now())) Refuse(net::ApiErrorCode::ExpiredTimeError);
  return event;
}

// Pays for the rolls and counts them. `record` is the player's progress in the game.
template <class Record>
void PayForRolls(Request& request, const RollRules& rules, Record& record, uint32_t count) {
  const auto owned = static_cast<uint32_t>(HeldQuantity(request, app::Currency::Item, rules.itemId));
  const Record* const played = record.total_play_count() > 0 ? &record : nullptr;
  const auto progress = RollProgress::Of(rules, played, owned, request.Now());
  const bool isAllowed = count == 1 || (count > 1 && count <= MultiRollCount(rules, progress));
  Require(isAllowed && CanRoll(rules, progress), "so many rolls aren't possible");

  const uint32_t left = FreeRollsLeft(rules, progress), paid = count - std::min(count, left);
  TakeItem(request, rules.itemId, uint64_t{paid} * rules.itemsPerRoll);
  record.set_total_play_count(progress.totalRolls + count);
  record.set_free_play_count(left - (count - paid));
  record.set_last_play_at(request.Date());
}

proto::SugorokuPlay PlaySugoroku(Request& request) {
  using Rewards = master::EventSugorokuRewardMaster;
  constexpr int kFaces = 6;
  const auto& event = OpenEvent(request, request.Number("sugoroku_id"));
  const auto& row = Existing(master::EventSugorokuMaster::FindByEventId(event.id()));
  auto& record = (*request.Data().mutable_event_sugoroku()->mutable_list())[event.id()];
  record.set_sugoroku_id(event.id());
  const uint32_t count = request.Number("play_count");
  PayForRolls(request, RollRules::Of(row), record, count);

  proto::SugorokuPlay reply;
  const auto squares = Rewards::FindAllSquareRewardByEventId(event.id());
  const auto laps = Rewards::FindAllLapRewardByEventId(event.id());
  // The start and the laps after the last reward have no reward.
  const auto grant = [&request](const auto& rows, uint32_t number, auto* received) {
    if (number != 0 && number <= rows.size()) GrantOrSendGroup(request, rows[number - 1]->reward_group_id(), received);
  };
  for (uint32_t roll = 0; roll < count; ++roll) {
    for (int steps = 1 + request.Random().Next(kFaces); steps > 0; --steps) {
      record.set_position(record.position() < squares.size() ? record.position() + 1 : 0);
      if (record.position() != 0) continue;
      record.set_lap_count(record.lap_count() + 1);
      grant(laps, record.lap_count(), reply.mutable_lap_reward_list());
    }
    grant(squares, record.position(), reply.mutable_space_reward_list());
  }
  return reply;
}

proto::RoulettePlay PlayRoulette(Request& request) {
  using Reward = pmaster::EventRouletteReward;
  const auto& event = OpenEvent(request, request.Number("roulette_id"));
  const auto& row = Existing(master::EventRouletteMaster::FindByEventId(event.id()));
  auto& record = (*request.Data().mutable_event_roulette()->mutable_list())[event.id()];
  record.set_roulette_id(event.id());
  const uint32_t before = record.total_play_count(), count = request.Number("play_count");
  PayForRolls(request, RollRules::Of(row), record, count);

  proto::RoulettePlay reply;
  const auto squares = master::AllWith<&Reward::event_id, &Reward::type>(event.id(), 1);
  Require(!squares.empty(), "the wheel has no squares");
  for (uint32_t roll = 0; roll < count; ++roll) {
    const auto* const square = squares[size_t(request.Random().Next(int(squares.size())))];
    GrantOrSendGroup(request, square->reward_group_id(), reply.mutable_space_reward_list());
  }
  for (const auto* reward : master::AllWith<&Reward::event_id, &Reward::type>(event.id(), 2)) {
    if (reward->seq_id() > before && reward->seq_id() <= before + count)
      GrantOrSendGroup(request, reward->reward_group_id(), reply.mutable_lap_reward_list());
  }
  return reply;
}

const Routes eventRoutes = {{"/event/sugoroku/play", PlaySugoroku}, {"/event/roulette/play", PlayRoulette}};

}  // namespace

void TakeFromStock(Request& request, const pmaster::Exchange& exchange, uint32_t count) {
  const auto& event = OpenEvent(request, exchange.event_id());
  auto& record = (*request.Data().mutable_exchange()->mutable_list())[exchange.id()];
  const auto reset = goals::LastStockReset(goals::StockResetType(event.id()), request.Now());
  const auto last = app::AppDateTime::TryParseDateTime(record.last_exchange_at());
  const bool counts = !reset || (last && app::AppDateTime::IsInRange(*last, *reset, request.Now()));
  const uint32_t used = counts ? record.count() : 0;
  if (exchange.count_limit() != 0 && used + count > exchange.count_limit())
    Refuse(net::ApiErrorCode::ItemExchangeLimitError);
  record.set_exchange_id(exchange.id());
  record.set_count(used + count);
  record.set_total_count(record.total_count() + count);
  record.set_last_exchange_at(request.Date());
}

}  // namespace world
