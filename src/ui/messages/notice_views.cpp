#include "ui/messages/notice_views.h"

#include <utility>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "engine/values/rounding.h"
#include "ui/messages/general_message.h"
#include "ui/messages/general_message_view.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace ui {

void TwoButtonDialog::Show() const { GeneralMessage::Instance().PostNoticeTwoButtonDialog(*this); }

NoticeViewBase::NoticeViewBase(const char* body) : body(this, body) {}
NoticeViewBase::~NoticeViewBase() = default;

void NoticeViewBase::SetBodyText(const std::string& text) { body->SetText(text); }

void NoticeViewBase::WaitAbove() {
  engine::LayoutNow(Object());  // its height depends on the text
  auto& rectangle = engine::RectTransform::Of(Object());
  rectangle.SetAnchoredPosition({rectangle.AnchoredPosition().x, rectangle.Size().y});
}

engine::Task<> NoticeViewBase::ShowAsync() const { return PlayEnter(invoker); }
engine::Task<> NoticeViewBase::HideAsync() const { return PlayExit(invoker); }

void TimedNoticeView::StartTime(float seconds) {
  totalTime = seconds > 0 ? seconds : lifeTime;
  buttonClicked = false;
  ShowTime();
}

// Rounds up if at least a tenth of the next second is left.
void TimedNoticeView::ShowTime() { currentTime = engine::TruncateTo<int>(totalTime + 0.9); }

engine::Task<> TimedNoticeView::ShouldWait() {
  while (true) {
    totalTime -= engine::FrameLoop::Current().Time().delta;
    ShowTime();
    if (buttonClicked) co_return;
    if (totalTime <= 0 || IsInterrupted()) break;
    co_await engine::NextFrame();
  }
  Timeout();
}

// ---- One button.

NoticeOneButtonDialogView::NoticeOneButtonDialogView() = default;
NoticeOneButtonDialogView::~NoticeOneButtonDialogView() = default;

void NoticeOneButtonDialogView::Created() {
  subscriptions << closeButton->ObserveClick().Subscribe([this](auto) { SetButtonClicked(); });
}

void NoticeOneButtonDialogView::SetValue(const OneButtonDialog& value) {
  SetBodyText(value.bodyText);
  closeButtonText->SetText(value.closeButtonText);
  closeAction = value.closeAction;
  StartTime(value.lifeTime);
}

void NoticeOneButtonDialogView::EndSequence() {
  if (const auto action = std::exchange(closeAction, {})) action();
}

// ---- Two buttons.

NoticeTwoButtonDialogView::NoticeTwoButtonDialogView() = default;
NoticeTwoButtonDialogView::~NoticeTwoButtonDialogView() = default;

void NoticeTwoButtonDialogView::Created() {
  const auto answer = [this](std::function<void()> TwoButtonDialog::* action) {
    return [this, action](auto) {
      SetButtonClicked();
      Answer(action);
    };
  };
  subscriptions << negativeButton->ObserveClick().First().Subscribe(answer(&TwoButtonDialog::negativeAction))
                << positiveButton->ObserveClick().First().Subscribe(answer(&TwoButtonDialog::positiveAction));
}

void NoticeTwoButtonDialogView::SetValue(const TwoButtonDialog& next) {
  value = next;
  SetBodyText(value.bodyText);
  negativeButtonText->SetText(value.negativeButtonText);
  positiveButtonText->SetText(value.positiveButtonText);
  negativeButton->SetInteractable(value.interactableNegativeButton);
  positiveButton->SetInteractable(value.interactablePositiveButton);
  StartTime(value.lifeTime);
}

void NoticeTwoButtonDialogView::Answer(std::function<void()> TwoButtonDialog::* action) {
  const auto answered = std::exchange(value, {});
  if (answered.*action) (answered.*action)();
}

void NoticeTwoButtonDialogView::Timeout() {
  if (value.timeoutAction) Answer(&TwoButtonDialog::timeoutAction);
}

void NoticeTwoButtonDialogView::EndSequence() {
  if (!value.ignoreTimeoutNegativeAction) Answer(&TwoButtonDialog::negativeAction);
}

// ---- Two buttons and a currency.

NoticeTwoButtonCurrencyDialogView::NoticeTwoButtonCurrencyDialogView() = default;
NoticeTwoButtonCurrencyDialogView::~NoticeTwoButtonCurrencyDialogView() = default;

void NoticeTwoButtonCurrencyDialogView::SetValue(const TwoButtonCurrencyDialog& next) {
  NoticeTwoButtonDialogView::SetValue(next);
  currencyValue->SetText(next.currencyValue);
  using Type = app::Currency;
  const engine::Image* const picture = next.currencyType == Type::RedOrb    ? redOrb.Get()
                                       : next.currencyType == Type::BlueOrb ? blueOrb.Get()
                                       : next.currencyType == Type::Dodo    ? dodo.Get()
                                                                            : nullptr;
  if (picture) currency->SetSprite(picture->Sprite());
}

}  // namespace ui
