/*
 * Shows a won and a lost raid one after the other and checks that the second dialog appears only
 * when the first is closed.
 */
#include "features/battle/hud/ranking/damage_ranking_dialog.h"
#include "gallery/gallery.h"
#include "google/protobuf/text_format.h"

TEST_F(Gallery, RaidHistoriesAreShownInTurn) {
  proto::RaidHistory won;
  ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(R"(
      stage_id: 112004 result: true party_name: "Night watch"
      damage_ranking { key: 3 value { name: "Ilse" score: 41000 } }
      damage_ranking { key: 1 value { name: "Tam" score: 120400 } }
      damage_ranking { key: 2 value { name: "Mira" score: 98000 } }
      rewards { key: 4 value { ok { target_type: 1 target_id: 13001 quantity: 3 } } })",
                                                            &won));
  // The copy keeps the ranking and rewards, so the two pictures differ through the result alone.
  proto::RaidHistory lost = won;
  lost.set_result(false);

  Open();
  const auto shown = battle::DamageRankingDialogUtil::ShowSequential({won, lost});
  Look("won");
  Press("closeButton");
  Look("lost");
  // The task spans the whole sequence: closing the first dialog leaves it pending, and closing the
  // second completes it.
  EXPECT_FALSE(shown.IsDone());
  Press("closeButton");
  player.WaitUntil([&] { return shown.IsDone(); });
}
