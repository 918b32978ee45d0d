#include "app/settings/screen_sleep.h"

#include "engine/device/services.h"

namespace app {
namespace {

int openHandles = 0;

void Count(int change) {
  openHandles += change;
  engine::AppServices().screen.maySleep = openHandles == 0;
}

}  // namespace

rx::Guard KeepScreenAwake() {
  Count(1);
  return rx::Guard([] { Count(-1); });
}

}  // namespace app
