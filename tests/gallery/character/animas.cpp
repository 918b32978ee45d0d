/*
 * Captures raising animas, from the level-up to the rewards, and the dialog for choosing a
 * transition target. The items to spend are merged into the player before the scene opens, so the
 * scene finds them there.
 */
#include "features/character/animas/screen/transition_target_select_dialog.h"
#include "gallery/gallery.h"
#include "support/sample_ids.h"

TEST_F(Gallery, AnimasRise) {
  world.Player().Merge(R"(proto.StoredData { item {
      list { key: 16001 value { item_id: 16001 quantity: 80 } } list { key: 16002 value { item_id: 16002 quantity: 20 } }
      list { key: 16003 value { item_id: 16003 quantity: 20 } } list { key: 16004 value { item_id: 16004 quantity: 20 } } } })");
  Open("anima");
  Press("buttonToPutAll");
  // Lets the level-up play for three seconds before the picture.
  player.Wait(3);
  Look("level up");
  Press("closeResult");
  Press("positiveButton");
  Look("rewards");
}

TEST_F(Gallery, AnimaStages) {
  Open();
  ui::OpenClosable<character::TransitionTargetSelectDialogView>([](auto& view) {
    view.Setup(sample::kOneWaveStage, sample::kOneWaveStage);
  }).Forget();
  Look();
}
