// Runs the explorer for a short time from each scene, while some requests fail, with a soft reset at the end.
// `scripts/explore` runs longer ones, which start anew every 50 steps.

#include "journey/explorer.h"

#include <cstdlib>
#include <map>
#include <mutex>
#include <thread>

#include "engine/device/services.h"
#include "engine/drawing/picture.h"
#include "gallery/gallery.h"
#include "scene/navigation/transition.h"
#include "support/expected_error.h"

namespace gallery {
namespace {

const std::string kRefusalCode = "987654";
constexpr uint32_t kStepsBetweenResets = 50;

uint32_t FromEnvironment(const char* name, uint32_t otherwise) {
  const char* const value = std::getenv(name);
  return value ? static_cast<uint32_t>(std::stoul(value)) : otherwise;
}

// Refuses, cuts or delays about one request in six. Runs on the server's threads.
class UnreliableServer {
 public:
  explicit UnreliableServer(uint32_t seed) : random(seed) {}

  void Spoil(const loopback::HttpCall& call, loopback::HttpAnswer& answer) {
    const uint32_t percent = Roll();
    if (percent < 4) {
      Announce("cuts", call.path);
      answer = {.body = "never arrives", .breaksOffAfter = 3};
    } else if (percent < 10) {
      Announce("refuses", call.path);
      answer = world::GameWorld::Refuses("level: 3 code: " + kRefusalCode);
    } else if (percent < 16) {
      std::this_thread::sleep_for(std::chrono::milliseconds(300));
    }
  }

 private:
  // The client may log this failure, but no other.
  void Announce(const std::string& deed, const std::string& path) {
    engine::LogInfo("The world " + deed + ' ' + path);
    const std::lock_guard lock(mutex);
    excused.try_emplace(path, path, support::ExpectedError::May);
    if (path == "/master/all") excused.try_emplace("tables", "master tables are missing", support::ExpectedError::May);
  }

  uint32_t Roll() {
    const std::lock_guard lock(mutex);
    return static_cast<uint32_t>(random() % 100);
  }

  std::mutex mutex;
  std::mt19937 random;
  std::map<std::string, support::ExpectedError> excused;
  const support::ExpectedError refusals{kRefusalCode, support::ExpectedError::May};
};

}  // namespace

TEST_P(EveryScene, SurvivesTheExplorer) {
  const uint32_t seed = FromEnvironment("EXPLORE_SEED", 1), steps = FromEnvironment("EXPLORE_STEPS", 30);
  GoToScene();
  world.Server().Tamper([server = std::make_shared<UnreliableServer>(seed)](const auto& call, auto& answer) {
    server->Spoil(call, answer);
  });

  journey::Explorer explorer(player, seed);
  try {
    // Confirming the question whether to quit ends the client.
    const auto& life = engine::AppServices().life;
    for (uint32_t step = 1; step <= steps && !HasFailure() && !life.IsQuitting(); ++step) {
      explorer.Step();
      if (step % kStepsBetweenResets != 0 && step != steps) continue;
      scene::SoftReset::Exec();  // while the last step's requests may still be under way
      explorer.Step();
    }
  } catch (const std::exception& error) {
    ADD_FAILURE() << error.what();
  }
  EXPECT_FALSE(HasFailure()) << explorer.Report();
  if (const char* const picture = std::getenv("EXPLORE_PICTURE"); picture && HasFailure()) engine::SavePicture(picture);
}

}  // namespace gallery
