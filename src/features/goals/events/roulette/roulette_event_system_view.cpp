#include "features/goals/events/roulette/roulette_event_system_view.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "features/common/header/header_menu_currencies_block.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/goals/events/rules/event_rewards.h"
#include "features/goals/events/screen/event_lap_reward_list.h"
#include "net/api/shop_api.h"
#include "pmaster/event.pb.h"
#include "proto/reward.pb.h"
#include "schema/each_row.h"

namespace goals {

using app::Term;
using common::BonusFactory;

void RouletteEventSystemView::Open(std::shared_ptr<RouletteEventSystem> game, const EventModel& model) {
  roulette = std::move(game);
  FollowEvent(*roulette, model);
  rouletteView->SetSquares(roulette->Squares());
  lapRewardListDialogOpenButton->Object().SetActive(!roulette->LapRewards().empty());
  subscriptions << lapRewardListDialogOpenButton->ObserveClick().Subscribe([this](auto) { OpenLapRewards(); });
  subscriptions << roulette->ObservePlayProgress().Subscribe([this](const auto& progress) { ShowProgress(progress); });
  RunOn(rolls->ObserveRoll(), [this](uint32_t count) { return Roll(count); });
}

void RouletteEventSystemView::ShowProgress(const RollProgress& progress) {
  rolls->Show(roulette->Rules(), progress);
  textTotalCount->SetText(Term("Event/TurnsMade", progress.totalRolls));

  const auto next = roulette->NextLapReward(progress.totalRolls);
  const auto bonus = next ? FirstBonusOfGroup(next->reward_group_id()) : std::nullopt;
  nextReward->SetActive(bonus.has_value());
  if (!bonus) return;
  nextGetBonusIconView->SetBonus(*bonus);
  nextGetBonusIconView->OpenDetailsOnTap();
  timesToGetText->SetText(Term("Event/RemainingCount", next->seq_id() - progress.totalRolls));
}

engine::Task<> RouletteEventSystemView::Roll(uint32_t count) {
  const auto showing = ShowResult();
  // The header would show the reward before the wheel stops.
  rx::Guard amounts = common::HeaderMenuCurrenciesBlock::HoldAmounts();
  const auto reply = co_await net::EventApi::RoulettePlayAsync(roulette->Id(), count);
  // For several rolls, the wheel shows only the last result.
  const auto& squares = reply->space_reward_list();
  const auto won = schema::MakeEach(squares, [](const proto::RewardInfo& each) { return BonusFactory::Create(each); });
  if (!won.empty()) {
    const auto lock = app::LockInput();
    co_await rouletteView->RollAsync(won.back());
  }
  amounts.Dispose();
  auto rewards = reply->lap_reward_list();
  rewards.MergeFrom(squares);
  co_await common::ItemGet::Open(BonusFactory::CreateBonusListSummaryByRewardInfoList(rewards));
}

void RouletteEventSystemView::OpenLapRewards() {
  std::vector<EventLapReward> rewards;
  for (const auto* row : roulette->LapRewards()) {
    if (const auto bonus = FirstBonusOfGroup(row->reward_group_id()))
      rewards.push_back({.label = Term("Event/RouletteLapInfo", row->seq_id()),
                         .bonus = *bonus,
                         .isEarned = row->seq_id() <= roulette->PlayProgress().totalRolls});
  }
  lapRewards = OpenLapRewardList(std::move(rewards));
}

}  // namespace goals
