#include "features/goals/events/rules/sugoroku_event.h"

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "master/queries/events.h"
#include "pmaster/event.pb.h"
#include "proto/stored_data.pb.h"

namespace goals {
namespace {

using pmaster::EventSugorokuReward;

master::RowPtr<EventSugorokuReward> RewardOfNumber(const master::List<EventSugorokuReward>& rows, uint32_t number) {
  return number == 0 || number > rows.size() ? nullptr : rows[number - 1];
}

}  // namespace

SugorokuEventSystem::SugorokuEventSystem(const pmaster::Event& event, const pmaster::EventSugoroku& row)
    : IEventSystem(event),
      rules(RollRules::Of(row)),
      squareRewards(master::EventSugorokuRewardMaster::FindAllSquareRewardByEventId(event.id())),
      lapRewards(master::EventSugorokuRewardMaster::FindAllLapRewardByEventId(event.id())) {}

master::RowPtr<EventSugorokuReward> SugorokuEventSystem::SquareReward(uint32_t square) const {
  return RewardOfNumber(squareRewards, square);
}

master::RowPtr<EventSugorokuReward> SugorokuEventSystem::LapReward(uint32_t lap) const {
  return RewardOfNumber(lapRewards, lap);
}

void SugorokuEventSystem::Update(const app::StoredContext& stored, engine::DateTime now) {
  const auto record = app::FindRecordIf(stored.Get<proto::StoredEventSugoroku>(),
                                        [this](const auto& each) { return each.sugoroku_id() == Id(); });
  const auto owned = app::GetItemQuantity(stored, proto::RewardItemCategory::Item, rules.itemId);
  progress = RollProgress::Of(rules, record.get(), static_cast<uint32_t>(owned), now);
  badgeStatus = IsOpen(now) && CanRoll(rules, PlayProgress());
}

uint32_t StepsBetween(const RollProgress& before, const RollProgress& after, uint32_t squareCount) {
  const auto walked = [squareCount](const RollProgress& progress) {
    return int64_t{squareCount} * progress.laps + progress.position;
  };
  return static_cast<uint32_t>(std::max<int64_t>(walked(after) - walked(before), 0));
}

}  // namespace goals
