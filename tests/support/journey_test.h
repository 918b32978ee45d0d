// The fixture of a feature's journey test: the real client, the local world and the sample player. See docs/world.md.

#pragma once

#include <gmock/gmock.h>

#include <atomic>

#include "engine/scene/scenes.h"
#include "engine/simulation/pointer.h"
#include "game/game.h"
#include "net/errors/api_error_code.h"
#include "proto/stored_data.pb.h"
#include "scene/args/dungeon_args.h"
#include "scene/back_key_event.h"
#include "scene/navigation/router.h"
#include "scene/navigation/transition.h"
#include "support/journey.h"

namespace support {

struct JourneyTest : testing::Test, Journey {
  using Journey::Journey;

  // The player's data in the world. The client gets edits at the login or with the next reply.
  proto::StoredData& Stored() { return world.Player().Get<proto::StoredData>(); }
  // Merges a text into the player's data: ChangePlayer("player { dodo: 0 }").
  void ChangePlayer(const std::string& text) { world.Player().Merge("proto.StoredData {" + text + "\n}"); }

  // Starts the client, logs in and opens a scene. For one with an argument: LogIn(), jump there, Settle().
  void Open(const std::string& scene) {
    game::StartAt(loop, scene);
    Settle();
  }
  void LogIn() { game::LogIn(loop); }
  // Logs in and opens the story at one of its stages. "startButton" starts it.
  void OpenStory(uint32_t stageId) {
    LogIn();
    scene::Transition::Jump("dungeon_story", std::make_shared<scene::DungeonStorySceneParameter>(stageId));
    Settle();
  }

  // Waits until a touch reaches the object of that name ("buy", "footer/buy"), touches it, and lets the client settle.
  void Press(std::string_view name) {
    player.Touch(name);
    Settle();
  }
  // Two touches within one frame, as impatient players do.
  void PressTwice(std::string_view name) {
    WaitUntil([name] { return journey::FindTouchable(name) != nullptr; });
    const glm::vec2 point = engine::simulation::FindTouchablePoint(*journey::FindTouchable(name)).value();
    engine::simulation::PressAt(point);
    engine::simulation::PressAt(point);
    Settle();
  }
  void PressBackKey() {
    scene::BackKeyEvent::Press();
    Settle();
  }
  void Settle() { player.Settle(); }
  void WaitUntil(const std::function<bool()>& done) { player.WaitUntil(done); }
  void WaitForText(const std::string& words) {
    player.WaitUntil([&] { return Shows(words); }, words);
  }
  void WaitForScene(const std::string& name) {
    player.WaitUntil([&] { return Scene() == name; }, name);
    Await(scene::Router::UntilArrived());  // an earlier transition would be ignored
  }
  // Waits for a battle's end, and taps through its result to the next screen.
  void FinishBattle(const std::string& scene) {
    WaitForScene("battle_result");
    for (int second = 0; second < 60 && Scene() == "battle_result"; ++second) {
      player.Wait(1);
      for (const auto* button : {"tapNextButton", "positiveButton", "resetButton"}) {
        if (journey::FindTouchable(button)) player.Touch(button);
      }
    }
    WaitForScene(scene);
    Settle();
  }
  // Returns how many requests to a path the world has received.
  int Requests(const std::string& path) {
    return int(std::ranges::count(world.Server().Calls(), path, &loopback::HttpCall::path));
  }
  // Runs a request or task to its end, and throws what it throws: Await(net::ItemApi::SellAsync(5001, 1)).
  template <class Awaitable>
  void Await(Awaitable awaitable) {
    const auto task = [](Awaitable awaited) -> engine::Task<> { co_await awaited; }(std::move(awaitable));
    WaitUntil([&] { return task.IsDone(); });
    task.Get();
  }

  // Returns all texts on the screen: EXPECT_THAT(Texts(), Contains(HasSubstr("Sold"))).
  static std::vector<std::string> Texts() { return journey::VisibleTexts(); }
  // Returns whether one of them contains the words: EXPECT_TRUE(Shows("Sold")). If not, the failure lists all texts.
  static testing::AssertionResult Shows(const std::string& words) {
    const auto texts = Texts();
    if (testing::Value(texts, testing::Contains(testing::HasSubstr(words)))) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "the screen shows " << testing::PrintToString(texts);
  }
  static std::string Scene() { return engine::Scenes::Active(); }

  // Refuses the next request to a path with a code, whose message the client shows. Open() can't close that message:
  // for a request at a screen's start, log in, refuse it, and jump there.
  void RefuseNext(const std::string& path, net::ApiErrorCode::Code code = net::ApiErrorCode::None) {
    const auto refusal = world::GameWorld::Refuses("level: 3 code: " + std::to_string(code));
    world.ChangeAnswers(path, [refusal, isDone = std::make_shared<std::atomic<bool>>()](const auto&) {
      return isDone->exchange(true) ? std::nullopt : std::optional(refusal);
    });
  }
};

}  // namespace support
