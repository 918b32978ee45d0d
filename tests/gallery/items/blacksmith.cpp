#include "app/text/localized_format_string.h"
#include "features/items/blacksmith/results/failure_views.h"
#include "gallery/gallery.h"
#include "master/look_up.h"
#include "pmaster/item.pb.h"
#include "support/sample_ids.h"

namespace {

TEST_F(Gallery, BlacksmithLevelUp) {
  Open("blacksmith");
  Press("equipment505/button");
  Press("equipment522/button");
  Press("Items");
  Look("materials");
  Press("decision");
  Look("confirmation");
  player.Touch("positiveButton");
  player.WaitUntil([] { return std::ranges::count(journey::VisibleTexts(), "Level up!") > 0; });
  Look("result");
}

TEST_F(Gallery, BlacksmithBatchLevelUp) {
  Open("blacksmith");
  Press("batchLevelUpButton");
  Look("empty");
  Press("equipment505/button");
  Press("equipment513/button");
  Look("picks");
  Press("decision");
  Look("confirmation");
  player.Touch("positiveButton");
  player.WaitUntil([] { return std::ranges::count(journey::VisibleTexts(), "Level up!") > 0; });
  Look("result");
}

TEST_F(Gallery, BlacksmithEnhancement) {
  world.Player().Merge(R"(proto.StoredData { equipment {
    list { key: 521 value { id: 521 equipment_id: 10001 rarity: 4 level: 25 exp: 12000 enhancement: 14 acquired_at: "1" } }
    list { key: 520 value { id: 520 equipment_id: 10001 rarity: 6 level: 1 enhancement: 13 enhancement_correction_rate: 0.1 acquired_at: "1" } }
  } })");
  Open("blacksmith");
  Press("Enhancement");
  Press("equipment520/button");
  Press("item8002/button");
  Press("item9001/button");
  Look("materials");
  Press("decision");
  player.Touch("untilSuccessToggle");
  Look("confirmation");
  player.Touch("negativeButton");
  Press("Inherit/buttonTab");
  Press("equipment521/button");
  Look("inheritance");
}

TEST_F(Gallery, BlacksmithMissingMaterial) {
  world.Player().Merge(
      "proto.StoredData { item { list { key: 8001 value { item_id: 8001 quantity: 0 } } "
      "list { key: 8002 value { item_id: 8002 quantity: 0 } } } }");
  Open("blacksmith");
  Press("Enhancement");
  Press("equipment520/button");
  player.Wait(0.5);
  engine::simulation::Press("icon/item8011/button");
  Look();
}

TEST_F(Gallery, BlacksmithFailedTries) {
  Open();
  const pmaster::Item* const pearl = master::Find<pmaster::Item>(sample::kPearl);
  const auto shown =
      Show<items::LimitEnhanceFailedCountView>().Play({.caption = app::Term("Blacksmith/EnhancedFailure"),
                                                       .message = app::Term("Blacksmith/Enhancement_FailureBonus", 15),
                                                       .bonus = 0.15f,
                                                       .pityRate = 0.3f,
                                                       .failedCount = 3,
                                                       .consumeItems = {{pearl, 36}}});
  Look();
}

TEST_F(Gallery, BlacksmithLimitBreak) {
  Open("blacksmith");
  Press("LimitBreak");
  Press("equipment501/button");
  Press("equipment520/button");
  Look("materials");
  Press("passiveSkillButton");
  Look("skills");
}

}  // namespace
