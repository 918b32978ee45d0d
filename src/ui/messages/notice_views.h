// Notifications that slide in at the top of the screen and disappear after some time. Those with buttons show the
// remaining seconds.

#pragma once

#include <functional>
#include <string>

#include "app/currency.h"
#include "engine/rx/property.h"
#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace ui {

class TweenInvokerForWindow;

// Returns the text for the remaining seconds; called every second.
using NoticeCountdown = std::function<std::string(int secondsLeft)>;

struct OneButtonDialog {
  std::string bodyText, closeButtonText;
  std::function<void()> closeAction = {};  // called at any kind of end
  float lifeTime = 0;                      // in seconds; 0 uses the layout's value
  NoticeCountdown timeAction = {};
};

struct TwoButtonDialog {
  std::string bodyText, negativeButtonText, positiveButtonText;
  float lifeTime = 0;
  std::function<void()> negativeAction = {}, positiveAction = {};
  // Called when the time is over. If unset, that counts as the negative button, unless it is to be ignored.
  std::function<void()> timeoutAction = {};
  NoticeCountdown timeAction = {};
  bool ignoreTimeoutNegativeAction = false;
  bool interactableNegativeButton = true, interactablePositiveButton = true;
  // What is asked, such as "invitation of 8". While a question waits or is shown, others about the same are ignored.
  std::string subject = {};
  // Checked when the question's turn comes, as it may have waited for others. If it is over, it isn't asked.
  std::function<bool()> isStillOpen = {};
  // Also checked while the question is shown. Once it returns true, the question disappears, as when its time is over.
  std::function<bool()> isInterrupted = {};

  void Show() const;
};

struct TwoButtonCurrencyDialog : TwoButtonDialog {
  std::string currencyValue = {};
  app::Currency currencyType = app::Currency::None;
};

// ---- Views.

class NoticeViewBase : public engine::Component {
 public:
  ~NoticeViewBase() override;
  void SetBodyText(const std::string& text);
  // Places the view above the screen before it slides in.
  void WaitAbove();
  engine::Task<> ShowAsync() const;
  engine::Task<> HideAsync() const;

 protected:
  explicit NoticeViewBase(const char* body);

 private:
  engine::Ref<TweenInvokerForWindow> invoker{this, "invoker", engine::OnSelf, engine::Optional};
  engine::Ref<engine::Text> body;
};

class NoticeDialogView : public NoticeViewBase {
 public:
  NoticeDialogView() : NoticeViewBase("text") {}
  double GetWaitTime() const { return waitTime; }

 private:
  engine::Setting<float> waitTime{this, "waitTime", 3};
};

class TimedNoticeView : public NoticeViewBase {
 public:
  // Emits the remaining whole seconds at once, then every change.
  rx::Observable<int> ObserveTimeChange() const { return currentTime; }
  // Completes when a button was clicked, the time is over, or the notice is interrupted.
  engine::Task<> ShouldWait();

 protected:
  TimedNoticeView() : NoticeViewBase("bodyText") {}
  void StartTime(float seconds);
  void SetButtonClicked() { buttonClicked = true; }
  virtual void Timeout() {}
  virtual bool IsInterrupted() const { return false; }

 private:
  void ShowTime();

  engine::Setting<float> lifeTime{this, "lifeTime", 10};
  rx::ReactiveProperty<int> currentTime;
  double totalTime = 0;
  bool buttonClicked = false;
};

class NoticeOneButtonDialogView : public TimedNoticeView {
 public:
  NoticeOneButtonDialogView();
  ~NoticeOneButtonDialogView() override;
  void SetValue(const OneButtonDialog& value);
  void EndSequence();

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Button> closeButton{this, "closeButton"};
  engine::Ref<engine::Text> closeButtonText{this, "closeButtonText", engine::Under{"closeButton"}};
  std::function<void()> closeAction;
};

class NoticeTwoButtonDialogView : public TimedNoticeView {
 public:
  NoticeTwoButtonDialogView();
  ~NoticeTwoButtonDialogView() override;
  void SetValue(const TwoButtonDialog& next);
  void EndSequence();

 protected:
  void Created() override;
  void Timeout() override;
  bool IsInterrupted() const override { return value.isInterrupted && value.isInterrupted(); }

 private:
  // Calls one of the actions; later calls have no effect.
  void Answer(std::function<void()> TwoButtonDialog::* action);

  engine::Ref<engine::Button> negativeButton{this, "negativeButton"};
  engine::Ref<engine::Text> negativeButtonText{this, "negativeButtonText", engine::Under{"negativeButton"}};
  engine::Ref<engine::Button> positiveButton{this, "positiveButton"};
  engine::Ref<engine::Text> positiveButtonText{this, "positiveButtonText", engine::Under{"positiveButton"}};
  TwoButtonDialog value;
};

class NoticeTwoButtonCurrencyDialogView : public NoticeTwoButtonDialogView {
 public:
  NoticeTwoButtonCurrencyDialogView();
  ~NoticeTwoButtonCurrencyDialogView() override;
  void SetValue(const TwoButtonCurrencyDialog& value);

 private:
  // For the currencies' icons.
  engine::Ref<engine::Image> redOrb{this, "redOrb", engine::LaidOut{R"({ "@active": false })"}};
  engine::Ref<engine::Image> blueOrb{this, "blueOrb", engine::LaidOut{R"({ "@active": false })"}};
  engine::Ref<engine::Image> dodo{this, "dodo", engine::LaidOut{R"({ "@active": false })"}};
  engine::Ref<engine::Image> currency{this, "currency"};
  engine::Ref<engine::Text> currencyValue{this, "currencyValue"};
};

}  // namespace ui
