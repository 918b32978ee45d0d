#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "gallery/gallery.h"

namespace {

using social::PlayerProfileDialogLauncher;

TEST_F(Gallery, Profile) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  Press("buttonName");
  Look("own");
  Press("closeButton");

  auto profile = PlayerProfileDialogLauncher::Launch(59001);
  player.WaitUntil([&] { return profile.IsDone(); });
  Look("friend");
  Press("deckDetailButton");
  Look("deck");
}

}  // namespace
