#include "features/goals/events/rules/roulette_event.h"

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "engine/random/random.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "pmaster/event.pb.h"
#include "proto/stored_data.pb.h"

namespace goals {
namespace {

using common::Bonus;
using common::Bonuses;
using Reward = pmaster::EventRouletteReward;

constexpr uint32_t kOnTheWheel = 1, kForRolls = 2;  // values of EventRouletteReward.type
constexpr uint32_t kLeastTurn = 6;

Bonuses SquaresOf(uint32_t eventId) {
  Bonuses squares;
  for (const auto* row : master::AllWith<&Reward::event_id, &Reward::type>(eventId, kOnTheWheel)) {
    std::ranges::move(
        common::BonusFactory::CreateListByGroupID(row->reward_group_id(), common::BonusFactory::ListType::Hatena),
        std::back_inserter(squares));
  }
  return squares;
}

bool EqualBonus(const Bonus& a, const Bonus& b) {
  return a.type == b.type && a.rarity == b.rarity && a.id == b.id && a.quantity == b.quantity;
}

// A placeholder stands for one of several possible rewards.
bool IsPlaceholder(const Bonus& square) {
  return common::BonusType::HatenaEquipment <= square.type && square.type <= common::BonusType::HatenaMeteorite;
}

}  // namespace

RouletteEventSystem::RouletteEventSystem(const pmaster::Event& event, const pmaster::EventRoulette& row)
    : IEventSystem(event),
      rules(RollRules::Of(row)),
      squares(Shuffle(event.id(), SquaresOf(event.id()))),
      lapRewards(
          master::SortedBy<&Reward::seq_id>(master::AllWith<&Reward::event_id, &Reward::type>(event.id(), kForRolls))) {
}

master::RowPtr<Reward> RouletteEventSystem::NextLapReward(uint32_t totalRolls) const {
  const auto next =
      std::ranges::find_if(lapRewards, [totalRolls](const Reward* row) { return row->seq_id() > totalRolls; });
  return next == lapRewards.end() ? nullptr : *next;
}

void RouletteEventSystem::Update(const app::StoredContext& stored, engine::DateTime now) {
  const auto record = app::FindRecordIf(stored.Get<proto::StoredEventRoulette>(),
                                        [this](const auto& each) { return each.roulette_id() == Id(); });
  const auto owned = app::GetItemQuantity(stored, proto::RewardItemCategory::Item, rules.itemId);
  progress = RollProgress::Of(rules, record.get(), static_cast<uint32_t>(owned), now);
  badgeStatus = IsOpen(now) && CanRoll(rules, PlayProgress());
}

Bonuses Shuffle(uint32_t eventId, Bonuses squares) {
  engine::Random random(eventId);
  for (size_t i = squares.size(); i-- > 1;) std::swap(squares[i], squares[size_t(random.Next(int(i)))]);
  return squares;
}

uint32_t SquaresToTurn(const Bonuses& squares, uint32_t from, const Bonus& reward) {
  const auto turnTo = [&](const auto& fits) -> std::optional<uint32_t> {
    for (uint32_t turn = kLeastTurn; turn < kLeastTurn + squares.size(); ++turn) {
      if (fits(squares[(from + turn) % squares.size()])) return turn;
    }
    return std::nullopt;
  };
  if (const auto turn = turnTo([&](const Bonus& square) { return EqualBonus(square, reward); })) return *turn;
  // Look for a placeholder. Without one the wheel may stop anywhere, because a dialog shows the reward afterwards.
  return turnTo(IsPlaceholder).value_or(kLeastTurn);
}

}  // namespace goals
