#include "app/text/number_text.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/rect_transform.h"
#include "features/goals/missions/rules/mission_progress.h"
#include "features/items/blacksmith/blacksmith_journey.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "proto/enum_battle.pb.h"
#include "proto/equipment.pb.h"
#include "support/expected_error.h"

namespace items {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::IsSupersetOf;

struct SynthesisJourney : BlacksmithJourney {
  void ConfirmAfterARefusal(const std::string& path) {
    RefuseNext(path);
    Confirm();
    Press("positiveButton");
    WaitUntil(IsReleased);
    Confirm();
  }
};

TEST_F(SynthesisJourney, RankUpMatchesItsPreview) {
  const uint64_t coins = Coins();
  OpenAt(SubTitleType::RankUp);
  PressPiece(521);
  PressItem(6001);
  const auto preview = Texts();
  EXPECT_THAT(preview, IsSupersetOf({"14 / 4", "7,000"}));
  ConfirmAfterARefusal("/equipment/evolution/material");
  WaitForText("Rank up!");
  EXPECT_THAT(Texts(), IsSupersetOf({"Level cap", "30"}));
  Press("closeButton");

  EXPECT_EQ(Piece(521).rarity(), 5u);
  EXPECT_EQ(Piece(521).level(), 1u);
  EXPECT_THAT(preview, Contains(app::ToCommaString(FightPoint(Piece(521)))));
  EXPECT_EQ(Quantity(6001), 10u);
  EXPECT_EQ(Coins(), coins - 7000);
  EXPECT_EQ(arg->baseEquipmentId, 0u);
}

TEST_F(SynthesisJourney, MissingMaterialTellsWhereItIsFound) {
  ChangePlayer("item { list { key: 6001 value { item_id: 6001 quantity: 3 } } }");
  OpenAt(SubTitleType::RankUp, 521);
  EXPECT_THAT(Texts(), IsSupersetOf({"3 / 4"}));
  engine::simulation::Press("icon/item6001/button");
  WaitUntil([] { return Shows("Found in the Fallen Star Field"); });
}

TEST_F(SynthesisJourney, BatchRankUpReachesUr) {
  const auto levelUps = [this] {
    const auto key = goals::MissionUserService::KeyOf(proto::ConditionTypeID::EquipmentLevelUp, 0);
    return (*Stored().mutable_condition_progress()->mutable_list())[key].progress();
  };
  const uint64_t coins = Coins();
  const uint32_t before = levelUps();
  OpenAt(SubTitleType::BatchRankUp, 524);  // N: 15 of the 14 owned
  EXPECT_THAT(Texts(), Contains(HasSubstr("enough rank-up materials")));
  Press("removeButton");
  PressPiece(521);  // HR at its cap: 21,750 EXP at SR, and two steps
  EXPECT_THAT(Texts(), Contains("59,600"));
  Confirm();
  Press("closeButton");

  EXPECT_EQ(Piece(521).rarity(), 6u);
  EXPECT_EQ(Quantity(6001), 5u);
  EXPECT_EQ(Coins(), coins - 59600);
  EXPECT_EQ(levelUps(), before + 1) << "the one at SR";
}

TEST_F(SynthesisJourney, SynthesisConsumesTheMaterial) {
  Give(505, "equipment_id: 10006 rarity: 1 level: 10");
  const uint64_t coins = Coins();
  OpenAt(SubTitleType::UnitSynthetic);
  PressPiece(505);
  EXPECT_THAT(Texts(), Contains(HasSubstr("is in a deck")));
  Press("positiveButton");
  PressPiece(525);
  PressPiece(526);
  ConfirmAfterARefusal("/equipment/evolution/synthesis");
  Press("closeButton");

  EXPECT_EQ(Piece(525).rarity(), 2u);
  EXPECT_FALSE(Owns(526));
  EXPECT_EQ(Coins(), coins - 500);
}

TEST_F(SynthesisJourney, VideoPaysForASynthesis) {
  const uint64_t coins = Coins();
  OpenAt(SubTitleType::UnitSynthetic, 531);
  PressPiece(532);
  Press("watchAdButton");
  player.Touch("positiveButton");
  WaitUntil([this] { return !services.videos.empty(); });
  auto& video = *services.videos.back();
  video.received.OnNext({});
  WaitUntil([&video] { return video.shows > 0; });
  video.completed.OnNext({});
  video.closed.OnNext({});
  Press("closeButton");

  EXPECT_EQ(Piece(531).rarity(), 2u);
  EXPECT_EQ(Coins(), coins);
  EXPECT_THAT(Texts(), Contains("Video (1/3)"));
}

TEST_F(SynthesisJourney, BatchSynthesisPairsFilteredPieces) {
  Give(524, "equipment_id: 10002 rarity: 1 level: 10 is_protected: 1");
  Give(527, "equipment_id: 10008 rarity: 2 level: 15 enhancement: 1");
  const uint64_t coins = Coins();
  OpenAt(SubTitleType::UnitSynthetic);
  Press("batchButton");
  Press("filterButton");
  Press("buttonRarity2");
  Press("okButton");
  Press("autoChoiceButton");
  EXPECT_THAT(Texts(), Contains("500"));
  Press("filterButton");
  Press("resetButton");
  Press("okButton");
  PressPiece(523);
  PressPiece(527);
  Press("decision");
  EXPECT_THAT(Texts(), Contains(HasSubstr("enhanced equipment is among the materials")));
  Press("positiveButton");
  Press("closeButton");

  EXPECT_TRUE(Owns(524));
  EXPECT_NE(Owns(525), Owns(526));
  EXPECT_EQ(Piece(523).rarity(), 3u);
  EXPECT_FALSE(Owns(527));
  EXPECT_EQ(Coins(), coins - 2000);
}

TEST_F(SynthesisJourney, AutomaticChoiceWithoutPairsKeepsTheBase) {
  for (const uint64_t id : {524, 525, 526}) Give(id, "equipment_id: 10002 rarity: 1 level: 10 is_protected: 1");
  OpenAt(SubTitleType::UnitSynthetic);
  Press("batchButton");
  PressPiece(523);
  Press("autoChoiceButton");
  EXPECT_THAT(Texts(), IsSupersetOf({"There are no free pairs in this list.",
                                     "Choose which one to use up, or tap the base to take it out."}));
}

TEST_F(SynthesisJourney, LrEvolutionNeedsAllDeliveries) {
  Give(519, "equipment_id: 10013 rarity: 6 level: 30");
  ChangePlayer(R"(equipment_liberation { list { key: 519 value {
    lr_seq_id2: true lr_seq_id3: true lr_seq_id4: true lr_seq_id5: true } } })");
  OpenAt(SubTitleType::RankUp);
  Press("evolutionButton");
  PressPiece(519);
  EXPECT_THAT(Texts(), Contains(HasSubstr("Tap each stage")));
  PressItem(6001);
  Press("buttonAddMaterial");
  Press("positiveButton");
  Press("decision");
  player.Touch("positiveButton");
  player.Touch("screenTap/button");  // skips the effect
  Press("closeButton");

  EXPECT_EQ(Piece(519).rarity(), 7u);
  EXPECT_EQ(Quantity(6001), 9u);
}

