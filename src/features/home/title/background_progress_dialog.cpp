/*
 * Shows how far the background battles have got and lets the player stop them. Open builds the
 * dialog, fills it through Setup and waits until it is closed. The positive button first sends the
 * abort request, and the result is sent only when its reply arrives.
 */
#include "features/home/title/background_progress_dialog.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "net/api/battle_api.h"
#include "proto/battle_result.pb.h"
#include "ui/dialogs/until_closed.h"

namespace home {

using app::ToCommaString;

// Multiplies the average time of a finished battle by the battles left. With 4 of 10 done after
// 120 seconds, a battle takes 30 seconds, so the 6 others need 180.
std::optional<engine::TimeSpan> RemainingTime(const proto::BackgroundStatus& status, engine::DateTime now) {
  const uint32_t done = status.reward().total();
  // Avoids a division by zero; Setup shows a text instead of a time.
  if (done == 0) return std::nullopt;
  const auto start = app::AppDateTime::FromUnixTime(static_cast<int64_t>(status.start_ts()));
  // Compares before subtracting, because the unsigned difference would wrap if more battles were
  // done than planned.
  const double left = status.loop_cnt() > done ? status.loop_cnt() - done : 0;
  return engine::TimeSpan::FromSeconds(std::trunc((now - start).TotalSeconds() / done * left));
}

BackgroundProgressDialog::BackgroundProgressDialog() = default;
BackgroundProgressDialog::~BackgroundProgressDialog() = default;

engine::Task<bool> BackgroundProgressDialog::Open(const BackgroundProgressDialog& original,
                                                  proto::BackgroundStatus status) {
  // The callbacks refer to this variable and to the status, which both live on while Open waits
  // for the dialog to close.
  bool isStopped = false;
  const auto dialog =
      ui::ConfirmDialog<BackgroundProgressDialog>::Builder(original, [&status](BackgroundProgressDialog& view) {
        view.Setup(status);
      }).SetPositiveButton([&isStopped](int) {
          isStopped = true;
        }).BuildOnWindow();
  co_await ui::UntilClosed(dialog);
  co_return isStopped;
}

void BackgroundProgressDialog::Created() {
  subscriptions << ObservePositiveClicked().Subscribe([this](auto) {
    subscriptions << net::BattleApi::BackgroundAbort().Subscribe([this](const auto&) { SendResult(0); });
  });
}

void BackgroundProgressDialog::Setup(const proto::BackgroundStatus& status) {
  const auto& reward = status.reward();
  completedNumText->SetText(ToCommaString(reward.total()) + "/" + ToCommaString(status.loop_cnt()));
  winNumText->SetText(std::to_string(reward.win()));
  // Limits the wins to the total, so that the unsigned subtraction can't wrap.
  loseNumText->SetText(std::to_string(reward.total() - std::min(reward.win(), reward.total())));
  const auto left = RemainingTime(status, app::AppDateTime::Now());
  // Uses the total hours, so 26 hours and 5 minutes appear as 26:05:00 and not as a day and two
  // hours.
  scheduledEndTime->SetText(left ? engine::Format("{0:D2}:{1:D2}:{2:D2}", static_cast<int64_t>(left->TotalHours()),
                                                  left->Minutes(), left->Seconds())
                                 : app::Term("Title/BackgroundMeasuring").ToString());
  emptyRewardObj->SetActive(reward.reward_list().empty());
  common::ShowBonusList(*rewardScrollView,
                        common::BonusFactory::CreateBonusListSummaryByRewardInfoList(reward.reward_list()));
}

}  // namespace home
