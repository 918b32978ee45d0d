// After a failure in a screen the player must be able to go on.

#include <gmock/gmock.h>

#include "app/busy/shared_interactable_mask.h"
#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "engine/task/waits.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"
#include "features/social/chat/chat_window.h"
#include "master/look_up.h"
#include "net/call.h"
#include "pmaster/item.pb.h"
#include "proto/nocontent.pb.h"
#include "scene/navigation/root_behaviour.h"
#include "scene/surroundings.h"
#include "scene/window/window.h"
#include "support/expected_error.h"
#include "support/journey.h"
#include "support/sample_ids.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"
#include "world/chat/chat_host.h"

namespace {

enum class Fault { Refusal, RefusalThatDoesNotWait, Exception };
enum class Place { Start, Click };

class FaultyScreen : public scene::RootBehaviour {
 public:
  static inline Fault fault;
  static inline Place place;
  static inline int attempts, successes;

  engine::Task<> StartAsync(scene::Scene&) override {
    Object().GetOrAdd<engine::Canvas>().Rectangle().Fill();
    buy->Rectangle().Fill();
    RunOn(buy->ObserveClick(), [] { return Buy(); });
    if (place == Place::Start) co_await Buy();
  }

 private:
  // Fails at the first attempt.
  static engine::Task<> Buy() {
    const auto lock = app::LockInput();
    ++attempts;
    co_await net::Call<proto::Nocontent>(net::Post("/faulty/buy"));
    if (fault == Fault::Exception && attempts == 1) master::Find<pmaster::Item>(0)->id();
    ++successes;
  }

  engine::Ref<engine::Button> buy{this, "buy"};
};

struct ScreenFailure : testing::Test, support::Journey {
  ScreenFailure() { player.WalkHome(); }

  void ExpectFreeAt(const std::string& name) {
    player.WaitUntil([&] {
      return engine::Scenes::Active() == name && !scene::Window::Instance().IsMasked() &&
             app::SharedInteractableMask::Instance().Mask() == app::InteractableMask::None;
    });
  }
};

struct ScreenFailures : ScreenFailure, testing::WithParamInterface<std::tuple<Fault, Place>> {};

TEST_P(ScreenFailures, LeaveTheScreenUsable) {
  const auto [fault, place] = GetParam();
  FaultyScreen::fault = fault;
  FaultyScreen::place = place;
  FaultyScreen::attempts = FaultyScreen::successes = 0;
  engine::Scenes::Register("shop", [] { engine::Build<FaultyScreen>(); });
  world.Server().On("/faulty/buy", [fault](const loopback::HttpCall& call) {
    const std::string level = fault == Fault::Refusal ? "level: 3" : "level: 8";
    auto answer = world::GameWorld::Refuses(level + " msg: 'Not enough coins.'");
    if (fault != Fault::Exception && call.number == 1) return answer;
    return loopback::HttpAnswer{.headers = answer.headers};
  });
  std::optional<support::ExpectedError> error;
  if (fault == Fault::Exception) error.emplace("A pmaster::Item is needed but missing");

  scene::Transition::Jump("shop");
  if (place == Place::Start) {
    player.Press("positiveButton");  // closes the message
    ExpectFreeAt("field_normal");
    scene::Transition::Jump("shop");
  } else {
    player.Press("buy");
    if (fault != Fault::Exception) player.Press("positiveButton");
    ExpectFreeAt("shop");
    EXPECT_EQ(FaultyScreen::successes, 0);
    player.Press("buy");
  }
  player.WaitUntil([] { return FaultyScreen::successes == 1; });
  ExpectFreeAt("shop");
}

INSTANTIATE_TEST_SUITE_P(InAScreen, ScreenFailures,
                         testing::Combine(testing::Values(Fault::Refusal, Fault::RefusalThatDoesNotWait,
                                                          Fault::Exception),
                                          testing::Values(Place::Start, Place::Click)));

TEST_F(ScreenFailure, BrokenSceneLeadsHome) {
  engine::Scenes::Register("shop", [] { engine::Layout::Parse("{ typo"); });
  const support::ExpectedError error("");
  scene::Transition::Next("shop");  // without a scene to go back to
  player.Press("positiveButton");
  ExpectFreeAt("field_normal");
}

// The test fails if an error is logged.
TEST_F(ScreenFailure, SoftResetClosesOpenDialogs) {
  const auto open = [] {
    ui::OpenOk("below");
    ui::BuildOkCancel("above", {}).KeepAcrossScenes().BuildOnWindow();
  };
  open();
  scene::SoftReset::Exec();
  player.GoOn();
  open();
  loop.Step(1);
}

// The client still gets chat messages while it disconnects.
TEST_F(ScreenFailure, SoftResetClosesChatAndMessages) {
  scene::Surroundings::Instance().leaveRealtime = []() -> engine::Task<> { co_await engine::Seconds(5); };
  ui::GeneralMessage::Instance().Post("Saved");
  social::ChatWindow::Open();
  player.Wait(1);
  scene::SoftReset::Exec();
  const auto others = loop.Every(engine::Phase::EndOfFrame, [this] {
    if (loop.Time().frame % 20 == 0) world.Chat().Say(sample::kThessaly, "world_1", "Is anybody there?");
  });
  player.GoOn();
}

}  // namespace
