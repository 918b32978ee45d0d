#include "engine/device/app_life.h"

namespace engine {

void AppLife::Quit() {
  if (!std::exchange(isQuitting, true)) quit.OnNext({});
}

}  // namespace engine
