#include "app/text/number_text.h"
#include "engine/simulation/pointer.h"
#include "features/items/blacksmith/blacksmith_journey.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "net/api/inventory_api.h"
#include "proto/equipment.pb.h"
#include "scene/back_key_event.h"
#include "support/expected_error.h"
#include "support/sample_ids.h"

namespace items {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;

TEST_F(BlacksmithJourney, LevelUpMatchesItsPreview) {
  const uint64_t coins = Coins();
  OpenAt(SubTitleType::LevelUp);
  PressPiece(519);
  PressPiece(522);  // SR, 250 EXP
  PressItem(5003);
  Press("decisionButton");  // all 8, 20,000 EXP
  const auto preview = Texts();
  EXPECT_THAT(preview, IsSupersetOf({"Lv 26 / 30", "+20,250 EXP", "40,500", "9 / 50"}));

  RefuseNext("/equipment/forge");
  Press("decision");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Rare or enhanced equipment")));
  Press("positiveButton");
  Press("positiveButton");
  WaitUntil(IsReleased);
  EXPECT_TRUE(Owns(522));

  Press("decision");
  player.Touch("positiveButton");
  player.Touch("screenTap/button");  // skips the gauge, which would take a frame or more for each level
  player.Wait(0.1);
  EXPECT_THAT(Texts(), Contains("Level up!"));
  Press("closeButton");
  EXPECT_EQ(Piece(519).level(), 26u);
  EXPECT_THAT(preview, Contains(app::ToCommaString(FightPoint(Piece(519)))));
  EXPECT_EQ(Coins(), coins - 40500);
  EXPECT_FALSE(Owns(522));
  EXPECT_EQ(Quantity(5003), 0u);
  EXPECT_TRUE(IsReleased());
  EXPECT_EQ(arg->baseEquipmentId, 519u);
}

TEST_F(BlacksmithJourney, VoucherHalvesTheLevelUpPrice) {
  ChangePlayer("player { dodo: 20000 } item { list { key: 22001 value { item_id: 22001 quantity: 1 } } }");
  OpenAt(SubTitleType::LevelUp, 519);
  PressItem(5003);
  Press("decisionButton");
  EXPECT_THAT(Texts(), IsSupersetOf({"40,000", "You don't have enough dodos."}));

  Await(net::ItemApi::UseAsync(22001, 1));
  Settle();
  Confirm();
  Press("closeButton");
  EXPECT_EQ(Piece(519).level(), 26u);
  EXPECT_EQ(Coins(), 0u);
}

TEST_F(BlacksmithJourney, QuickChoiceStopsAtTheLevelCap) {
  Give(523, "equipment_id: 10010 rarity: 1 level: 1 rune1: 705");
  OpenAt(SubTitleType::LevelUp, 524);  // N, 450 EXP below its cap
  Press("N");
  EXPECT_THAT(Texts(), Contains("1 / 50"));
  Press("N");
  Press("Items");
  EXPECT_THAT(Texts(), IsSupersetOf({"5 / 50", "Lv 10 / 10"}));
  PressPiece(523);
  EXPECT_THAT(Texts(), Contains(HasSubstr("rune")));
  Press("positiveButton");
  Confirm();
  Press("closeButton");
  EXPECT_EQ(Piece(524).level(), 10u);
  EXPECT_TRUE(Owns(523) && Owns(525) && Owns(526));
  EXPECT_EQ(arg->baseEquipmentId, 0u);
}

TEST_F(BlacksmithJourney, QuickChoiceOfEnhancedPiecesIsQuestioned) {
  Give(526, "equipment_id: 10012 rarity: 1 level: 10 exp: 450 enhancement: 10");
  OpenAt(SubTitleType::LevelUp, 524);
  Press("N");  // takes the strongest
  Press("decision");
  EXPECT_THAT(Texts(), Contains(HasSubstr("enhanced equipment")));
}

TEST_F(BlacksmithJourney, BatchLevelUpReachesAllLevelCaps) {
  const uint64_t coins = Coins();
  OpenAt(SubTitleType::LevelUp);
  Press("batchLevelUpButton");
  for (const uint64_t id : {519, 520, 522}) PressPiece(id);
  EXPECT_THAT(Texts(), Contains(HasSubstr("enough level-up items")));
  EXPECT_THAT(Texts(), Not(Contains("Rear")));
  PressPiece(519);
  PressPiece(520);
  PressPiece(524);
  EXPECT_THAT(Texts(), Contains("44,400"));
  Confirm();
  Press("closeButton");
  EXPECT_EQ(Piece(522).level(), 30u);
  EXPECT_EQ(Piece(524).level(), 10u);
  EXPECT_EQ(Coins(), coins - 44400);
  EXPECT_THAT(Texts(), Contains("Rear"));
}

TEST_F(BlacksmithJourney, EnhancementTabKeepsTheBase) {
  const uint64_t coins = Coins();
  OpenAt(SubTitleType::LevelUp, 519);
  Press("Enhancement");
  EXPECT_EQ(arg->subTitle, SubTitleType::Enhancement);
  PressItem(sample::kPearl);
  EXPECT_THAT(Texts(), IsSupersetOf({"100%", "+1", "150 / 1"}));

  Confirm();
  WaitForText("Success!");
  WaitUntil([] { return app::SharedInteractableMask::Instance().Mask() == app::InteractableMask::None; });
  scene::BackKeyEvent::Press();
  WaitUntil(IsReleased);
  EXPECT_EQ(Piece(519).enhancement(), 1u);
  EXPECT_EQ(Quantity(sample::kPearl), 149u);
  EXPECT_EQ(Coins(), coins - 50);
}

TEST_F(BlacksmithJourney, CertainEnhancementOffersNoRepeat) {
  OpenAt(SubTitleType::Enhancement, 519);
  PressItem(sample::kPearl);
  EXPECT_THAT(Texts(), Not(Contains(HasSubstr("failed try"))));
  Press("decision");
  EXPECT_FALSE(journey::FindTouchable("untilSuccessToggle"));
}

TEST_F(BlacksmithJourney, EnhancementPreviewShowsTotalGains) {
  Give(519, "equipment_id: 10013 rarity: 6 level: 1 enhancement: 5");
  OpenAt(SubTitleType::Enhancement, 519);
  EXPECT_THAT(Texts(), testing::AllOf(Contains(HasSubstr("(+10%)")), Contains(HasSubstr("(+12%)"))));
}

TEST_F(BlacksmithJourney, BackKeyLeavesAnEnhancementWithMaterials) {
  OpenAt(SubTitleType::Enhancement, 519);
  PressItem(sample::kPearl);
  scene::BackKeyEvent::Press();
  WaitUntil([] { return Scene() != "blacksmith"; });
}

TEST_F(BlacksmithJourney, BackKeyLeavesABatchRankUp) {
  OpenAt(SubTitleType::BatchRankUp, 521);
  scene::BackKeyEvent::Press();
  WaitUntil([] { return Scene() != "blacksmith"; });
}

TEST_F(BlacksmithJourney, LostConnectionReleasesTheInput) {
  OpenAt(SubTitleType::Enhancement, 519);
  PressItem(sample::kPearl);
  world.ChangeAnswers("/equipment/enhance",
                      [](const auto&) { return loopback::HttpAnswer{.body = "never arrives", .breaksOffAfter = 3}; });
  const support::ExpectedError lost("/equipment/enhance");
  Confirm();
  Press("positiveButton");
  WaitUntil([] { return Scene() == "title" && IsReleased(); });
}

TEST_F(BlacksmithJourney, RepeatedEnhancementReportsItsFailures) {
  Give(519, "equipment_id: 10013 rarity: 6 level: 1 enhancement: 14");
  OpenAt(SubTitleType::Enhancement, 519);
  PressItem(sample::kPearl);
  const support::ExpectedError scripted("The reply has no date");
  world.ChangeAnswers("/equipment/enhance", [](const auto& call) {
    EXPECT_THAT(call.body, HasSubstr("loop_flag=1"));
    proto::EquipmentEnhanceResponse reply;
    reply.set_try_count(3);
    return loopback::Answers(reply.SerializeAsString());
  });
  Press("decision");
  Press("untilSuccessToggle");
  Press("positiveButton");
  WaitForText("Failed tries: 3");
  EXPECT_THAT(Texts(), Contains("-54"));
  Press("closeButton");

  // Six failures fill the gauge, and the player has pearls for eight tries.
  world.ChangeAnswers("/equipment/enhance", [](const auto&) { return std::nullopt; });
  Press("decision");
  Press("untilSuccessToggle");
  Press("positiveButton");
  WaitForText("Success!");
  EXPECT_EQ(Piece(519).enhancement(), 15u);
  EXPECT_EQ(Piece(519).enhancement_correction_rate(), 0);
}

TEST_F(BlacksmithJourney, InheritanceConsumesTheSourceButReturnsItsRunes) {
  Give(521, "equipment_id: 10001 rarity: 4 level: 1 enhancement: 7 rune1: 705");
  ChangePlayer("rune { list { key: 705 value { id: 705 rune_id: 201 level: 1 is_equipped: 1 acquired_at: '1' } } }");
  OpenAt(SubTitleType::Enhancement, 520);
  PressItem(sample::kPearl);
  Press("Inherit/buttonTab");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Choose whose enhancement")));
  PressPiece(521);
  EXPECT_THAT(Texts(), Not(Contains(HasSubstr("Choose whose enhancement"))));
  EXPECT_THAT(Texts(), IsSupersetOf({"+7", "10,000"}));
  Press("decision");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Gone for good")));
  Press("positiveButton");
  Press("closeButton");
  EXPECT_EQ(Piece(520).enhancement(), 7u);
  EXPECT_FALSE(Owns(521));
  EXPECT_FALSE(Stored().rune().list().at(705).is_equipped());
  EXPECT_EQ(Quantity(38001), 1u);
  EXPECT_THAT(Texts(), Contains("Chance of success"));
  EXPECT_FALSE(journey::FindTouchable("decision"));  // nothing of the first choice is left
}

TEST_F(BlacksmithJourney, RemovingTheBaseStartsTheEnhancementAnew) {
  OpenAt(SubTitleType::Enhancement, 520);
  Press("Inherit/buttonTab");
  EXPECT_THAT(Texts(), Contains("Inherit"));
  Press("removeButton");
  EXPECT_THAT(Texts(), Not(Contains("Inherit")));
  PressPiece(519);
  EXPECT_THAT(Texts(), Contains("Chance of success"));

  PressItem(sample::kPearl);
  Press("removeButton");
  PressPiece(519);
  EXPECT_FALSE(journey::FindTouchable("decision"));  // the pearl isn't chosen any more
}

TEST_F(BlacksmithJourney, LimitBreakTakesACopyInsteadOfAnItem) {
  OpenAt(SubTitleType::LimitBreak);
  PressPiece(501);
  PressItem(7001);
  PressPiece(520);
  EXPECT_THAT(Texts(), IsSupersetOf({"1 / 1", "34", "5,000"}));
  Confirm();
  Press("closeButton");
  EXPECT_EQ(Piece(501).limit_break(), 1u);
  EXPECT_FALSE(Owns(520));
  EXPECT_EQ(Quantity(7001), 4u);
  Press("LevelUp");
  EXPECT_THAT(Texts(), Contains("Lv 30 / 34"));
}

TEST_F(BlacksmithJourney, LimitBreakTellsWhenDodosAreShort) {
  ChangePlayer("player { dodo: 4999 }");
  OpenAt(SubTitleType::LimitBreak, 501);
  PressItem(7001);
  EXPECT_THAT(Texts(), Contains(HasSubstr("enough dodos")));
}

TEST_F(BlacksmithJourney, CopySlotHighlightsAndReleasesCopies) {
  OpenAt(SubTitleType::LimitBreak, 501);
  Press("equipment0/button");
  EXPECT_NO_THROW(engine::simulation::FindVisible("candidateMark"));
  PressPiece(520);
  EXPECT_ANY_THROW(engine::simulation::FindVisible("candidateMark"));
  Press("equipment0/button");
  EXPECT_THAT(Texts(), Contains("0 / 1"));
  PressItem(7001);
  Press("equipment0/button");  // needless beside the item
  EXPECT_ANY_THROW(engine::simulation::FindVisible("candidateMark"));
}

TEST_F(BlacksmithJourney, FailedLimitBreakKeepsTheBase) {
  OpenAt(SubTitleType::LimitBreak, 501);
  PressItem(7001);
  const support::ExpectedError scripted("The reply has no date");
  world.ChangeAnswers("/equipment/limitbreak", [](const auto&) { return loopback::Answers(std::string()); });
  Confirm();
  WaitForText("The limit break failed.");
  Press("closeButton");
  EXPECT_TRUE(IsReleased());
  EXPECT_EQ(arg->baseEquipmentId, 501u);
}

}  // namespace
}  // namespace items