TEST_F(SynthesisJourney, OptionRedrawCostsOrbs) {
  Give(520, "equipment_id: 10001 rarity: 6 level: 1 param_option2: 301");  // of a group that it can't draw
  ChangePlayer("currency { red_orb: 100 }");
  OpenAt(SubTitleType::OptionChange, 520);
  ConfirmAfterARefusal("/equipment/option_skill/redraw");
  Press("closeButton");

  EXPECT_EQ(Piece(520).param_option1(), 0u);
  EXPECT_EQ(Piece(520).param_option2() / 100, 1u);
  EXPECT_EQ(Stored().currency().red_orb(), 70u);
  EXPECT_EQ(arg->baseEquipmentId, 520u);
}

TEST_F(SynthesisJourney, SkillLevelsRiseByItemsAndCopies) {
  Give(521, "equipment_id: 10001 rarity: 4 level: 1");
  Give(520, "equipment_id: 10001 rarity: 6 level: 1 weapon_skill_level1: 1 weapon_skill_level3: 1");
  Stored().clear_achievement_equipment();
  const uint64_t coins = Coins();
  OpenAt(SubTitleType::SkillLvUp, 520);
  Press("rows.2");
  PressItem(12001);
  EXPECT_THAT(Texts(), IsSupersetOf({"100%", "180 / 2", "300"}));
  Confirm();
  Press("closeButton");
  EXPECT_EQ(Piece(520).weapon_skill_level3(), 2u);
  EXPECT_TRUE(Stored().achievement_equipment().list().contains("1-3-1-2"));  // it counts towards its achievement
  EXPECT_THAT(Texts(), Contains("95%"));                                     // the item is chosen again

  Press("skillsButton");
  Press("rows.0");
  PressPiece(521);
  Confirm();
  WaitUntil([] { return journey::FindTouchable("closeButton") != nullptr; });
  const auto row = engine::RectTransform::Of(engine::simulation::FindVisible("skillRow")).WorldCorners();
  engine::simulation::PressAt((row[0] + row[2]) / 2.f);  // closes the result like its button
  Settle();
  EXPECT_FALSE(journey::FindTouchable("closeButton"));
  EXPECT_EQ(Piece(520).weapon_skill_level1(), 2u);
  EXPECT_FALSE(Owns(521));
  EXPECT_EQ(Quantity(12001), 11u);
  EXPECT_EQ(Coins(), coins - 700);
}

TEST_F(SynthesisJourney, RepeatedSkillTriesReportTheirFailures) {
  OpenAt(SubTitleType::SkillLvUp, 521);
  Press("rows.0");
  PressItem(12001);
  const support::ExpectedError scripted("The reply has no date");
  world.ChangeAnswers("/equipment/weapon_skill/enhance/material", [](const auto& call) {
    EXPECT_THAT(call.body, testing::AllOf(HasSubstr("slot=1"), HasSubstr("stop_flag=1")));
    proto::EquipmentEnhanceResponse reply;
    reply.set_try_count(3);
    return loopback::Answers(reply.SerializeAsString());
  });
  Press("decision");
  Press("untilDefiniteToggle");
  Press("positiveButton");
  WaitForText("Failed tries: 3");
  EXPECT_THAT(Texts(), Contains("-3"));
}

TEST_F(SynthesisJourney, LockedAccessoryNeedsASecondConfirmation) {
  Give(533, "equipment_id: 60004 rarity: 1 level: 10 is_protected: 1");
  Give(534, "equipment_id: 60005 rarity: 1 level: 10");
  OpenAt(SubTitleType::EquipmentSynthetic, 533);
  PressPiece(534);
  Confirm();
  EXPECT_THAT(Texts(), Contains(HasSubstr("A base is locked")));
  Press("positiveButton");
  Press("closeButton");

  EXPECT_EQ(Piece(533).rarity(), 2u);
  EXPECT_FALSE(Owns(534));
}

}  // namespace
}  // namespace items
