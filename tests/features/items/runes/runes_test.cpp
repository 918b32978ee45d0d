/*
 * Checks the rune rules by themselves first, then the same actions as journeys through the
 * blacksmith screens. The unit tests build runes by hand, whereas the journeys press buttons by
 * name and then read the stored records, the coins and the texts on screen. They depend on the
 * sample player's runes, pieces and prices, and `arg` carries the chosen tab and base rune between
 * the screens.
 */
#include "app/text/number_text.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/blacksmith/blacksmith_journey.h"
#include "features/items/runes/rules/rune_actions.h"
#include "features/items/runes/rules/rune_rarity_up.h"
#include "features/items/sale/rules/collective_sale_slot.h"
#include "master/look_up.h"
#include "pmaster/rune.pb.h"

namespace items {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

TEST(RuneRarityUp, TakesCopiesAndMatchingMaterials) {
  const auto rune = [](uint32_t id, uint32_t type, uint32_t rarity, uint32_t materialClass) {
    pmaster::Rune row;
    row.set_id(id);
    row.set_type(type);
    row.set_rarity(rarity);
    row.set_use_material_type(materialClass);
    return row;
  };
  // The base is rune 1 of type 1 and rarity 2. A copy of it fits whatever its class, and another
  // ordinary rune doesn't. Types 201 to 204 serve classes 3 to 6 in that order and type 200 serves
  // class 7; class 0 accepts none of them. The rarity must match as well, so type 200 at rarity 3
  // is refused.
  const struct {
    uint32_t baseClass, id, type, rarity;
    bool fits;
  } cases[] = {{0, 1, 1, 2, true},    {3, 2, 1, 2, false},  {0, 2, 200, 2, false}, {7, 2, 200, 2, true},
               {7, 2, 200, 3, false}, {3, 2, 201, 2, true}, {3, 2, 202, 2, false}, {4, 2, 202, 2, true},
               {5, 2, 203, 2, true},  {6, 2, 204, 2, true}};
  for (const auto& c : cases)
    EXPECT_EQ(CanUseRarityUp(rune(1, 1, 2, c.baseClass), rune(c.id, c.type, c.rarity, 0)), c.fits)
        << c.baseClass << " " << c.type;
}

// Sets only the id and the level, so the other fields of the record, such as equipped and
// protected, keep their zero defaults.
RunePtr OwnedRune(const pmaster::Rune& kind, uint64_t id, uint32_t level) {
  const auto record = std::make_shared<puser::Rune>();
  record->set_id(id);
  record->set_level(level);
  return std::make_shared<LightweightRune>(kind, record);
}

TEST(RuneRarityUp, BulkConsumesTheLowestLevels) {
  pmaster::Rune kind;
  kind.set_id(1);
  const RunePtr chosen = OwnedRune(kind, 2, 1);
  const RuneList owned{OwnedRune(kind, 1, 9), chosen, OwnedRune(kind, 3, 5), OwnedRune(kind, 4, 1),
                       OwnedRune(kind, 5, 2)};
  // Two results at one material each use four of the five runes. The chosen rune is the first
  // base, the lowest levels left (1 and 2) become materials, and the level 5 rune is the second
  // base. The level 9 rune is spared.
  const RuneRarityUpData data = BulkRarityUpModel(chosen, owned, 1).GetRarityUpData(2);
  EXPECT_THAT(data.baseRunes, testing::ElementsAre(2, 3));
  EXPECT_THAT(data.materialRunes, testing::ElementsAre(4, 5));
}

TEST(RuneSale, TakesTheLowestLevelsFirst) {
  pmaster::Rune kind;
  kind.set_sell_price(10);
  const auto sellable = SellableRunes({{OwnedRune(kind, 1, 9), OwnedRune(kind, 2, 1), OwnedRune(kind, 3, 5)}});
  EXPECT_EQ(sellable->GetRune()->Id(), 2u);
}

struct RuneJourney : BlacksmithJourney {
  void PressRune(uint64_t id) { Press(engine::Format("rune{0}/button", id)); }
  // Looks the record up on each call, so it shows the state after the last request. The id must
  // exist; for a rune that may be gone, ask the list with contains().
  const puser::Rune& Rune(uint64_t id) { return Stored().rune().list().at(id); }
  auto CountOf(uint32_t kind) {
    int count = 0;
    for (const auto& [id, rune] : Stored().rune().list()) count += rune.rune_id() == kind;
    return count;
  }
};

TEST_F(RuneJourney, DialogOffersTheActionsOfTheScreen) {
  using enum RuneAction;
  using enum RuneInfomationType;
  LogIn();
  // The flag tells whether a listed action is available; an action that doesn't apply is missing
  // from the list altogether. All cases are judged with piece 501 on screen, which is why 701 can
  // be taken out there and 703, sitting on another piece, can't.
  const struct {
    RuneInfomationType type;
    uint64_t runeId;
    RuneActions actions;
  } cases[] = {
      {None, 709, {}},
      {Attach, 709, {{Mounting, true}, {Sale, true}, {RarityUp, true}}},
      {Attach, 705, {{Mounting, false}, {Sale, true}, {RarityUp, true}}},  // its slot is filled
      {Attach, 701, {{Extraction, true}, {Sale, true}, {RarityUp, true}}},
      {Attach, 703, {{Sale, true}, {RarityUp, true}}},  // on another piece
      {Attach, 758, {{Sale, true}}},
      {RarityUpBsaeSelect, 709, {{Sale, true}, {RarityUp, true}}},
      {RarityUpMaterialSelect, 758, {{Select, true}}},
  };
  for (const auto& c : cases) {
    const LightweightRune rune(*master::Find<pmaster::Rune>(Rune(c.runeId).rune_id()),
                               std::make_shared<puser::Rune>(Rune(c.runeId)));
    EXPECT_EQ(ActionsFor(c.type, rune, &Piece(501)), c.actions) << c.runeId;
  }
}

TEST_F(RuneJourney, AttachesAndRemovesARune) {
  const uint64_t coins = Coins();
  OpenAt(SubTitleType::RuneAttach, 520);
  // The first attempt fails at the server and needs one more press to close the message. The
  // second repeats the same presses, which proves that a refusal leaves the screen usable.
  RefuseNext("/equipment/rune/attach");
  for (const bool isRefused : {true, false}) {
    PressRune(709);
    Press("mountingButton");
    Press("positiveButton");
    if (isRefused) Press("positiveButton");
    WaitUntil(IsReleased);
  }
  EXPECT_EQ(Piece(520).rune3(), 709u);

  // Slots are numbered from 0 in the scene and from 1 in the record, so slots.2 is rune3.
  Press("slots.2/runeIconView/button");
  Press("extractionButton");
  Press("positiveButton");
  EXPECT_EQ(Piece(520).rune3(), 0u);
  EXPECT_EQ(Rune(709).is_equipped(), 0u);
  // The total for the whole journey, including the refused attempt.
  EXPECT_EQ(Coins(), coins - 500);
}

TEST_F(RuneJourney, AttachesTheStrongestAndRemovesAll) {
  const uint64_t coins = Coins();
  OpenAt(SubTitleType::RuneAttach, 520);
  Confirm();
  // Confirming without choosing a rune fills the three slots at once. The locked slot pressed next
  // only explains what opens it, and its message has to be closed before the journey goes on.
  EXPECT_EQ(std::tuple(Piece(520).rune1(), Piece(520).rune2(), Piece(520).rune3()), std::tuple(707, 712, 709));
  Press("slots.6/lockRoot/lockButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("fifth limit break")));
  Press("positiveButton");

  Press("allDetachButton");
  Press("positiveButton");
  EXPECT_EQ(Piece(520).rune1(), 0u);
  EXPECT_EQ(Coins(), coins - 900);
}

TEST_F(RuneJourney, DialogSellsOrOpensTheRarityUp) {
  const uint64_t coins = Coins();
  OpenAt(SubTitleType::RuneAttach, 520);
  PressRune(709);
  Press("saleButton");
  Press("decideButton");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_EQ(Coins(), coins + 450);

  PressRune(707);
  Press("rarityUpButton");
  EXPECT_EQ(arg->subTitle, SubTitleType::RuneRarityUp);
  EXPECT_EQ(arg->baseRuneId, 707u);
  Press("RuneAttach");
  // Going back to the attach tab must clear the base rune, or the old choice would still be set in
  // the shared argument.
  EXPECT_EQ(arg->baseRuneId, 0u);
}

TEST_F(RuneJourney, SaleShowsTheWeakestOfAKindAndSellsIt) {
  // Adds a stronger rune that stacks with 707, so the list shows 760 in its place.
  ChangePlayer("rune { list { key: 760 value { id: 760 rune_id: 202 level: 9 acquired_at: '1' } } }");
  OpenAt(SubTitleType::RuneAttach, 520);
  const auto power = app::ToCommaString(character::ParameterFactory::CreateByRune(Rune(707)).Power());
  // Makes sure the weaker rune's power isn't on screen beforehand; otherwise finding it in the
  // sale dialog would prove nothing.
  EXPECT_THAT(Texts(), Not(Contains(power)));
  PressRune(760);
  Press("saleButton");
  EXPECT_THAT(Texts(), Contains(power));
  Press("decideButton");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_FALSE(Stored().rune().list().contains(707));
}

TEST_F(RuneJourney, RarityUpTakesBlankRunes) {
  const uint64_t coins = Coins();
  // Set before the screen opens, so that it starts with this rune already chosen as the base.
  arg->baseRuneId = 710;
  OpenAt(SubTitleType::RuneRarityUp);
  Press("runeKind20001/button");
  Press("decisionButton");
  EXPECT_THAT(Texts(), Contains("2 / 2"));
  Confirm();
  Press("closeButton");

  // The base keeps its id and its record; only its kind changes. The two materials are used up,
  // which leaves one blank rune and an empty choice of 0 / 2.
  EXPECT_EQ(Rune(710).rune_id(), 102u);
  EXPECT_EQ(CountOf(20001), 1);
  EXPECT_EQ(Coins(), coins - 500);
  EXPECT_THAT(Texts(), Contains("0 / 2"));
}

TEST_F(RuneJourney, BulkRarityUpSparesLockedRunes) {
  // One more rune of the base's kind, but a protected one, so the bulk choice has a candidate it
  // must leave alone.
  ChangePlayer("rune { list { key: 752 value { id: 752 rune_id: 401 level: 1 is_protected: 1 acquired_at: '1' } } }");
  const uint64_t coins = Coins();
  arg->baseRuneId = 751;
  OpenAt(SubTitleType::RuneRarityUp);
  Press("bulkButton");
  EXPECT_THAT(Texts(), Contains("6/6"));
  Press("decisionButton");
  Press("positiveButton");
  Press("closeButton");

  // The locked rune is the only one of its kind left. The two new runes cost 1000 coins together.
  EXPECT_EQ(Rune(752).rune_id(), 401u);
  EXPECT_EQ(CountOf(401), 1);
  EXPECT_EQ(CountOf(402), 3);  // the sample player had one
  EXPECT_EQ(Coins(), coins - 1000);
}

// An attached rune is a stack of its own, so there is no decideButton step as in the sale of
// stacked runes. The sale must also empty the slot on the piece.
TEST_F(RuneJourney, SellsAnAttachedRuneWithoutAskingHowMany) {
  OpenAt(SubTitleType::RuneAttach, 501);
  Press("slots.0/runeIconView/button");
  Press("saleButton");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_EQ(Piece(501).rune1(), 0u);
}

}  // namespace
}  // namespace items
