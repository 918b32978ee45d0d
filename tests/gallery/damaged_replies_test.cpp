// Damages the first reply of each path. An error may be shown, and the next attempt must succeed.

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
using loopback::HttpCall;

struct Damage {
  const char* verb;
  void (*spoil)(HttpAnswer&);  // without a function the world refuses the request
};
constexpr Damage kDamages[] = {
    {"empties", [](HttpAnswer& answer) { answer.body.clear(); }},
    {"cuts", [](HttpAnswer& answer) { answer.body.resize(answer.body.size() / 2); }},
    {"garbles", [](HttpAnswer& answer) { answer.body.assign(answer.body.size() + 1, '\xff'); }},
    {"doubles", [](HttpAnswer& answer) { answer.body += answer.body; }},  // repeats every row
    {"refuses", nullptr},
};

// Five consecutive seeds damage each path in each way.
struct DamagedReplies : Tour, testing::WithParamInterface<uint32_t> {
  // Begins to damage replies.
  void DamageEachPathOnce() {
    world.ChangeAnswers("", [this](const HttpCall& call) -> std::optional<HttpAnswer> {
      const Damage& damage = DamageOf(call.path);
      if (damage.spoil || !IsDue(call.path)) return std::nullopt;
      return world::GameWorld::Refuses("level: 3 msg: 'Not now.'");
    });
    world.Server().Tamper([this](const HttpCall& call, HttpAnswer& answer) {
      const Damage& damage = DamageOf(call.path);
      if (damage.spoil && IsDue(call.path)) damage.spoil(answer);
    });
  }

  static const Damage& DamageOf(const std::string& path) {
    return kDamages[(std::hash<std::string>()(path) + GetParam()) % std::size(kDamages)];
  }
  // Damages one reply of each path. Files and web pages stay whole.
  bool IsDue(const std::string& path) {
    if (path.starts_with("/resources/") || path.starts_with("/notices")) return false;
    const std::lock_guard lock(guard);
    if (!damaged.insert(path).second) return false;
    engine::LogInfo(engine::Format("The world {0} {1}", DamageOf(path).verb, path));
    ++count;
    return true;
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

// A step of the day during which a damaged reply comes is given up and repeated, since any screen may follow.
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

// From the title through the first play.
TEST_P(DamagedReplies, LetNewPlayersGoOn) {
  world.StartWithoutPlayers();
  DamageEachPathOnce();
  player.mostRepeats = 100;  // there is an error message for each path
  player.WalkHome();
}

INSTANTIATE_TEST_SUITE_P(Gallery, DamagedReplies, testing::ValuesIn(Tour::Seeds({1})));

}  // namespace
}  // namespace gallery
