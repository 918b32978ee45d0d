#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "gallery/gallery.h"
#include "scene/back_key_event.h"
#include "support/sample_ids.h"

namespace {

// Opens a dialog over the profile, and closes it again.
void LookInto(Gallery& gallery, const char* button, const char* detail) {
  gallery.Press(button);
  gallery.Look(detail);
  scene::BackKeyEvent::Press();
  gallery.player.Settle();
}

TEST_F(Gallery, Profile) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  Press("buttonName");
  Look("own");
  LookInto(*this, "profileEditButton", "edit");
  LookInto(*this, "favoriteEquipmentEditButton", "favourites");
  LookInto(*this, "achievementButton", "records");
  LookInto(*this, "powerAssessmentButton", "power");
  LookInto(*this, "deckDetailButton", "deck");
  Press("closeButton");

  const auto profile = social::PlayerProfileDialogLauncher::Launch(sample::kThessaly);
  player.WaitUntil([&] { return profile.IsDone(); });
  Look("friend");
}

}  // namespace
