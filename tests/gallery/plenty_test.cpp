// In a world with plenty of everything no control leaves the screen for good.

#include "features/social/chat/chat_window.h"
#include "gallery/gallery.h"

namespace gallery {
namespace {

struct Plenty : EveryScene {
  Plenty() : EveryScene({.additions = "data/world/plenty"}) {}
};

TEST_P(Plenty, KeepsEveryControlInReach) {
  GoToScene();
  LookForLostControls();
}

INSTANTIATE_TEST_SUITE_P(Gallery, Plenty, testing::ValuesIn(ScenesToJumpTo()),
                         [](const auto& info) { return info.param; });

struct PlentyOfGroups : Gallery {
  PlentyOfGroups() : Gallery({.additions = "data/world/plenty"}) {}
};

TEST_F(PlentyOfGroups, KeepTheButtonsOfTheirDialogInReach) {
  Open();
  social::ChatWindow::OpenGroupSelectDialog([](auto&) {});
  player.Settle();
  LookForLostControls();
}

}  // namespace
}  // namespace gallery
