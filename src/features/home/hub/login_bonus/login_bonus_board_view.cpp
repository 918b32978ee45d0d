/*
 * Draws a login bonus as a calendar. The board fills in its texts and then builds one node for
 * each day of the block around the current day, and each node shows its reward and whether it is
 * received, due or still to come. The board remembers the node of the current day, through which
 * the dialogs stamp it. Days count from 0 in the calculations and from 1 in the labels.
 */
#include "features/home/hub/login_bonus/login_bonus_board_view.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/instantiate.h"
#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "pmaster/mission.pb.h"
#include "ui/images/asset_bundle_image.h"

namespace home {
namespace {

constexpr uint32_t kDaysPerBoard = 28;
constexpr float kReceivedAlpha = 0.4f;

// Returns the dates of a bonus that ends, or the last reward of one that doesn't.
std::string NoteOf(const LoginBonus& bonus) {
  const auto& group = bonus.GroupMaster();
  // Other types, and these two without a readable or definite closing date, fall through to the
  // last reward.
  if (bonus.Type() == proto::LoginBonusGroupType::Event || bonus.Type() == proto::LoginBonusGroupType::Comeback) {
    const auto close = app::AppDateTime::TryParseDateTime(group.close_date());
    if (close && !app::AppDateTime::IsIndefinite(*close)) {
      return app::Term("OpenClose", app::AppDateTime::ParseDateTimeText(group.open_date()),
                       app::AppDateTime::ParseDateTimeText(group.close_date()));
    }
  }
  // For a bonus without days the subtraction wraps to the largest number, for which GetBonusList
  // returns an empty list, so the note stays empty.
  const auto last = bonus.GetBonusList(bonus.MaxSequence() - 1);
  return last.empty() ? "" : app::Term("Dialog/GetSomething", last.front().Name()).ToString();
}

// Both arguments count from 0. If today is 3, days 0 to 2 are received, 4 is tomorrow and 5
// onwards is later.
LoginBonusView::State StateOfDay(uint32_t day, uint32_t today) {
  using enum LoginBonusView::State;
  if (day <= today) return day < today ? Received : Today;
  return day == today + 1 ? Tomorrow : Later;
}

}  // namespace

LoginBonusView::LoginBonusView() = default;
LoginBonusView::~LoginBonusView() = default;

void LoginBonusView::Show(uint32_t day, bool isEndOfRow, const common::Bonus& bonus, State state) {
  dayText->SetText(isEndOfRow ? app::Term("LoginBonusLastDayLabel", day) : app::Term("LoginBonusDayLabel", day));
  dayText->SetColor(engine::ThemeColor(isEndOfRow ? "warning" : "muted"));
  bonusIconView->SetBonus(bonus);
  bonusIconView->OpenDetailsOnTap();
  canvasGroup->SetAlpha(state == State::Received ? kReceivedAlpha : 1);
  clearEffectObject->SetActive(state == State::Received);
  selectEffectObject->SetActive(state == State::Today);
  nextIndicator->SetActive(state == State::Tomorrow);
}

void LoginBonusView::Stamp() { clearEffectObject->SetActive(true); }

engine::Task<> LoginBonusView::PlayClearAnimationAsync() {
  Stamp();
  // The node can be destroyed while the animation runs, so each step checks a weak reference.
  const engine::Weak<engine::SceneObject> stamp = clearEffectObject;
  const auto setScale = [stamp](float scale) {
    if (stamp) stamp->Transform().SetLocalScale(glm::vec3(scale));
  };
  co_await engine::Tween::FromTo(3.f, 1.f, 0.45, setScale).SetEase(engine::Ease::OutBounce).Play();
}

LoginBonusBoardView::LoginBonusBoardView() = default;
LoginBonusBoardView::~LoginBonusBoardView() = default;

void LoginBonusBoardView::Show(const LoginBonus& bonus) {
  backgroundImage->SetAssetPath(bonus.GroupMaster().image());
  nameText->SetText(bonus.Name());
  noteText->SetText(NoteOf(bonus));
  // The minimum keeps the unsigned subtraction from wrapping. With 28 days, position 3 leaves 28 -
  // 4 = 24, and position 28, after the last day, leaves 0.
  const uint32_t daysLeft = bonus.MaxSequence() - std::min(bonus.MaxSequence(), bonus.CurrentSequence() + 1);
  remainingDayText->SetText(app::Term("Field/LoginBonusDaysLeft", daysLeft));
  ShowDays(bonus);
}

void LoginBonusBoardView::ShowDays(const LoginBonus& bonus) {
  for (auto* const old : days->Children()) old->Destroy();
  // Also keeps the subtraction in the next step from wrapping.
  if (bonus.MaxSequence() == 0) return;

  const uint32_t current = bonus.CurrentSequence();
  // Integer division finds the start of the block. With 60 days, position 30 gives 28, so labels
  // 29 to 56 show. A finished calendar at position 60 is taken as 59 and shows the last block,
  // from 56.
  const uint32_t first = std::min(current, bonus.MaxSequence() - 1) / kDaysPerBoard * kDaysPerBoard;
  for (uint32_t day = first; day < std::min(first + kDaysPerBoard, bonus.MaxSequence()); ++day) {
    LoginBonusView& node = engine::InstantiateChild(*dayTemplate, *days);
    // With seven days a row, index 6, labelled 7, ends the first row. A row length of 0 means no
    // row ends, and must not reach the modulo.
    const bool isEndOfRow = bonus.DaysPerRow() != 0 && (day + 1) % bonus.DaysPerRow() == 0;
    // The constructor of LoginBonus rejects a day without rewards, so there is a first one.
    node.Show(day + 1, isEndOfRow, bonus.GetBonusList(day).front(), StateOfDay(day, current));
    if (day == current) today = &node;
  }
}

}  // namespace home
