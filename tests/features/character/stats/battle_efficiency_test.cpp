/*
 * Covers the ledger that shows how passive skills change each stat, as a previous and a current
 * value per key. Modifiers come from passive skill rows or are added by hand, and a snapshot pairs
 * the values before and after them. Snapshots can then be summed, compared and formatted for
 * display. Most tests compare the text built by Text, which lists entries in the order Values
 * returns them.
 */
#include "features/character/stats/rules/efficiency/battle_efficiency.h"

#include "features/character/stats/stats_test.h"

namespace character {
namespace {

class Efficiencies : public StatsTest {
 protected:
  using Snapshot = BattleEfficiencyModificationSnapshot;

  Efficiencies() {
    std::string rows = R"(passive_skill { id: 4 target_param: 1 op_type: 1 op_value: 10 }
                          passive_skill { id: 5 target_param: 63 op_type: 1 op_value: 0.05 }
                          passive_skill { id: 6 target_param: 2 op_type: 0 } passive_skill { id: 7 target_param: 0 })";
    for (int id = 1001; id <= 1086; ++id) rows += engine::Format("text_lang {{ id: {0} text: 'Stat' }}", id);
    Load(rows);
  }
  static const BattleEfficiencyItemDefinition* Item(uint16_t key) {
    return BattleEfficiencyItemDefinitionRepositoryByMaster::Instance().Find(key);
  }
  static std::string Text(const Snapshot& snapshot) {
    std::string text;
    for (const auto& entry : snapshot.Values())
      text +=
          engine::Format("[{0}: {1:0.##} to {2:0.##}]", entry.definition->key, entry.previousValue, entry.currentValue);
    return text;
  }
};

TEST_F(Efficiencies, AddUpInExactDecimals) {
  // Equality is exact: three times 0.05 has to give the very decimal that 0.15 converts to, with
  // no float error building up.
  EXPECT_EQ(SnapshotOfPassiveSkills(std::array{5u, 5u, 5u}).Get(63).currentValue, engine::Decimal(0.15f));
  // Id 0 and the skill without a target leave no entry. Skill 6 changes nothing either, so stat 2
  // shows just the 100 of skill 1.
  EXPECT_EQ(Text(SnapshotOfPassiveSkills(std::array{5u, 0u, 6u, 7u, 1u})), "[2: 0 to 100][63: 0 to 0.05]");
  const auto all = SnapshotOfPassiveSkills(std::array{4u});
  // Target 1 stands for a group, so its modifier is spread over 11 stats and key 1 itself never
  // appears.
  EXPECT_EQ(all.Values().size(), 11);
  EXPECT_FALSE(all.ContainsKey(1));
}

TEST_F(Efficiencies, MultipliersActOnTheBasicValue) {
  BattleEfficiency ledger;
  for (const uint32_t id : {1, 2}) ledger.AddModifier(*BattleEfficiencyModifierRepositoryByMaster::Instance().Find(id));
  ledger.AddModifier({.targetKey = 500, .add = 1});
  ledger.SetValue(2, 1000);
  // The 50% acts on the bare 1000, so the result is 1000 + 500 + 100 = 1600; applied after the
  // flat 100 it would be 1650. The basic value may be set after the modifiers. Key 500 has no
  // definition and drops out.
  EXPECT_EQ(Text(ledger.MakeModificationSnapshot()), "[2: 1000 to 1600]");
}

TEST_F(Efficiencies, SnapshotsAreSummedAndCompared) {
  const Snapshot a({{Item(3), 0, 20}, {Item(2), 10, 30}}), b({{Item(65), 0, 5}, {Item(2), 100, 150}});
  // A sum keeps the first previous value and adds up the changes: 10 + 20 + 50 = 80. Entries come
  // out by key, whatever order they went in.
  EXPECT_EQ(Text(Sum(std::array{a, b})), "[2: 10 to 80][3: 0 to 20][65: 0 to 5]");
  // A comparison runs from the current values of the second argument to those of the first, with 0
  // for a key that one side lacks.
  EXPECT_EQ(Text(Subtract(b, a)), "[2: 30 to 150][3: 20 to 0][65: 0 to 5]");
}

TEST_F(Efficiencies, AreFormattedAsWholeNumbersOrPercentages) {
  const struct {
    uint16_t key;
    float value;
    // Whole numbers are cut towards zero before the sign is chosen, so -0.5 gives 0 and +0, not
    // -0.
    const char *plain, *difference;
  } cases[] = {{2, 1234.9f, "1,234", "+1,234"},
               {2, -0.5f, "0", "+0"},
               {66, -1200, "-1,200", "-1,200"},
               {63, 0.05f, "5.00%", "+5.00%"},
               {63, -0.015f, "-1.50%", "-1.50%"}};
  for (const auto& c : cases) {
    EXPECT_EQ(Item(c.key)->FormatBattleEfficiencyValue(engine::Decimal(c.value)), c.plain);
    EXPECT_EQ(Item(c.key)->FormatBattleEfficiencyDifferenceValue(engine::Decimal(c.value)), c.difference);
  }
}

}  // namespace
}  // namespace character
