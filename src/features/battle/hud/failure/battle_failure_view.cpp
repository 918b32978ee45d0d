#include "features/battle/hud/failure/battle_failure_view.h"

#include <cmath>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/text/localized_format_string.h"
#include "engine/random/random.h"
#include "engine/text/format.h"
#include "engine/tween/tween.h"
#include "master/queries/presentation.h"
#include "pmaster/system.pb.h"

namespace battle {

void BattleFailureView::Created() {
  subscriptions << tapButton->ObserveClick().Subscribe([this](auto) { isFinished = true; });
}

void BattleFailureView::Setup() {
  Hide();
  const auto rows = master::TipsMaster::FindAllByViewType(master::TipsMaster::ViewType::BattleResult);
  if (rows.empty()) return;
  const int pick = engine::SharedRandom().Next(static_cast<int>(rows.size()));
  tipResourceId = rows[static_cast<size_t>(pick)]->resource_id();
}

void BattleFailureView::Show(Type type) {
  currentShowType = type;
  isFinished = false;
  shownSeconds = 0;
  const bool isOver = type != Type::Continue && type != Type::RetryWait;  // a tap closes the view
  const bool showsTip = type == Type::Lose && tipResourceId != 0;

  title->SetText(app::Term(engine::Format("Battle/FailureTitle{0}", engine::EnumName(type))));
  ShowNote(engine::Format("Battle/FailureNote{0}", engine::EnumName(type)));
  textTime->Object().SetActive(type == Type::RetryWait);
  continueButtonView->SetActive(false);
  retireButton->Object().SetActive(type == Type::Continue && allowsRetire);
  tapButton->Object().SetActive(isOver);
  tips->Object().SetActive(showsTip);
  if (showsTip) tips->SetAssetPath(std::to_string(tipResourceId));

  if (Object().IsActive()) return;
  SetActive(true);
  fading =
      engine::Tween::FromTo(0.f, 1.f, 0.3, [this](float alpha) { SetAlpha(alpha); }).SetTarget(this).Play().Owned();
}

void BattleFailureView::ShowNote(const std::string& term) {
  const bool isLost = currentShowType == Type::Continue || currentShowType == Type::Lose;
  const std::string text = app::Term(term);
  note->SetText(isLost && !advice.empty() ? text + "\n" + advice : text);
}

bool BattleFailureView::IsTapWaited() const {
  constexpr float kReadingSeconds = 4;
  return tapButton->Object().IsActiveInHierarchy() && shownSeconds >= kReadingSeconds;
}

void BattleFailureView::ShowContinue() {
  Show(Type::Continue);
  RefreshContinue();
}

void BattleFailureView::RefreshContinue() {
  continueButtonView->Refresh();
  if (!continueButtonView->IsOffered()) ShowNote("Battle/FailureNoteNoContinue");
  prevUpdateContinueTime = app::AppDateTime::Now();
}

void BattleFailureView::ShowRetry(int seconds) {
  Show(Type::RetryWait);
  retryTimer = static_cast<float>(seconds);
  CountDown(0);
}

void BattleFailureView::CountDown(float seconds) {
  retryTimer -= seconds;
  textTime->SetText(std::to_string(static_cast<int>(std::ceil(retryTimer))));
  if (retryTimer <= 0) Show(Type::Lose);
}

void BattleFailureView::Update() {
  shownSeconds += FrameSeconds();
  if (currentShowType == Type::RetryWait) return CountDown(FrameSeconds());

  // The next day brings new free continues.
  if (currentShowType == Type::Continue && !app::IsSameAppdate(prevUpdateContinueTime, app::AppDateTime::Now())) {
    RefreshContinue();
  }
}

}  // namespace battle
