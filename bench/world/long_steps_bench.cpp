// The longest steps of the world, which hold up all requests.

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/loop/frame_loop.h"
#include "engine/net/http_request.h"
#include "proto/social.pb.h"
#include "proto/stored_data.pb.h"
#include "realtime/events/message_protocol.h"
#include "realtime/relay/frames.h"
#include "realtime/service/web_socket_link.h"
#include "support/sample_ids.h"
#include "support/temporary_folder.h"
#include "world/chat/chat_host.h"
#include "world/game_world.h"
#include "world/referee/background_runs.h"

namespace world {
namespace {

using Clock = std::chrono::steady_clock;

// Measures single long steps of the world, or the waits that they cause. One case catches up on a
// night of background battles, one moves the calendar by 28 days, and one sends requests while
// chat posts are waiting. The first and the last keep their longest time in a counter, since a
// mean would hide one slow step. In the last case a single thread steps both the world and the
// client until each reply is there.
double MillisecondsSince(Clock::time_point start) {
  return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
}

// Times one step alone, so that the caller can keep the maximum. The steady clock doesn't jump
// when the system time is changed.
double StepMilliseconds(GameWorld& world) {
  const auto start = Clock::now();
  world.Step(0);
  return MillisecondsSince(start);
}

void BackgroundRunAfterANight(benchmark::State& state) {
  constexpr uint32_t kBattles = 450;
  constexpr int64_t kNight = 8 * 3600;
  // Refers to the entry in the map of counters, so raising it changes the reported value directly.
  // A new counter starts at 0.
  double& longest = state.counters["longest_step_ms"].value;
  for ([[maybe_unused]] const auto& turn : state) {
    // Building the world counts towards the time of the iteration, but not towards the counter.
    GameWorld world({});
    auto& player = world.AddPlayer(Database::kFirstAccount);
    world.Edit(Database::kFirstAccount, [](Request& request) {
      BeginBackgroundRun(request, {.room = "run", .stageId = sample::kFirstBattle, .count = kBattles});
    });
    // The run has begun by now, so the whole night falls within it: 28,800 seconds, or 64 for each
    // of the 450 battles.
    world.SetUnixNow(world.UnixNow() + kNight);
    while (player.Get<proto::StoredData>().background_battle().total() < kBattles)
      longest = std::max(longest, StepMilliseconds(world));
  }
}
BENCHMARK(BackgroundRunAfterANight)->Unit(benchmark::kSecond)->Iterations(1);

void ChangeOfRound(benchmark::State& state) {
  constexpr int64_t kSeason = 28 * 24 * 3600;
  // One world serves all iterations, so three of them move its clock on by 84 days.
  GameWorld world({.followsCalendar = true});
  for ([[maybe_unused]] const auto& turn : state) {
    world.SetUnixNow(world.UnixNow() + kSeason);
    world.Step(0);
  }
}
BENCHMARK(ChangeOfRound)->Unit(benchmark::kMillisecond)->Iterations(3);

// Measures how long a player waits for replies while another client posts a hundred lines at once.
void RequestsDuringAHundredPosts(benchmark::State& state) {
  using namespace realtime;
  constexpr int kPosts = 100;
  double& longest = state.counters["longest_wait_ms"].value;
  for ([[maybe_unused]] const auto& turn : state) {
    // Declared before the world, so that the folder is removed only after the world that saves
    // into it is gone.
    const support::TemporaryFolder folder;
    engine::FrameLoop loop;
    GameWorld world({.saves = folder / "saves"});
    world.AddPlayer(Database::kFirstAccount);
    world.Step(0);
    const auto session = world.OpenSession(Database::kFirstAccount);
    const auto speaker = LinkOverWebSocket({.host = world.Chat().Address()});
    speaker->Send(Serialize(RequestHead{1, OpCode::Auth}) + session);
    zuzoderaz::ChatPublish post;
    post.add_channels("world_1");
    post.mutable_body()->set_message("Hello!");
    // The posts take the ids 2 to 101, after the 1 of Auth, and are all sent before the first sync
    // request.
    for (int i = 0; i < kPosts; ++i)
      speaker->Send(Serialize(RequestHead{i + 2, OpCode::ChatPublish}) + post.SerializeAsString());

    const auto begin = Clock::now();
    // Ends after 101 frames have arrived, as many as were sent: Auth and 100 posts. They aren't
    // matched to their requests, so any frame counts.
    for (int replies = 0; replies <= kPosts;) {
      engine::HttpRequest request(world.Address() + "/player/sync");
      request.SetHeader("X-Kelpa-App-Session", session);
      request.SetBody("");
      const auto start = Clock::now();
      request.Send();
      // This thread drives both sides, so a blocking wait for the reply would keep the world from
      // stepping.
      while (!request.IsDone()) {
        world.Step(static_cast<int64_t>(MillisecondsSince(begin)));
        loop.Step(0.001);
        // The pause is part of the measured wait, so differences of about a millisecond mean
        // little.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
      }
      longest = std::max(longest, MillisecondsSince(start));
      while (speaker->Receive()) ++replies;
    }
  }
}
BENCHMARK(RequestsDuringAHundredPosts)->Unit(benchmark::kMillisecond)->Iterations(3);

}  // namespace
}  // namespace world
