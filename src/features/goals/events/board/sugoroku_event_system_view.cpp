#include "features/goals/events/board/sugoroku_event_system_view.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "features/common/rewards/bonus_notifier.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/goals/events/rules/event_rewards.h"
#include "features/goals/events/screen/event_lap_reward_list.h"
#include "master/queries/events.h"
#include "net/api/shop_api.h"
#include "pmaster/event.pb.h"
#include "pmaster/reward.pb.h"
#include "proto/reward.pb.h"

namespace goals {

using app::Term;
using engine::Seconds;
using engine::Task;

namespace {

Task<> ShowReward(master::RowPtr<pmaster::EventSugorokuReward> row) {
  const auto reward = row ? master::GetReward(*row) : nullptr;
  if (reward) co_await common::RewardNotifier().Drive({reward.get()});
}

}  // namespace

void SugorokuEventSystemView::Open(std::shared_ptr<SugorokuEventSystem> game, const EventModel& model) {
  board = std::move(game);
  FollowEvent(*board, model);
  squaresView->SetSquares(*board);
  freeRollCountLimitText->SetText(Term("Event/SugorokuDescription", board->Rules().freeRollsADay));
  lapRewardListDialogOpenButton->Object().SetActive(board->LapRewardCount() > 0);
  subscriptions << lapRewardListDialogOpenButton->ObserveClick().Subscribe([this](auto) { OpenLapRewards(); });
  const auto changes = board->ObservePlayProgress().CombineLatest(isShowingResult.Observe());
  subscriptions << changes.Subscribe([this](const auto& state) {
    if (const bool isBusy = state.second; !isBusy) ShowProgress();
  });
  subscriptions << isShowingResult.Observe().Skip(1).Subscribe([this](bool isBusy) { FadeSurroundings(isBusy); });
  RunOn(rolls->ObserveRoll(), [this](uint32_t count) { return Roll(count); });
}

void SugorokuEventSystemView::ShowProgress() {
  const RollProgress& progress = board->PlayProgress();
  rolls->Show(board->Rules(), progress);
  totalRollCountText->SetText(Term("Event/RollsMade", progress.totalRolls, board->Rules().maxRolls.value_or(0)));
  squaresView->PlaceToken(progress.position);
  ShowLap(progress.laps);
}

// While a roll is shown, only the board and the die are bright.
void SugorokuEventSystemView::FadeSurroundings(bool isRolling) {
  constexpr float kDark = 0.7f;
  const auto show = [this](float share) {
    shade->SetAlpha(share);
    rolls->Object().GetOrAdd<engine::CanvasGroup>().SetAlpha(1 - kDark * share);
  };
  fading = engine::Tween::FromTo(shade->Alpha(), isRolling ? 1.f : 0.f, 0.25, show).SetTarget(this).Play().Owned();
}

void SugorokuEventSystemView::ShowLap(uint32_t laps) {
  lapCountText->SetText(Term("Event/LapsMade", laps, board->LapRewardCount()));
  const auto next = board->LapReward(laps + 1);
  const auto bonus = next ? FirstBonusOfGroup(next->reward_group_id()) : std::nullopt;
  nextLapReward->Object().SetActive(bonus.has_value());
  if (!bonus) return;
  nextLapReward->SetBonus(*bonus);
  nextLapReward->OpenDetailsOnTap();
}

Task<> SugorokuEventSystemView::Roll(uint32_t count) {
  const RollProgress before = board->PlayProgress();
  const auto showing = ShowResult();
  const auto reply = co_await net::EventApi::SugorokuPlayAsync(board->Id(), count);
  const auto lock = app::LockInput();
  if (count == 1)
    co_await ShowResultSequence(before, board->PlayProgress());
  else
    co_await ShowResultMultiSequence(*reply);
}

Task<> SugorokuEventSystemView::ShowResultSequence(RollProgress before, RollProgress after) {
  const uint32_t steps = StepsBetween(before, after, board->SquareCount());
  co_await Seconds(0.5);
  Run(diceView->RollAsync(steps));
  co_await Seconds(SugorokuEventDiceView::kTumbleSeconds);

  uint32_t square = before.position, laps = before.laps;
  for (uint32_t step = 0; step < steps; ++step) {
    square = (square + 1) % board->SquareCount();
    co_await squaresView->MoveToken(square);
    if (square != 0) continue;
    ShowLap(++laps);
    co_await ShowReward(board->LapReward(laps));
  }
  squaresView->PlayAccentedMoveEffect();
  co_await Seconds(0.5);
  co_await ShowReward(board->SquareReward(square));
}

Task<> SugorokuEventSystemView::ShowResultMultiSequence(const proto::SugorokuPlay& reply) {
  auto rewards = reply.lap_reward_list();
  rewards.MergeFrom(reply.space_reward_list());
  ShowProgress();
  squaresView->PlayAccentedMoveEffect();
  return common::ItemGet::Open(common::BonusFactory::CreateBonusListSummaryByRewardInfoList(rewards));
}

void SugorokuEventSystemView::OpenLapRewards() {
  std::vector<EventLapReward> rewards;
  for (uint32_t lap = 1; lap <= board->LapRewardCount(); ++lap) {
    if (const auto bonus = FirstBonusOfGroup(board->LapReward(lap)->reward_group_id()))
      rewards.push_back({.label = Term("Event/RepeatRewardInfo", lap),
                         .bonus = *bonus,
                         .isEarned = lap <= board->PlayProgress().laps});
  }
  lapRewards = OpenLapRewardList(std::move(rewards));
}

}  // namespace goals
