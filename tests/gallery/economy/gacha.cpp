/*
 * Draws from the gacha and pictures its dialogs and the reveal of a draw. The way to gacha_result
 * skips the reveal and confirms what follows, whereas GachaReveal sits through it stage by stage.
 */
#include "engine/scene/scenes.h"
#include "engine/simulation/pointer.h"
#include "gallery/gallery.h"

namespace {

void DrawTenfold(Gallery& gallery) {
  gallery.Open("gacha_top");
  gallery.Press("lumpButton/button");
  gallery.Press("positiveButton");
}

const gallery::WayToScene gachaResult("gacha_result", [](Gallery& gallery) {
  DrawTenfold(gallery);
  gallery.Press("skipButton");
  gallery.Press("buttonOk");
});

TEST_F(Gallery, GachaDialogs) {
  Open("gacha_top");
  for (const char* const button : {"pickupButton", "selectListButton", "bonusButton"}) {
    Press(button);
    Look(button);
    Press("closeButton");
  }
  Press("Cell1/button");
  Look("stepUp");
  Press("detailButton");
  Look("overview");
  Press("Chances/buttonTab");
  Look("rates");
}

// The last step of the step-up gacha always gives its featured companion.
TEST_F(Gallery, GachaReveal) {
  world.Player().Merge("proto.StoredData { gacha_history { list { key: 2 value { gacha_id: 2 step: 2 } } } }");
  Open("gacha_top");
  Press("Cell1/button");
  Press("lumpButton/button");
  Press("positiveButton");
  player.WaitUntil([] { return engine::Scenes::Active() == "gacha_result"; });
  player.Settle();
  Look("lineup");
  // Waits for the hint itself, since a drag before it appears could come too early.
  player.WaitUntil([] { return std::ranges::count(journey::VisibleTexts(), "Pull down to summon!") > 0; });
  Look("pull");
  // Follows the hint: x stays at 960 while y falls from 600 to 300. The two waits after it are
  // counted from here, 1.5 seconds to the titan and 3.5 more to the card.
  engine::simulation::Drag({960, 600}, {960, 300});
  player.Wait(1.5);
  Look("titan");
  player.Wait(3.5);
  Look("card");
}

}  // namespace
