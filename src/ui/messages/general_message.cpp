#include "ui/messages/general_message.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "app/clock/app_date_time.h"
#include "app/notifications/local_push_notification.h"
#include "app/save_data/save_failure.h"
#include "app/stored_data/stored_context.h"
#include "engine/device/local_notifications.h"
#include "engine/device/services.h"
#include "engine/rx/sources.h"
#include "engine/rx/time.h"
#include "engine/task/waits.h"
#include "proto/stored_contents.pb.h"
#include "proto/stored_service.pb.h"
#include "scene/navigation/scene_helper.h"
#include "ui/messages/fighting_power_dialog_view.h"
#include "ui/messages/general_message_view.h"
#include "ui/messages/notices.h"
#include "ui/messages/shown_view.h"

namespace ui {

using engine::Task;
using scene::Window;

// ---- toasts

void GeneralMessage::PostMessage(Message message) {
  // A repeated tap must not queue the same message again.
  const auto isSame = [&](const Message& other) {
    return other.text == message.text && other.isFront == message.isFront;
  };
  if (std::ranges::any_of(messages, isSame)) return;
  messages.push_back(std::move(message));
  if (!showing || showing.IsDone()) showing = ShowMessages();
}

Task<> GeneralMessage::ShowMessages() {
  for (; !messages.empty(); messages.pop_front()) {
    const auto shown = Show(messages.front());
    co_await shown;
  }
}

Task<> GeneralMessage::Show(Message message) {
  constexpr double kHold = 2;
  auto* const layer = FindLayer(Window::Hierarchy::GeneralUI);
  if (!layer) co_await engine::Never();
  const ShownView<GeneralMessageView> view(message.isFront ? *layer->Parent() : *layer);
  view->SetText(message.text);
  co_await view->ShowAsync();
  co_await engine::Seconds(kHold);
  if (view) co_await view->HideAsync();
}

// ---- notices

void GeneralMessage::PostNoticeDialog(std::string text, std::function<bool()> isStillTrue) {
  if (QueueNotice({text, std::move(isStillTrue)})) engine::AppServices().notifications->ShowInBackground(text);
}

bool GeneralMessage::QueueNotice(Notice notice) {
  constexpr size_t kMostWaiting = 20;
  if (std::ranges::count(noticeTexts, notice.text, &Notice::text) > 0) return false;
  if (noticeTexts.size() == kMostWaiting) noticeTexts.pop_front();
  noticeTexts.push_back(std::move(notice));
  if (!IsShowingNotice()) notices = ShowNotices();
  return true;
}

void GeneralMessage::Ask(Question question) {
  questions.push_back(std::move(question));
  if (isAsking && IsShowingNotice()) return;  // the player answers one after the other
  notices.Dispose();
  notices = ShowNotices();
}

void GeneralMessage::Ask(const TwoButtonDialog& value, std::function<Task<>()> show) {
  const bool isShown = IsShowingNotice() && shownSubject == value.subject;
  const bool isWaiting = std::ranges::count(questions, value.subject, &Question::subject) > 0;
  if (!value.subject.empty() && (isShown || isWaiting)) return;
  engine::AppServices().notifications->ShowInBackground(value.bodyText);
  const auto isStillOpen = [isOpen = value.isStillOpen, isInterrupted = value.isInterrupted] {
    return (!isOpen || isOpen()) && !(isInterrupted && isInterrupted());
  };
  Ask({std::move(show), value.subject, isStillOpen});
}

void GeneralMessage::PostNoticeOneButtonDialog(const OneButtonDialog& value) {
  Ask({[value] { return ShowNotice(value); }});
}
void GeneralMessage::PostNoticeTwoButtonDialog(const TwoButtonDialog& value) {
  Ask(value, [value] { return ShowNotice(value); });
}
void GeneralMessage::PostNoticeTwoButtonCurrencyDialog(const TwoButtonCurrencyDialog& value) {
  Ask(value, [value] { return ShowNotice(value); });
}

Task<> GeneralMessage::ShowNotices() {
  while (!questions.empty() || !noticeTexts.empty()) {
    isAsking = !questions.empty();
    Task<> shown;
    if (isAsking) {
      const Question question = std::move(questions.front());
      questions.pop_front();
      if (question.isStillOpen && !question.isStillOpen()) continue;
      shownSubject = question.subject;
      shown = question.show();
    } else {
      const Notice notice = std::move(noticeTexts.front());
      noticeTexts.pop_front();
      if (notice.isStillTrue && !notice.isStillTrue()) continue;
      shown = ShowNotice(notice.text);
    }
    co_await shown;
    shownSubject.clear();
  }
}

// ---- combat power

void GeneralMessage::ChangeFightingPower(int start, int result) {
  auto* const layer = FindLayer(Window::Hierarchy::GeneralUI);
  if (start == result || !layer) return;
  if (fightingPower) fightingPower->Object().Destroy();
  fightingPower = ShowFightingPower(*layer, start, result);
}

void GeneralMessage::SetFightingPowerDialogLifetime(engine::Component& screen) {
  if (!fightingPower) return;
  fightingPower->SetWaitFadeStartTime(std::numeric_limits<float>::max());
  watches << screen.Object().ObserveDestroyed().Subscribe([view = fightingPower](auto) {
    if (view) view->Object().Destroy();
  });
}

// ---- what is told without being asked

void GeneralMessage::RegisterNotify(CheckMissions checkMissions) {
  if (std::exchange(isRegistered, true)) return;
  if (checkMissions) WatchMissions(std::move(checkMissions));
  WatchMercenaries();
  watches << app::ObserveSaveFailure().Subscribe([this](auto) { Post(app::Term("Dialog/ErrorFileSaveError")); });
}

void GeneralMessage::WatchMissions(CheckMissions check) {
  constexpr double kCalm = 5;  // progress comes in many small steps

  // The stream completes at a soft reset, which would flush a pending check when the data is gone.
  const auto progress = app::StoredContext::Instance().ObserveStoredData<proto::StoredConditionProgress>().AsUnit();
  watches << progress.Merge(rx::Never<rx::Unit>()).Throttle(kCalm).Subscribe([this, check = std::move(check)](auto) {
    if (!scene::SceneHelper::IsInMission()) watches << check().Owned();
  });
}

void GeneralMessage::WatchMercenaries() {
  const auto tell = [](const proto::MercenaryHire& hire) {
    const auto& name = hire.battle_player().player_summary().nickname();
    return [text = app::Term("Bar/NoticeExpired", name)](auto) {
      // Outside the window a reminder says the same.
      if (app::IsSend(app::LocalPushChannel::Mercenary)) Instance().QueueNotice({text, {}});
    };
  };
  watches << app::StoredContext::Instance().ObserveStoredData<proto::StoredMercenaryHire>().Subscribe(
      [this, tell](const auto& hires) {
        const auto timers = std::make_shared<rx::CompositeDisposable>();
        mercenaryTimers = rx::Disposable([timers] { timers->Dispose(); });
        const auto now = app::AppDateTime::Now();
        for (const auto& [id, hire] : *hires) {
          const auto end = app::AppDateTime::TryParseDateTime(hire->expired_at());
          if (!end || *end < now) continue;
          // Timers stand still while the computer sleeps.
          const auto isOver = [end](auto) { return app::AppDateTime::Now() >= *end; };
          *timers << rx::EveryFrame().Where(isOver).First().Subscribe(tell(*hire));
        }
      });
}

}  // namespace ui
