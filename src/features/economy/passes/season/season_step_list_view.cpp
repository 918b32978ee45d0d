#include "features/economy/passes/season/season_step_list_view.h"

#include <algorithm>

#include "app/currency.h"
#include "audio/sound.h"
#include "engine/task/waits.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/economy/passes/season/season_level_view.h"
#include "features/economy/passes/season/season_purchase_dialogs.h"
#include "net/api/bonus_api.h"
#include "pmaster/mission.pb.h"
#include "proto/shop.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/buttons/buttons.h"
#include "ui/lists/scroll_view.h"
#include "ui/touch/screen_tap.h"

namespace economy {

SeasonStepListView::SeasonStepListView() = default;
SeasonStepListView::~SeasonStepListView() = default;

void SeasonStepListView::Setup(const pmaster::SeasonPass& season, ui::ScreenTap& area) {
  seasonId = season.id();
  premiumPrice = season.premium_price();
  skipArea = &area;
  steps = std::make_shared<SeasonSteps>(seasonId);
  list.emplace(*scrollView);
  list->SetList(steps->Visible(), [this](StepView& view, const SeasonStep& step) { view.Show(step, state); });
  premiumPassButton->SetCurrencyType(static_cast<uint32_t>(app::Currency::BlueOrb));
  premiumPassButton->SetPrice(premiumPrice);
  RunOn(levelUpButton->ObserveClick(), [this] { return BuyLevels(); });
  RunOn(premiumPassButton->ObserveClick(), [this] { return BuyPremiumPass(); });

  const Record record = SeasonPassUtil::GetUserSeasonPass(seasonId);
  ShowRecord(record);
  state.level = steps->LevelAt(record.exp());
  ShowGauge(record.exp());
  Refresh();
}

void SeasonStepListView::SetEnded(bool value) {
  if (std::exchange(hasEnded, value) != value) Refresh();
}

// ---- what is shown

void SeasonStepListView::ShowRecord(const Record& record) {
  state = {.level = record.received_normal_level(),
           .receivedNormalLevel = record.received_normal_level(),
           .receivedPremiumLevel = record.received_premium_level(),
           .hasPremiumPass = record.is_purchsed_premium() != 0};
  shownExp = record.exp();
  ShowGauge(shownExp);
  Refresh();
  list->MoveToTargetIndex(static_cast<int>(state.receivedNormalLevel) - 1);
}

void SeasonStepListView::ShowGauge(double totalExp) {
  levelView->SetLevel(state.level);
  if (state.level >= steps->MaxLevel()) return levelView->SetMaxLevel();
  const uint32_t begin = steps->ExpOf(state.level);
  levelView->SetExp(totalExp - begin, steps->ExpOf(state.level + 1) - begin);
}

void SeasonStepListView::Refresh() {
  for (const auto& [view, step] : list->GetPairs()) {
    if (view) view->Show(step, state);
  }
  levelUpButton->SetInteractable(!hasEnded && state.level < steps->MaxLevel());
  premiumPassButton->SetInteractable(!hasEnded && !state.hasPremiumPass);
}

StepView* SeasonStepListView::FindStep(uint32_t level) const {
  const auto& pairs = list->GetPairs();
  const auto found = std::ranges::find_if(pairs, [level](const auto& pair) { return pair.model.Level() == level; });
  return found == pairs.end() ? nullptr : found->view.Get();
}

// ---- the way to a new state

engine::Task<> SeasonStepListView::ShowChange(Received received) {
  const Record after = SeasonPassUtil::GetUserSeasonPass(seasonId);
  const bool hasChanged = shownExp != after.exp() || state.receivedNormalLevel != after.received_normal_level() ||
                          (!state.hasPremiumPass && after.is_purchsed_premium() != 0);
  if (!hasChanged) co_return;
  {
    const ui::TapToSkip skip(*skipArea);
    co_await PlayLevelUp(after, skip);
    if (!received.empty()) co_await PlayReceived(after, skip);
  }
  ShowRecord(after);
  if (auto bonuses = common::BonusFactory::CreateBonusListSummaryByRewardInfoList(received); !bonuses.empty())
    co_await common::ItemGet::Open(std::move(bonuses));
}

engine::Task<> SeasonStepListView::PlayLevelUp(const Record& after, const ui::TapToSkip& skip) {
  if (shownExp < after.exp()) audio::Sound::Instance().InBuildSePlayer().Play("se_ui_men_32");
  double from = shownExp;
  for (uint32_t level = state.level; level <= after.received_normal_level() && !skip.IsTapped(); ++level) {
    state.level = level;
    Refresh();
    ShowGauge(from);
    if (level == steps->MaxLevel()) break;
    co_await FillGauge(from, after.exp(), level, skip);
    from = steps->ExpOf(level + 1);
  }
}

// Fills the gauge, quickly at first and then ever slower.
engine::Task<> SeasonStepListView::FillGauge(double from, uint32_t to, uint32_t level, const ui::TapToSkip& skip) {
  const uint32_t top = steps->ExpOf(level + 1);
  for (double value = from; to - value >= 0.5 && !skip.IsTapped(); co_await engine::NextFrame()) {
    value = std::min<double>(value + (to - value) * 0.1, top);
    ShowGauge(value);
    if (value < top) continue;
    audio::Sound::Instance().InBuildSePlayer().Play("se_ui_men_22");
    co_return;
  }
}

engine::Task<> SeasonStepListView::PlayReceived(const Record& after, const ui::TapToSkip& skip) {
  constexpr double kSecondsPerLevel = 0.2;
  state.hasPremiumPass = after.is_purchsed_premium() != 0;
  uint32_t level = state.receivedNormalLevel, end = after.received_normal_level();
  if (state.hasPremiumPass) {
    level = std::min(level, state.receivedPremiumLevel);
    end = std::max(end, after.received_premium_level());
  }
  std::vector<engine::Task<>> stamps;
  while (level < end && !skip.IsTapped()) {
    co_await engine::Seconds(kSecondsPerLevel);
    ++level;
    const bool isNormal = state.receivedNormalLevel < level && level <= after.received_normal_level();
    const bool isPremium =
        state.hasPremiumPass && state.receivedPremiumLevel < level && level <= after.received_premium_level();
    if (isNormal) state.receivedNormalLevel = level;
    if (isPremium) state.receivedPremiumLevel = level;
    list->MoveToTargetIndex(static_cast<int>(level) - 1);
    Refresh();
    StepView* const view = FindStep(level);
    if (view && isNormal) stamps.push_back(view->NormalReward().PlayClearAnimation());
    if (view && isPremium) stamps.push_back(view->PremiumReward().PlayClearAnimation());
  }
  if (!skip.IsTapped()) co_await engine::WhenAll(std::move(stamps));
}

// ---- purchases

engine::Task<bool> SeasonStepListView::TellIfEnded() {
  if (hasEnded) co_await ui::Inform(app::Term("Shop/SeasonPassEndInfo"));
  co_return hasEnded;
}

engine::Task<> SeasonStepListView::BuyLevels() {
  const uint32_t count = co_await LevelPurchaseDialogView::Ask(steps, state.level, state.hasPremiumPass);
  if (count == 0 || co_await TellIfEnded()) co_return;
  const auto reply = co_await net::SeasonPassApi::BuyLevelAsync(seasonId, count);
  co_await ShowChange(reply->receive_reward_list());
}

engine::Task<> SeasonStepListView::BuyPremiumPass() {
  const bool isPaid = co_await PremiumPurchaseDialogView::Ask(steps->PremiumRewardsUpTo(state.level), premiumPrice);
  if (!isPaid || co_await TellIfEnded()) co_return;
  const auto reply = co_await net::SeasonPassApi::BuyPremiumPassAsync(seasonId);
  co_await ui::Inform(app::Term("Shop/PurchaseSuccess", app::Term("Shop/SeasonPassPremiumPass")));
  co_await ShowChange(reply->receive_reward_list());
}

}  // namespace economy
