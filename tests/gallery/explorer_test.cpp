// A short run of the explorer from each scene, in a world that now and then fails. `scripts/explore` runs longer ones.

#include "journey/explorer.h"

#include <cstdlib>
#include <mutex>
#include <thread>

#include "gallery/gallery.h"

namespace gallery {
namespace {

uint32_t FromEnvironment(const char* name, uint32_t otherwise) {
  const char* const value = std::getenv(name);
  return value ? static_cast<uint32_t>(std::stoul(value)) : otherwise;
}

// Refuses, cuts or delays about one request in six. Runs on the server's threads.
class UnreliableServer {
 public:
  explicit UnreliableServer(uint32_t seed) : random(seed) {}

  std::optional<loopback::HttpAnswer> Answer(const loopback::HttpCall& call) {
    const uint32_t percent = Roll();
    if (percent >= 16) return std::nullopt;
    if (percent >= 10) {
      std::this_thread::sleep_for(std::chrono::milliseconds(300));
      return std::nullopt;
    }
    const bool isRefused = percent >= 4;
    engine::LogInfo((isRefused ? "The world refuses " : "The world cuts ") + call.path);
    if (isRefused) return world::GameWorld::Refuses("level: 3 code: 1");
    return loopback::HttpAnswer{.body = "never arrives", .breaksOffAfter = 3};
  }

 private:
  uint32_t Roll() {
    const std::lock_guard lock(mutex);
    return static_cast<uint32_t>(random() % 100);
  }

  std::mutex mutex;
  std::mt19937 random;
};

}  // namespace

TEST_P(EveryScene, SurvivesTheExplorer) {
  const uint32_t seed = FromEnvironment("EXPLORE_SEED", 1), steps = FromEnvironment("EXPLORE_STEPS", 30);
  GoToScene();
  world.ChangeAllAnswers([server = std::make_shared<UnreliableServer>(seed)](const auto& call) { return server->Answer(call); });

  journey::Explorer explorer(player, seed);
  try {
    for (uint32_t step = 0; step < steps && !HasFailure() && !engine::AppServices().life.IsQuitting(); ++step) explorer.Step();
  } catch (const std::exception& error) {
    ADD_FAILURE() << error.what();
  }
  EXPECT_FALSE(HasFailure()) << explorer.Report();
}

}  // namespace gallery
