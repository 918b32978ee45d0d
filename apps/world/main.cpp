// Runs the local world until a signal stops it. The first line of its output is its address.

#include <sys/resource.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <csignal>
#include <iostream>
#include <optional>
#include <random>
#include <string>
#include <thread>
#include <vector>

#include "engine/errors.h"
#include "engine/loop/callback_list.h"
#include "proto/player.pb.h"
#include "world/game_world.h"
#include "world/party/party_services.h"
#include "world/server/neighbours.h"
#include "world/server/news.h"
#include "world/time_zone.h"

namespace {

constexpr const char* kUsage =
    "usage: world_server [--port 8080] [--saves FOLDER] [--new-player] [--later HOURS] [--maintenance MINUTES]";

volatile std::sig_atomic_t isOver = 0;

struct Options {
  world::GameWorld::Settings world{.port = 8080,
                                   .seed = std::random_device()(),
                                   .timeZone = world::MachinesTimeZone(),
                                   .followsCalendar = true,
                                   .additions = "data/world/seasoned"};
  bool isForNewPlayers = false;
  std::optional<int> maintenanceAfterMinutes;
};

template <class T>
T ReadNumber(const std::string& word) {
  T number = 0;
  const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
  if (error != std::errc() || end != word.data() + word.size()) throw engine::Error(kUsage);
  return number;
}

Options Read(const std::vector<std::string>& words) {
  Options options;
  for (size_t i = 0; i < words.size(); ++i) {
    const bool hasValue = i + 1 < words.size();
    if (words[i] == "--new-player")
      options.isForNewPlayers = true;
    else if (words[i] == "--port" && hasValue)
      options.world.port = ReadNumber<uint16_t>(words[++i]);
    else if (words[i] == "--saves" && hasValue)
      options.world.saves = words[++i];
    else if (words[i] == "--later" && hasValue)
      options.world.secondsLater = int64_t{3600} * ReadNumber<int>(words[++i]);
    else if (words[i] == "--maintenance" && hasValue)
      options.maintenanceAfterMinutes = ReadNumber<int>(words[++i]);
    else
      throw engine::Error(kUsage);
  }
  return options;
}

// Each connection takes one of the files that the process may open, and without a free one nothing can be saved.
void RaiseFileLimit() {
  rlimit files{};
  if (getrlimit(RLIMIT_NOFILE, &files) != 0) return;
  files.rlim_cur = files.rlim_max;
  setrlimit(RLIMIT_NOFILE, &files);
}

// Puts the world into maintenance once, for two minutes.
class Maintenance {
 public:
  Maintenance(world::GameWorld& world, std::optional<int> afterMinutes) : world(world) {
    if (afterMinutes) change = int64_t{*afterMinutes} * 60'000;
  }
  void Step(int64_t nowMs) {
    if (!change || nowMs < *change) return;
    isUnderWay = !isUnderWay;
    world.SetMaintenance(isUnderWay);
    change = isUnderWay ? std::optional(nowMs + 120'000) : std::nullopt;
  }

 private:
  world::GameWorld& world;
  std::optional<int64_t> change;
  bool isUnderWay = false;
};

}  // namespace

int main(int argc, char** argv) try {
  const Options options = Read({argv + 1, argv + argc});
  std::signal(SIGTERM, [](int) { isOver = 1; });
  // `./run` starts the world with SIGINT ignored, as it ends the client first.
  if (std::signal(SIGINT, SIG_IGN) != SIG_IGN) std::signal(SIGINT, [](int) { isOver = 1; });
  RaiseFileLimit();
  world::GameWorld world(options.world);
  if (options.isForNewPlayers) world.StartWithoutPlayers();
  world.WakeBots();
  world::News news(world);
  world::Neighbours neighbours(world);
  Maintenance maintenance(world, options.maintenanceAfterMinutes);
  world.Step(0);  // Fights the due battles of long background runs first, which may take longer than a client waits for
                  // a reply.
  std::cout << world.Address() << std::endl;

  // After a stall, such as Ctrl+Z in the terminal, time goes on from where it stopped: otherwise the players would have
  // been silent for so long, and would lose their battles.
  constexpr int64_t kLongestStepMs = 1000;
  int64_t milliseconds = 0;
  auto last = std::chrono::steady_clock::now();
  while (!isOver) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    world.Server().ForgetCalls();
    const auto passed = std::chrono::floor<std::chrono::milliseconds>(std::chrono::steady_clock::now() - last);
    last += passed;
    milliseconds += std::min<int64_t>(passed.count(), kLongestStepMs);
    world.Step(milliseconds);
    engine::RunContained([&] { news.Step(milliseconds); });
    engine::RunContained([&] { neighbours.Step(milliseconds); });
    maintenance.Step(milliseconds);
  }
  world.Finish();
} catch (const std::exception& problem) {
  std::cerr << "The world can't run: " << problem.what() << '\n';
  return 1;
}
