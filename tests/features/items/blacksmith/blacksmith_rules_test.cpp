#include "features/items/blacksmith/rules/lr_evolution.h"
#include "features/items/blacksmith/rules/possession_model.h"
#include "features/items/blacksmith/rules/status_changes.h"
#include "features/items/blacksmith/rules/success_rates.h"
#include "master/queries/items.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "support/player_data.h"

namespace items {
namespace {

using support::Add;
using support::AddOwned;
using support::Merge;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(SuccessRates, HalvesRoundToTheEvenPercent) {
  EXPECT_EQ(RateToPercent(0.125f), 12u);
  EXPECT_EQ(RateToPercent(0.135f), 14u);
  EXPECT_EQ(RateToPercent(0.145f), 14u);
  EXPECT_EQ(RateToMinPercent(1.2f), 100u);
}

TEST(SuccessRates, FailureGaugeIsAShareOfThePityRate) {
  const struct {
    float bonus, pity;
    uint32_t percent, remaining;
  } cases[] = {{0.05f, 0.2f, 25, 15}, {0.3f, 0.2f, 100, 0}, {0.1999f, 0.2f, 100, 0}, {0.5f, 0, 0, 0}};
  for (const auto& c : cases) {
    const FailureGauge gauge = RateToPercentFailureRate(c.bonus, c.pity);
    EXPECT_EQ(std::pair(gauge.percent, gauge.remaining), std::pair(c.percent, c.remaining)) << c.bonus;
  }
}

TEST(StatusChange, ChangesTooSmallToShowDontCount) {
  const struct {
    StatusChange change;
    bool isChanged;
    const char* after;
  } cases[] = {{{"", 100.9, 100.2}, false, "100"},
               {{"", 99.9, 12345.9}, true, "12,345"},
               {{"", 0.125, 0.12504, true}, false, "12.50%"},
               {{"", 0, 0.0001, true}, true, "0.01%"}};
  for (const auto& c : cases) {
    EXPECT_EQ(c.change.IsChanged(), c.isChanged) << c.after;
    EXPECT_EQ(c.change.ValueToString(c.change.after), c.after);
  }
}

using BlacksmithRules = support::PlayerDataTest;

TEST_F(BlacksmithRules, LrEvolutionNeedsAUrPieceAtItsLevelCap) {
  Master("equipment { id: 1 max_rarity: 7 } equipment { id: 2 max_rarity: 6 }");
  const std::pair<const char*, bool> cases[] = {{"equipment_id: 1 rarity: 6 level: 30", true},
                                                {"equipment_id: 1 rarity: 6 level: 29", false},
                                                {"equipment_id: 1 rarity: 7 level: 30", false},
                                                {"equipment_id: 2 rarity: 6 level: 30", false}};
  for (const auto& [piece, can] : cases) EXPECT_EQ(IsEnableLREvolution(Record<puser::Equipment>(piece)), can) << piece;
}

// Piece 1 is the base, 2 and 3 are free, 4 is locked and 5 is a sub of the deck.
struct Possession : support::PlayerDataTest {
  Possession() {
    Master(
        R"(equipment { id: 1 equipment_category: 1 } item { id: 7 type: 5 } item { id: 8 type: 5 } item { id: 9 type: 8 } rune { id: 1 }
            rune_passive_skill { rune_id: 1 })" +
        support::Constant("rune_stack_limit", "99"));
    Merge(support::Set("player", "job_id: 1") + Add("job", 1, "job_id: 1 job_deck_idx: 1") +
          AddOwned("job_deck", 1, "job_id: 1 idx: 1 line1_sub1_front: 5") + Piece(1, "") + Piece(2, "level: 1") +
          Piece(3, "level: 9") + Piece(4, "is_protected: 1") + Piece(5, "") + Owns(7, 10) + Owns(8, 2) + Owns(9, 1));
    model.emplace(stored);
    model->SetOffer({.tabs = {InventoryCategory::ReinforcedMaterial, InventoryCategory::Weapon},
                     .baseId = 1,
                     .selectable = [this](const LightweightEquipment& piece) { return model->CanConsumable(piece); },
                     .items = [](const MasterItem& item) { return item.row.type() == 5; },
                     .selectMax = 5});
  }
  static support::Delta Piece(uint64_t id, const std::string& more) {
    return AddOwned("equipment", id, "equipment_id: 1 " + more);
  }
  static support::Delta Owns(uint32_t id, uint32_t quantity) {
    return Add("item", id, engine::Format("item_id: {0} quantity: {1} acquired_at: '1'", id, quantity));
  }
  std::vector<uint64_t> ShownIds(InventoryCategory category) {
    model->SetInventoryCategory(category);
    model->Update();
    std::vector<uint64_t> ids;
    for (const auto& entry : model->Shown())
      ids.push_back(entry.IsItem() ? entry.item->master->id : entry.equipment->Id());
    return ids;
  }

