#include "deck_fixture.h"
#include "features/character/decks/rules/editors/main_deck_editor.h"
#include "features/character/decks/rules/editors/skin_editor.h"
#include "features/character/decks/rules/editors/sub_deck_editor.h"
#include "support/expected_error.h"

namespace character {
namespace {

using DeckEditors = DeckFixture;

TEST_F(DeckEditors, EditMainPositions) {
  struct {
    std::string deck;
    int line, piece;
    std::string outcome;
  } cases[] = {
      // Removal
      {"line1_main_front: 11", 0, 11, "Deck/AlertCantRemove"},
      {"line1_main_front: 11 line1_main_stylish_head: 81 line1_stylish_flag: 1 line3_main_front: 13", 0, 11,
       "line3_main_front: 13"},
      {"line1_main_rear: 21", 0, 21, ""},
      // Within the deck; skins follow their fronts
      {"line1_main_front: 11 line1_main_stylish_head: 82 line1_stylish_flag: 1 line3_main_front: 13", 0, 13,
       "line1_main_front: 13 line3_main_front: 11 line3_main_stylish_head: 82 line3_stylish_flag: 1"},
      {"line2_main_accessory1: 61", 0, 61, "line1_main_accessory1: 61"},
      // Members
      {"line1_main_front: 11", 1, 12, "Deck/AlertSameMember"},
      {"line1_main_front: 11", 0, 21, "Deck/AlertSameMember"},
      {"line1_main_front: 11", 0, 12, "line1_main_front: 12"},
      {"line1_main_front: 13 line3_main_rear: 21", 1, 11, "line1_main_front: 13 line2_main_front: 11"},
      // From a sub slot; skins that don't fit the new front go
      {"line1_main_front: 11 line1_main_stylish_head: 81 line1_main_stylish_weapon: 91 line1_stylish_flag: 9 "
       "line2_sub5_front: 13",
       0, 13, "line1_main_front: 13 line1_main_stylish_head: 81 line1_stylish_flag: 1 line2_sub5_front: 11"},
  };
  for (const auto& c : cases) {
    SetDeck(c.deck);
    EXPECT_EQ(Outcome(MainDeckEditor(Decks()).Edit(c.line, Owned().Find(c.piece))), Slots(c.outcome)) << c.deck;
  }
}

// 999 is owned but of a newer master table; 77 was sold.
TEST_F(DeckEditors, UnknownPiecesKeepTheirPlaces) {
  const support::ExpectedError error("Master equipment(id=999) not found");
  support::Merge(support::AddOwned("equipment", 999, "equipment_id: 999"));
  SetDeck("line1_main_front: 11 line1_main_rear: 999 line1_sub1_front: 77 line2_main_front: 13");
  EXPECT_EQ(Outcome(MainDeckEditor(Decks()).Edit(0, Owned().Find(61))),
            Slots("line1_main_front: 11 line1_main_rear: 999 line1_main_accessory1: 61 line2_main_front: 13"));
  EXPECT_EQ(Outcome(MainDeckEditor(Decks()).Swap(0)),
            Slots("line1_main_front: 13 line2_main_front: 11 line2_main_rear: 999"));
}

TEST_F(DeckEditors, SameCharacterFlagAllowsOtherVersions) {
  UseSameCharacterFlag("1");
  support::Merge(support::AddOwned("equipment", 111, "equipment_id: 11"));
  SetDeck("line1_main_front: 11");
  const MainDeckEditor editor(Decks());
  EXPECT_EQ(Outcome(editor.Edit(1, Owned().Find(12))), Slots("line1_main_front: 11 line2_main_front: 12"));
  EXPECT_EQ(Outcome(editor.Edit(1, Owned().Find(111))), "Deck/AlertSameCharacter");
}

TEST_F(DeckEditors, EmptyingEmptySlotsIsRefused) {
  SetDeck("line2_main_front: 11");
  for (const DeckEdit& edit :
       {MainDeckEditor(Decks()).ReleaseAll(), SubDeckEditor(Decks()).Reset(), SkinEditor(Decks(), 1).Reset()})
    EXPECT_EQ(Outcome(edit), "Deck/NothingToRemove");
}

TEST_F(DeckEditors, CopiedDecksKeepTheirNameAndPotionSetting) {
  const std::string kept = "label: 'A' hp_use_at: 30 ";
  SetDeck(kept + "line2_main_front: 11 line2_main_stylish_head: 81 line3_main_front: 13 line1_sub1_front: 14");
  support::Merge(support::AddOwned("job_deck", 2, "job_id: 1 idx: 2 label: 'B' hp_use_at: 9 line1_main_front: 15"));
  const MainDeckEditor editor(Decks());

  EXPECT_EQ(Outcome(editor.ReleaseAll()), Slots(kept + "line2_main_front: 11"));
  EXPECT_EQ(Outcome(editor.Paste(2)), Slots(kept + "line1_main_front: 15"));
  EXPECT_EQ(editor.Paste(2).record->idx(), 1u);
  EXPECT_EQ(Outcome(editor.BattleSetting({30, 0})), "nothing");
  EXPECT_EQ(Outcome(editor.Swap(1)),
            Slots(kept + "line3_main_front: 11 line3_main_stylish_head: 81 line2_main_front: 13 line1_sub1_front: 14"));
  SetJobLevel(24);
  EXPECT_EQ(Outcome(editor.Swap(1)), "Deck/AlertCanNotSwap");
  EXPECT_TRUE(editor.Swap(0).record);
}

TEST_F(DeckEditors, RefuseLongNamesAndEmoji) {
  EXPECT_FALSE(MainDeckEditor::ValidateName("äöüäöüäöüä"));
  EXPECT_TRUE(MainDeckEditor::ValidateName("12345678901"));
  EXPECT_TRUE(MainDeckEditor::ValidateName("\U0001F600"));
}

TEST_F(DeckEditors, EditSubSlots) {
  struct {
    std::string deck;
    int piece;
    std::string outcome;
  } cases[] = {
      {"line1_sub1_front: 11", 11, ""},
      {"line1_sub1_front: 11 line3_sub5_front: 12", 12, "line1_sub1_front: 12 line3_sub5_front: 11"},
      {"line1_main_front: 11", 11, "Deck/AlertCantRemove"},
      {"line1_main_front: 13 line2_main_front: 11 line2_main_stylish_head: 81", 11,
       "line1_main_front: 13 line1_sub1_front: 11"},
      {"line1_main_front: 11 line1_main_stylish_head: 83 line1_sub1_front: 13", 11,
       "line1_main_front: 13 line1_sub1_front: 11"},
      {"line1_main_front: 11 line2_main_front: 13 line1_sub1_front: 12", 13, "Deck/AlertSameMember"},
  };
  for (const auto& c : cases) {
    SetDeck(c.deck);
    EXPECT_EQ(Outcome(SubDeckEditor(Decks()).Edit(0, 0, Owned().Find(c.piece))), Slots(c.outcome)) << c.deck;
  }
}

TEST_F(DeckEditors, SubDeckSwapLeavesLockedSlotsEmpty) {
  SetDeck("line1_sub1_front: 11 line1_sub2_front: 12 line1_sub3_front: 13 line2_sub1_front: 14");
  const SubDeckEditor editor(Decks());
  EXPECT_TRUE(editor.IsSwapDeckFull(0));
  EXPECT_FALSE(editor.IsSwapDeckFull(1));
  EXPECT_EQ(Outcome(editor.Swap(0)), Slots("line1_sub1_front: 14 line2_sub1_front: 11"));
  SetJobLevel(24);
  EXPECT_EQ(Outcome(editor.Swap(0)), "Deck/AlertSubDeckSwapUnlock");
}

// Among equally strong pieces the smaller id comes first.
TEST_F(DeckEditors, RecommendedDeckObeysTheRules) {
  SetJobLevel(9);
  SetDeck("line1_main_front: 13 line1_main_stylish_weapon: 92 line1_stylish_flag: 8 line2_sub1_front: 14");
  const MainDeckEditor editor(Decks());
  const std::string rest =
      " line1_main_rear: 25 line2_main_rear: 22 line1_main_accessory1: 61 line1_main_accessory2: 71 "
      "line3_main_accessory1: 62";

  EXPECT_EQ(Outcome(editor.Recommend({proto::Race::Dragon})),
            Slots("line1_main_front: 14 line2_main_front: 11 line3_main_front: 13 line3_main_stylish_weapon: 92 "
                  "line3_stylish_flag: 8" +
                  rest));
  SetDeck("line1_main_front: 11 line2_main_front: 13 line3_main_front: 14" + rest);
  EXPECT_EQ(Outcome(editor.Recommend({})), "CharacterTop/AlreadyRecommended");
}

TEST_F(DeckEditors, RecommendedSubDeckFillsOpenSlots) {
  SetJobLevel(5);
  SetDeck("line1_main_front: 12");
  EXPECT_EQ(Outcome(SubDeckEditor(Decks()).Recommend()),
            Slots("line1_main_front: 12 line1_sub1_front: 11 line2_sub1_front: 13"));
  // The second slots of the other lines are still locked.
  SetJobLevel(20);
  EXPECT_EQ(Outcome(SubDeckEditor(Decks()).Recommend()),
            Slots("line1_main_front: 12 line1_sub1_front: 11 line2_sub1_front: 13 line3_sub1_front: 14 "
                  "line1_sub2_front: 15"));
}

TEST_F(DeckEditors, SkinsMustFitTheFrontAndBeFree) {
  SetDeck(
      "line1_main_front: 11 line1_main_stylish_head: 82 line1_stylish_flag: 1 line2_main_front: 13 "
      "line2_main_stylish_head: 81");
  const auto ids = [&](int line, SkinPosition position) {
    std::vector<uint64_t> found;
    for (const auto& piece : SkinEditor(Decks(), line).Candidates(position)) found.push_back(piece->Id());
    return found;
  };
  EXPECT_THAT(ids(0, SkinPosition::Head), testing::ElementsAre(81, 82, 83));
  EXPECT_THAT(ids(1, SkinPosition::Head), testing::ElementsAre(81));
  EXPECT_THAT(ids(0, SkinPosition::Costume), testing::ElementsAre(11, 12, 21));
  EXPECT_THAT(ids(1, SkinPosition::Weapon), testing::ElementsAre(92));

  const SkinEditor editor(Decks(), 0);
  EXPECT_FALSE(editor.CanEquip(*Owned().Find(81)));
  EXPECT_EQ(editor.Edit(Owned().Find(82)).record->line1_main_stylish_head(), 0u);
  EXPECT_EQ(editor.Edit(Owned().Find(21)).record->line1_stylish_flag(), 0b101u);
  EXPECT_EQ(editor.EditFlag(SkinPosition::Head).record->line1_stylish_flag(), 0u);
  EXPECT_EQ(editor.Reset().record->line2_main_stylish_head(), 81u);
}

}  // namespace
}  // namespace character
