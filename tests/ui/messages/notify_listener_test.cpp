// Tests of the messages for events of the notification service.

#include "ui/messages/notify_listener.h"

#include "engine/scene/scenes.h"
#include "net/api_test.h"
#include "proto/nocontent.pb.h"
#include "scene/back_key_event.h"
#include "scene/navigation/transition.h"
#include "streaming/notify.pb.h"
#include "support/master.h"
#include "support/pointer.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"
#include "ui/messages/general_message_view.h"
#include "ui/messages/notice_views.h"
#include "ui/window_test.h"

namespace ui {
namespace {

using testing::ElementsAre;

class NotifyTest : public WindowTest {
 protected:
  NotifyTest() {
    net::ProtoHttpConfig::ChangeWorld({.domain = server.Url()});
    subscriptions << listener.NotifyAsObservable().Subscribe([this](const auto& value) { told.push_back(value.type); });
  }
  void Send(const std::string& json) {
    LumoNotify::NotifyEvent event;
    event.set_generic(json);
    listener.OnNext(event);
    loop.Step();
  }
  void GoTo(const char* scene) {
    engine::Scenes::Register(scene, [] {});
    engine::Scenes::Load(scene).Forget();
    while (engine::Scenes::Active() != scene) loop.Step();
  }
  std::string NoticeText() const {
    const std::string text = ShownText<NoticeDialogView>("text");
    return text.empty() ? ShownText<NoticeTwoButtonDialogView>("bodyText") : text;
  }

  const support::TemporaryFolder folder;
  loopback::HttpHost server;
  const support::MasterInTest master{R"(
      guild_dungeon { id: 3 area_id: 4 difficulty: 2 } area { id: 4 contents_id: 5 text_name: 1 }
      guild_weekly_mission { id: 6 lv: 2 text_name: 1 } text_lang { id: 1 text: 'name' })"};
  const engine::LogCapture log;
  NotifyListener& listener = NotifyListener::Instance();
  std::vector<int> told;
  rx::CompositeDisposable subscriptions;
};

TEST_F(NotifyTest, ShowsCompleteEventsOnly) {
  const struct {
    const char* json;
    const char* notice;
  } cases[] = {
      {R"({ "type": 203, "view": ["Ann"] })", "Guild/NotiferNewMember"},
      {R"({ "type": 203, "view": [""] })", ""},
      {R"({ "type": 203 })", ""},
      {R"({ "type": 208 })", "Guild/NotiferExcluded"},
      {R"({ "type": 208, "view": null, "extra": null })", "Guild/NotiferExcluded"},
      {R"({ "type": 207, "extra": { "id": 6 } })", "Guild/NotiferAchievementComplete"},
      {R"({ "type": 207, "extra": { "id": 999 } })", ""},
      {R"({ "type": 209, "extra": { "id": 1 } })", ""},
      {R"({ "type": 210, "extra": { "guild_dungeon_id": 3 } })", "Guild/NotiferDungeonOpen"},
      {R"({ "type": 211, "extra": { "guild_dungeon_id": 99 } })", ""},
      {R"({ "type": 101, "view": ["Ann"], "extra": { "target_player_id": 12345678901 } })",
       "Friend/NotiferFriendRequest"},
      {R"({ "type": 101, "view": ["Ann"] })", ""},
      {R"({ "type": 601 })", ""},
  };
  for (const auto& c : cases) {
    told.clear();
    Send(c.json);
    EXPECT_EQ(NoticeText(), c.notice) << c.json;
    EXPECT_EQ(told.size(), 1u) << "others hear of it, whatever the player is told";
    Wait(15);
  }
}

TEST_F(NotifyTest, ContinuesAfterAnInvalidEvent) {
  for (const char* const broken : {"", "{", "[]", R"({ "type": "x" })", R"({ "type": 203, "view": 5 })"}) Send(broken);
  EXPECT_THAT(told, ElementsAre());
  Send(R"({ "type": 208 })");
  EXPECT_THAT(told, ElementsAre(208));
}

TEST_F(NotifyTest, OnlyAButtonAnswersARequest) {
  const char* const request = R"({ "type": 201, "view": ["Ann"], "extra": { "target_player_id": 5 } })";
  const auto paths = [this] {
    std::vector<std::string> all;
    for (const auto& call : server.Calls()) all.push_back(call.path);
    return all;
  };
  Send(request);
  Wait(15);
  EXPECT_THAT(paths(), ElementsAre());
  Send(request);
  Wait(1);
  support::Press("positiveButton");
  support::StepInRealTime(loop, [&] { return !paths().empty(); });
  EXPECT_THAT(paths(), ElementsAre("/guild/join/approve"));
}

TEST_F(NotifyTest, TellsThatTheGuildIsFull) {
  server.On("/guild/join/approve", net::Replies(Record<proto::Nocontent>("error { code: 7002 }")));
  Send(R"({ "type": 201, "view": ["Ann"], "extra": { "target_player_id": 5 } })");
  Wait(1);
  support::Press("positiveButton");
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return !Shown<GeneralMessageView>().empty(); }));
}

