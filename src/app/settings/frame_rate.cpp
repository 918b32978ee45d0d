#include "app/settings/frame_rate.h"

#include <utility>

#include "engine/device/services.h"

namespace app {
namespace {

constexpr int kRaisedRate = 60;

int openGuards = 0;
int chosenRate = kRaisedRate;  // the player's setting, restored after the last guard

int& ShownRate() { return engine::AppServices().screen.targetFrameRate; }

}  // namespace

rx::Guard RaiseFrameRate() {
  if (openGuards++ == 0) chosenRate = std::exchange(ShownRate(), kRaisedRate);
  return rx::Guard([] {
    if (--openGuards == 0) ShownRate() = chosenRate;
  });
}

void SetFrameRate(int framesPerSecond) { (openGuards > 0 ? chosenRate : ShownRate()) = framesPerSecond; }

}  // namespace app
