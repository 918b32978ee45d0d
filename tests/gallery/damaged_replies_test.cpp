// Each path's reply is damaged once. The player is told or needn't know, and the next attempt succeeds.

#include <atomic>
#include <mutex>
#include <set>

#include "engine/text/format.h"
#include "gallery/tour.h"
#include "journey/day.h"
#include "support/expected_error.h"

namespace gallery {
namespace {

using loopback::HttpAnswer;

constexpr std::pair<const char*, void (*)(HttpAnswer&)> kDamages[] = {
    {"empties", [](HttpAnswer& answer) { answer.body.clear(); }},
    {"cuts", [](HttpAnswer& answer) { answer.body.resize(answer.body.size() / 2); }},
    {"garbles", [](HttpAnswer& answer) { answer.body.assign(answer.body.size() + 1, '\xff'); }},
    {"doubles", [](HttpAnswer& answer) { answer.body += answer.body; }},  // every row twice
    {"refuses", [](HttpAnswer& answer) { answer = world::GameWorld::Refuses("level: 3 msg: 'Not now.'"); }},
};

// Five seeds in a row damage each path in each way.
struct DamagedReplies : Tour, testing::WithParamInterface<uint32_t> {
  // From now on. Files and web pages aren't replies.
  void DamageEachPathOnce() {
    world.Server().Tamper([this](const loopback::HttpCall& call, HttpAnswer& answer) {
      if (call.path.starts_with("/resources/") || call.path.starts_with("/notices")) return;
      const std::lock_guard lock(guard);
      if (!damaged.insert(call.path).second) return;
      const auto& [verb, spoil] = kDamages[(std::hash<std::string>()(call.path) + GetParam()) % std::size(kDamages)];
      engine::LogInfo(engine::Format("The world {0} {1}", verb, call.path));
      spoil(answer);
      ++count;
    });
  }

  const support::ExpectedError replies{"", support::ExpectedError::May};
  std::mutex guard;
  std::set<std::string> damaged;
  std::atomic<int> count = 0;
};

TEST_P(DamagedReplies, CloseNoScene) {
  Open("field_normal");
  GoOn();
  DamageEachPathOnce();
  for (const auto& scene : Scenes()) {
    try {
      std::string problem;
      for (int before = -1; before != count;) {
        before = count;
        problem = Visit(scene);
      }
      EXPECT_EQ(problem, "") << scene;
    } catch (const std::exception& error) {
      FAIL() << scene << ": " << error.what();
    }
  }
}

// Whatever is under way when the damaged reply comes is given up, since nobody knows what the player sees then.
TEST_P(DamagedReplies, LetTheDayGoOn) {
  struct Interruption {};
  Open("field_normal");
  ReturnHome();
  DamageEachPathOnce();
  int known = count;
  bool isPlaying = false;
  player.step = [&](double seconds) {
    loop.Step(seconds);
    if (isPlaying && known != count) throw Interruption();
  };
  for (const auto& part : journey::PartsOfDay(player)) {
    for (bool isOver = false; !isOver;) {
      try {
        isPlaying = true;
        part();
        isOver = true;
      } catch (const Interruption&) {
        isPlaying = false;
        known = count;
        ReturnHome();
      }
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Gallery, DamagedReplies, testing::ValuesIn(Tour::Seeds({1})));

}  // namespace
}  // namespace gallery