TEST_F(NotifyTest, ARequestWaitsForTheEndOfABattle) {
  for (const std::string arrivesIn : {"battle", "field"}) {
    GoTo(arrivesIn.c_str());
    for (int time = 0; time < 100; ++time)
      Send(R"({ "type": 101, "view": ["Ann"], "extra": { "target_player_id": 5 } })");
    Wait(1);
    EXPECT_EQ(NoticeText().empty(), arrivesIn == "battle");
    GoTo("battle");
    Wait(1);
    EXPECT_EQ(NoticeText(), "") << "it makes room for a battle that begins";
    GoTo("field");
    Wait(1);
    EXPECT_NE(NoticeText(), "");
    Wait(15);
    EXPECT_EQ(NoticeText(), "") << "a repeated request is asked once";
  }
}

TEST_F(NotifyTest, RequestAnsweredElsewhereDisappears) {
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"101", [this] { listener.CloseFriendRequest(5); }},
      {"101", [this] { Send(R"({ "type": 102, "extra": { "target_player_id": 5 } })"); }},  // both have asked
      {"201", [this] { listener.CloseGuildRequest(5); }},
      {"201", [this] { Send(R"({ "type": 203, "extra": { "target_player_id": 5 } })"); }},  // by another who leads
  };
  for (const auto& [type, answer] : cases) {
    const std::string request =
        R"({ "view": ["Ann"], "extra": { "target_player_id": 5 }, "type": )" + std::string(type) + "}";
    Send(request);
    Wait(1);
    EXPECT_NE(NoticeText(), "");
    answer();
    Wait(1);
    EXPECT_EQ(NoticeText(), "") << type;
    Send(request);
    Wait(1);
    EXPECT_NE(NoticeText(), "") << "a new request is asked";
    Wait(15);
  }
}

TEST_F(NotifyTest, RequestsOfOneWarDontCoverTheNext) {
  GoTo("gvg_field");
  Send(R"({ "type": 101, "view": ["Ann"], "extra": { "target_player_id": 5 } })");
  Send(R"({ "type": 101, "view": ["Ben"], "extra": { "target_player_id": 6 } })");
  GoTo("field");
  Wait(1);
  EXPECT_NE(NoticeText(), "");
  GoTo("gvg_field");
  Wait(15);
  EXPECT_EQ(NoticeText(), "");
  GoTo("field");
  Wait(1);
  EXPECT_NE(NoticeText(), "");
}

TEST_F(NotifyTest, MaintenanceLeadsToTheTitle) {
  int resets = 0;
  subscriptions << scene::SoftReset::ObserveSoftReset().Subscribe([&](auto) { ++resets; });
  OpenOk("another dialog");
  LumoNotify::NotifyEvent event;
  event.set_maintenance("now");
  listener.OnNext(event);
  Wait(0.5);
  EXPECT_EQ(ShownText<AlertDialogView>("body"), "Title/UnderMaintenanceNow");
  scene::BackKeyEvent::Press();
  EXPECT_EQ(resets, 1);
}

TEST_F(NotifyTest, KeepsTheLatestAnnouncement) {
  std::vector<std::string> titles;
  const auto watch = [&](const NotifyListener::AnnouncePtr& announce) { titles.push_back(announce->title()); };
  subscriptions << listener.AnnounceAsObservable().Subscribe(watch);
  for (const char* const title : {"one", "one", "two"}) {
    LumoNotify::NotifyEvent event;
    event.mutable_announce()->set_title(title);
    listener.OnNext(event);
  }
  EXPECT_THAT(titles, ElementsAre("one", "two"));
}

}  // namespace
}  // namespace ui