  std::optional<PossessionModel> model;
};

TEST_F(Possession, NeverChoosesTheBaseOrAPieceInUse) {
  for (const uint64_t id : {1, 2, 4, 5, 99}) model->SetChosen(id, true);
  EXPECT_THAT(model->ChosenIds(), ElementsAre(2));
}

TEST_F(Possession, DropsChosenPiecesThatWereLockedOrSpent) {
  model->SetChosen(2, true);
  model->SetChosen(3, true);
  model->ItemSelection().SetItemQuantity(7, 3);
  Merge(Piece(2, "is_protected: 1") + support::Del("equipment", 3) + Owns(7, 1));
  model->Update();
  EXPECT_THAT(model->ChosenIds(), IsEmpty());
  EXPECT_EQ(model->ChosenCount(), 1u);
}

TEST_F(Possession, ItemsAndPiecesShareTheLimit) {
  model->SetChosen(2, true);
  EXPECT_EQ(model->ItemSelection().SetItemQuantity(8, 10), 2u);
  EXPECT_EQ(model->MaxQuantityOf(7), 2u);
  model->ItemSelection().SetItemQuantity(7, 2);
  EXPECT_TRUE(model->IsFull());
  EXPECT_EQ(model->MaxQuantityOf(7), 2u);
}

TEST_F(Possession, ListsSelectablePiecesFirst) {
  EXPECT_THAT(ShownIds(InventoryCategory::Weapon), ElementsAre(1, 3, 2, 5, 4));
  EXPECT_THAT(ShownIds(InventoryCategory::ReinforcedMaterial), ElementsAre(8, 7, 3, 2, 1, 5, 4));
  model->SetSortCondition({SortOrder::Ascending, SortCondition::Level});
  EXPECT_THAT(ShownIds(InventoryCategory::ReinforcedMaterial), ElementsAre(1, 2, 3, 7, 8, 4, 5));
}

TEST_F(Possession, NeverChoosesTheBaseRuneOrARuneInUse) {
  const auto rune = [](uint64_t id, const char* more) {
    return AddOwned("rune", id, std::string("rune_id: 1 acquired_at: '1' ") + more);
  };
  Merge(rune(11, "") + rune(12, "is_protected: 1") + rune(13, "is_equipped: 1") + rune(14, "level: 5") + rune(15, "") +
        rune(16, ""));
  model->SetOffer({.tabs = {InventoryCategory::RuneMaterial}, .baseRuneId = 11, .selectMax = 2});
  model->Update();
  EXPECT_EQ(model->Shown().size(), 2u);
  EXPECT_EQ(model->MaxRuneQuantityOf(1), 2u);
  model->RuneSelection().SetItemQuantity(1, 2);
  EXPECT_THAT(model->RuneSelection().GetSelectedRuneIds(), ElementsAre(15, 16));

  Merge(rune(15, "is_protected: 1") + support::Del("rune", 14));
  model->Update();
  EXPECT_EQ(model->ChosenCount(), 1u);
}

TEST_F(Possession, StrongestRuneRepresentsItsKind) {
  Merge(AddOwned("rune", 11, "rune_id: 1") + AddOwned("rune", 12, "rune_id: 1 level: 5"));
  model->SetOffer({.tabs = {InventoryCategory::StackedRune}});
  model->SetSortCondition({SortOrder::Ascending, SortCondition::Level});
  model->Update();
  ASSERT_EQ(model->Shown().size(), 1u);
  EXPECT_EQ(model->Shown().front().runes->GetRune()->Id(), 12u);
}

TEST_F(Possession, TellsWhetherTheFilterEmptiesTheList) {
  const auto isEmptiedByFilter = [this](InventoryCategory category) {
    return ShownIds(category).empty() && model->IsEmptiedByFilter();
  };
  EXPECT_FALSE(isEmptiedByFilter(InventoryCategory::Weapon));
  model->SetPlayerFilter(Filter<LightweightEquipment>::Deny());
  EXPECT_TRUE(isEmptiedByFilter(InventoryCategory::Weapon));
  model->SetOffer({.listed = Filter<LightweightEquipment>::Deny()});
  EXPECT_FALSE(isEmptiedByFilter(InventoryCategory::Weapon));
}

TEST_F(Possession, RebuildsOncePerUpdate) {
  const auto& rebuilds = Collect(model->ObserveRebuilt());
  Merge(Piece(6, ""));
  Merge(Owns(7, 3));
  rx::Guard outer = model->SuspendUpdate();
  model->SuspendUpdate().Dispose();
  model->Update();
  EXPECT_THAT(rebuilds, IsEmpty());
  outer.Dispose();
  model->Update();
  model->Update();
  EXPECT_EQ(rebuilds.size(), 1u);
}

}  // namespace
}  // namespace items
