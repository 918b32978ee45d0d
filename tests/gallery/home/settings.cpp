#include "gallery/gallery.h"

namespace {

TEST_F(Gallery, SettingsPages) {
  Open("settings");
  int page = 1;
  for (const std::string tab : {"Graphics", "Battle and news", "Notifications", "Account"}) {
    Press(tab + "/buttonTab");
    Look(std::to_string(++page));
  }
}

}  // namespace
