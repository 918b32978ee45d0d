#include "gallery/gallery.h"
#include "scene/navigation/transition.h"
#include "ui/marquee/general_marquee.h"

// They keep off what the player reads and touches.
TEST_F(Gallery, NewsOverScreens) {
  const auto tell = [this](const char* name) {
    ui::GeneralMarquee::Instance().Post("Lantern Watch: Osric has enhanced the Ember axe to +12!");
    player.Wait(4);
    Look(name);
  };
  Open("field_normal");
  player.CloseArrivalDialogs();
  tell("hub");
  scene::Transition::Jump("shop");
  player.Settle();
  tell("shop");
  Press("openButton");
  tell("menu");
}
