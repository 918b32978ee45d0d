#pragma once

#include "engine/simulation/inspection.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/button.h"
#include "features/story/tutorials/screen/screen_parts.h"
#include "journey/walker.h"

namespace economy {

// Taps a visible button until the tutorial lets the tap through. The taps before that turn the guide's pages.
inline void FollowTutorial(journey::Walker& player, const char* name) {
  auto& button = *engine::simulation::FindVisible(name).Get<engine::Button>();
  bool isClicked = false;
  const rx::Guard listening(button.ObserveClick().Subscribe([&isClicked](auto) { isClicked = true; }));
  player.WaitUntil(
      [&] {
        if (!isClicked) engine::simulation::PressAt(story::ScreenBounds(button.Rectangle()).Center());
        return isClicked;
      },
      name);
  player.Settle();
}

}  // namespace economy
