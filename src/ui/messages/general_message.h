// Short messages that go by themselves, over every screen: toasts one after another, notices, and the change of the
// player's combat power.
//
//   GeneralMessage::Instance().Post(Term("Friend/MessageRemoveFriend", name));

#pragma once

#include <deque>
#include <functional>
#include <string>

#include "app/singleton.h"
#include "engine/scene/weak.h"
#include "engine/task/task.h"

namespace engine {
class Component;
}

namespace ui {

class FightingPowerDialogView;
struct OneButtonDialog;
struct TwoButtonDialog;
struct TwoButtonCurrencyDialog;

class GeneralMessage : public app::Singleton<GeneralMessage> {
 public:
  // A toast.
  void Post(std::string text) { PostMessage({std::move(text), false}); }
  void PostFront(std::string text) { PostMessage({std::move(text), true}); }  // over dialogs and everything else

  // Notices wait for each other. Those with buttons come first, and take the place of a text. Other players cause many
  // of them, so the same text waits only once, and only the latest texts are kept.
  // Shown also outside the window, if the game is in the background. `isStillTrue` is asked when the text's turn comes.
  void PostNoticeDialog(std::string text, std::function<bool()> isStillTrue = {});
  void PostNoticeOneButtonDialog(const OneButtonDialog& value);
  void PostNoticeTwoButtonDialog(const TwoButtonDialog& value);
  void PostNoticeTwoButtonCurrencyDialog(const TwoButtonCurrencyDialog& value);
  bool IsShowingNotice() const { return notices && !notices.IsDone(); }

  // Nothing is shown when the power has stayed the same.
  void ChangeFightingPower(int start, int result);
  // The popup that is there now stays as long as the screen does.
  void SetFightingPowerDialogLifetime(engine::Component& screen);

  // Tells from now on of contracts with mercenaries that end, and has missions checked when progress was made.
  using CheckMissions = std::function<engine::Task<>()>;
  void RegisterNotify(CheckMissions checkMissions);

 private:
  struct Message {
    std::string text;
    bool isFront;
  };
  static engine::Task<> Show(Message message);
  engine::Task<> ShowMessages();
  void PostMessage(Message message);

  struct Question {
    std::function<engine::Task<>()> show;
    std::string subject = {};
    std::function<bool()> isStillOpen = {};
  };
  struct Notice {
    std::string text;
    std::function<bool()> isStillTrue;
  };
  bool QueueNotice(Notice notice);  // returns false if the same text waits already
  engine::Task<> ShowNotices();
  void Ask(Question question);
  void Ask(const TwoButtonDialog& value, std::function<engine::Task<>()> show);
  void WatchMissions(CheckMissions check);
  void WatchMercenaries();

  std::deque<Message> messages;
  engine::Task<> showing;
  std::deque<Question> questions;
  std::string shownSubject;
  std::deque<Notice> noticeTexts;
  bool isAsking = false;  // whether the last notice has buttons
  engine::Task<> notices;
  engine::Weak<FightingPowerDialogView> fightingPower;
  bool isRegistered = false;
  rx::CompositeDisposable watches;
  rx::SerialDisposable mercenaryTimers;
};

}  // namespace ui
