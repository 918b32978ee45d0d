// Messages over any scene: toasts, notices, and the change of the combat power.

#include "ui/messages/general_message.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/task/waits.h"
#include "engine/ui/button.h"
#include "engine/ui/event_system.h"
#include "engine/ui/rect_transform.h"
#include "proto/stored_data.pb.h"
#include "support/pointer.h"
#include "support/record.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/fighting_power_dialog_view.h"
#include "ui/messages/general_message_view.h"
#include "ui/messages/notice_views.h"
#include "ui/window_test.h"

namespace ui {
namespace {

using testing::ElementsAre;

class GeneralMessageTest : public WindowTest {
 protected:
  std::function<void()> Note(const std::string& what) {
    return [this, what] { events.push_back(what); };
  }
  // Lists the texts that the only visible view of this class shows during these seconds.
  template <class TView>
  std::vector<std::string> Watch(const char* part, double seconds) {
    std::vector<std::string> shown;
    for (const double end = loop.Time().game + seconds; loop.Time().game < end; loop.Step()) {
      EXPECT_LE(Shown<TView>().size(), 1u);
      const std::string text = ShownText<TView>(part);
      if (!text.empty() && (shown.empty() || shown.back() != text)) shown.push_back(text);
    }
    return shown;
  }

  GeneralMessage& messages = GeneralMessage::Instance();
  std::vector<std::string> events;
};

TEST_F(GeneralMessageTest, ShowsToastsOneByOne) {
  messages.Post("one");
  messages.PostFront("two");
  messages.Post("three");
  EXPECT_THAT(Watch<GeneralMessageView>("text", 9), ElementsAre("one", "two", "three"));
  EXPECT_TRUE(Shown<GeneralMessageView>().empty());
}

TEST_F(GeneralMessageTest, DisabledButtonShowsItsReason) {
  auto& button = engine::Build<engine::Button>(
      {.layout = engine::Layout::Parse(
           R"({ "@components": [ { "@type": "DisabledReason", "term": "Only the leader can" } ] })")});
  int clicks = 0;
  button.Subscriptions() << button.ObserveClick().Subscribe([&](auto) {
    ++clicks;
    button.SetInteractable(false);
  });
  // The button is disabled, as by a running request, when this press begins.
  button.SetEnabled(false);
  engine::EventSystem::Current().PointerDown(0, engine::ScreenRect().Center());
  button.SetEnabled(true);
  engine::EventSystem::Current().PointerUp(0, engine::ScreenRect().Center());
  EXPECT_EQ(clicks, 0);

  support::Press(button.Object());
  EXPECT_EQ(clicks, 1);
  EXPECT_TRUE(Shown<GeneralMessageView>().empty()) << "this press was heard";
  for (int press = 0; press < 3; ++press) support::Press(button.Object());
  EXPECT_THAT(Watch<GeneralMessageView>("text", 4), ElementsAre("Only the leader can"));
  EXPECT_TRUE(Shown<GeneralMessageView>().empty()) << "once is enough";
  EXPECT_EQ(clicks, 1);
}

TEST_F(GeneralMessageTest, NextToastFollowsADestroyedOne) {
  messages.Post("toast");
  messages.PostNoticeDialog("notice");
  Wait(0.5);
  Shown<GeneralMessageView>().front()->Object().Destroy();
  Shown<NoticeDialogView>().front()->Object().Destroy();
  messages.Post("next");
  EXPECT_THAT(Watch<GeneralMessageView>("text", 9), ElementsAre("next"));
}

TEST_F(GeneralMessageTest, PostFrontShowsAToastAboveDialogs) {
  OpenOk("dialog");
  const auto inOrder = [this] {
    const auto views = window.Object().GetAllInChildren<engine::Component>(engine::SceneObject::Which::ActiveOnly);
    const auto place = [&](const auto* view) {
      return std::ranges::find(views, static_cast<const engine::Component*>(view));
    };
    return place(Shown<AlertDialogView>().front()) < place(Shown<GeneralMessageView>().front());
  };
  messages.Post("below");
  EXPECT_FALSE(inOrder());
  Wait(3);
  messages.PostFront("above");
  EXPECT_TRUE(inOrder());
}

TEST_F(GeneralMessageTest, NoticeWithButtonsDelaysOthers) {
  messages.PostNoticeDialog("first");
  loop.Step();
  messages.PostNoticeOneButtonDialog({.bodyText = "buttons", .closeButtonText = "ok", .lifeTime = 1});
  messages.PostNoticeDialog("second");
  messages.PostNoticeDialog("no longer true", [] { return false; });
  messages.PostNoticeDialog("third");
  EXPECT_TRUE(Shown<NoticeDialogView>().empty()) << "the first one is lost";
  EXPECT_EQ(ShownText<NoticeOneButtonDialogView>("bodyText"), "buttons");
  EXPECT_THAT(Watch<NoticeDialogView>("text", 10), ElementsAre("second", "third"));
}

TEST_F(GeneralMessageTest, NoticeGivesAtMostOneAnswer) {
  const auto press = [](const char* button) { return [button] { support::Press(button); }; };
  const auto nothing = [] {};
  const struct {
    const char* name;
    std::function<void()> action;
    bool hasTimeout, ignoresTimeout;
    std::vector<std::string> answers;
  } cases[] = {
      {"positive", press("positiveButton"), true, false, {"positive"}},
      {"negative", press("negativeButton"), true, false, {"negative"}},
      {"time runs out", nothing, true, false, {"timeout"}},
      {"without an action for that", nothing, false, false, {"negative"}},
      {"ignored", nothing, false, true, {}},
  };
  for (const auto& c : cases) {
    events.clear();
    TwoButtonDialog{.bodyText = "body",
                    .negativeButtonText = "no",
                    .positiveButtonText = "yes",
                    .lifeTime = 2,
                    .negativeAction = Note("negative"),
                    .positiveAction = Note("positive"),
                    .timeoutAction = c.hasTimeout ? Note("timeout") : std::function<void()>(),
                    .ignoreTimeoutNegativeAction = c.ignoresTimeout}
        .Show();
    Wait(1);
    c.action();
    Wait(3);
    EXPECT_EQ(events, c.answers) << c.name;
  }
}

TEST_F(GeneralMessageTest, ShowsQuestionsOneByOne) {
  const auto ask = [this](const std::string& name) {
    TwoButtonDialog{.bodyText = name,
                    .negativeButtonText = "no",
                    .positiveButtonText = "yes",
                    .lifeTime = 10,
                    .negativeAction = Note(name + " refused"),
                    .positiveAction = Note(name + " accepted")}
        .Show();
  };
  ask("Ann");
  messages.PostNoticeDialog("later");
  Wait(1);
  ask("Bob");
  Wait(1);
  EXPECT_EQ(ShownText<NoticeTwoButtonDialogView>("bodyText"), "Ann");
  EXPECT_THAT(events, ElementsAre());
  support::Press("positiveButton");
  Wait(1);
  EXPECT_EQ(ShownText<NoticeTwoButtonDialogView>("bodyText"), "Bob");
  support::Press("negativeButton");
  EXPECT_THAT(events, ElementsAre("Ann accepted", "Bob refused"));
  EXPECT_THAT(Watch<NoticeDialogView>("text", 3), ElementsAre("later"));
}

TEST_F(GeneralMessageTest, AsksOnceAboutEachSubjectWhileItIsOpen) {
  bool isOpen = true;
  const auto ask = [&isOpen](const std::string& text, const std::string& subject) {
    TwoButtonDialog{.bodyText = text,
                    .negativeButtonText = "no",
                    .positiveButtonText = "yes",
                    .lifeTime = 2,
                    .subject = subject,
                    .isStillOpen = [&isOpen] { return isOpen; }}
        .Show();
  };
  for (int time = 0; time < 3000; ++time) {
    ask("join " + std::to_string(time), "invitation of 8");
    ask("lead", "leadership for 8");
  }
  EXPECT_THAT(Watch<NoticeTwoButtonDialogView>("bodyText", 10), ElementsAre("join 0", "lead"));

  ask("again", "invitation of 8");
  ask("too late", "invitation of 9");
  Wait(1);
  isOpen = false;
  EXPECT_THAT(Watch<NoticeTwoButtonDialogView>("bodyText", 10), ElementsAre("again"));
}

TEST_F(GeneralMessageTest, FloodOfNoticesLeavesOnlyTheLatest) {
  messages.PostNoticeDialog("shown");
  for (int time = 0; time < 3000; ++time) {
    messages.PostNoticeDialog("Tom is ready.");
    messages.PostNoticeDialog("Tom isn't ready.");
  }
  EXPECT_THAT(Watch<NoticeDialogView>("text", 30), ElementsAre("shown", "Tom is ready.", "Tom isn't ready."));
  for (int stage = 0; stage < 3000; ++stage) messages.PostNoticeDialog(std::to_string(stage));
  EXPECT_THAT(Watch<NoticeDialogView>("text", 200), testing::AllOf(testing::SizeIs(21), testing::Contains("2999")));
}

TEST_F(GeneralMessageTest, NoticeCountsDownAndCloses) {
  std::vector<int> seconds;
  messages.PostNoticeOneButtonDialog({.bodyText = "",
                                      .closeButtonText = "ok",
                                      .closeAction = Note("closed"),
                                      .lifeTime = 3,
                                      .timeAction = [&](int left) {
                                        seconds.push_back(left);
                                        return std::to_string(left);
                                      }});
  Wait(3);
  EXPECT_THAT(events, ElementsAre());
  Wait(1);
  EXPECT_THAT(seconds, ElementsAre(3, 2, 1, 0));
  EXPECT_THAT(events, ElementsAre("closed"));
}

TEST_F(GeneralMessageTest, CombatPowerCountsToItsNewValue) {
  messages.ChangeFightingPower(1200, 1200);
  EXPECT_TRUE(Shown<FightingPowerDialogView>().empty());
  messages.ChangeFightingPower(1200, 1700);
  EXPECT_EQ(ShownText<FightingPowerDialogView>("changeText"), "1,200");
  messages.ChangeFightingPower(2000, 1800);
  loop.Step();
  EXPECT_EQ(ShownText<FightingPowerDialogView>("diffText"), "-200");
  std::vector<std::string> totals = Watch<FightingPowerDialogView>("changeText", 5);
  EXPECT_EQ(totals.front(), "2,000");
  EXPECT_EQ(totals.back(), "1,800");
  EXPECT_TRUE(std::ranges::is_sorted(totals, std::greater()));
  EXPECT_TRUE(Shown<FightingPowerDialogView>().empty());
}

TEST_F(GeneralMessageTest, CombatPowerStaysAsLongAsItsScreen) {
  auto& screen = engine::SceneObject::Make("screen").Add<engine::Button>();
  messages.ChangeFightingPower(1, 2);
  messages.SetFightingPowerDialogLifetime(screen);
  Wait(20);
  EXPECT_FALSE(Shown<FightingPowerDialogView>().empty());
  screen.Object().Destroy();
  loop.Step();
  EXPECT_TRUE(Shown<FightingPowerDialogView>().empty());
}

TEST_F(GeneralMessageTest, NoticeWhenAMercenaryContractExpires) {
  const auto merge = [](const std::string& data) {
    app::StoredContext::Instance().Merge(std::make_shared<const proto::StoredData>(Record<proto::StoredData>(data)));
  };
  const auto hire = [](int id, double seconds) {
    const auto end = app::AppDateTime::Now() + engine::TimeSpan::FromSeconds(seconds);
    return engine::Format("list {{ key: {0} value {{ expired_at: '{1:yyyy-MM-dd HH:mm:ss}' }} }}", id, end);
  };
  merge("setting { push_all: 1 push_mercenary_contract_expiration: 1 }");
  messages.RegisterNotify({});
  messages.RegisterNotify({});
  merge("mercenary_hire { " + hire(1, -5) + hire(2, 3600) + " }");
  Wait(8);
  EXPECT_TRUE(Shown<NoticeDialogView>().empty());
  app::AppDateTime::SyncServerTime(app::AppDateTime::Now().AddHours(1));  // as after the computer has slept
  EXPECT_THAT(Watch<NoticeDialogView>("text", 12), ElementsAre("Bar/NoticeExpired"));
}

using MissionCheck = WindowTest;

engine::Task<> SlowCheck(int& finished) {
  co_await engine::Seconds(8);
  ++finished;
}

TEST_F(MissionCheck, ContinuesDuringNewProgress) {
  int finished = 0;
  GeneralMessage::Instance().RegisterNotify([&finished] { return SlowCheck(finished); });
  for (int progress = 0; progress < 2; ++progress) {
    app::StoredContext::Instance().Merge(std::make_shared<const proto::StoredData>(
        Record<proto::StoredData>("condition_progress { list { key: 1 value {} } }")));
    Wait(6);
  }
  Wait(8);
  EXPECT_EQ(finished, 2);
}

}  // namespace
}  // namespace ui
