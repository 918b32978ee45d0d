/*
 * Builds the parameter list and the two efficiency views on their own, feeds them small made-up
 * values and compares the texts a player would see. The fixture logs in first and collects the
 * visible texts in tree order, so an expectation fixes both the wording and the order of the rows.
 * The last test needs no view and asks for the icon of each listed kind.
 */
#include "engine/scene/build.h"
#include "features/character/stats/efficiency_views.h"
#include "features/character/stats/parameter_list_view.h"
#include "features/common/icons/parameter_icon.h"
#include "support/journey_test.h"

namespace character {
namespace {

class StatViews : public support::JourneyTest {
 protected:
  StatViews() { LogIn(); }

  // The active texts in it, in tree order.
  static std::vector<std::string> TextsIn(engine::Component& view) {
    std::vector<std::string> texts;
    // A hidden view yields an empty list, whatever its children hold.
    if (!view.Object().IsActive()) return texts;
    for (const auto& text : view.Object().GetAllInChildren<engine::Text>(engine::SceneObject::Which::ActiveOnly))
      texts.push_back(text->String());
    return texts;
  }
};

TEST_F(StatViews, ParameterListShowsOnlyVisibleGains) {
  using enum Parameter;
  using testing::ElementsAre;
  const Parameter kinds[] = {Hp, Dodge, FireAtk};
  // Hp gains 0.4, too little to show, so no gain follows "1,200". Dodge is 0 in the base set and
  // its row is left out, although it would gain 5. FireAtk is a ratio: 0.104 - 0.1 gives "+0.40
  // %".
  const ParameterSet base{{Hp, 1200}, {Dodge, 0}, {FireAtk, 0.1}}, enhanced{{Hp, 1200.4}, {Dodge, 5}, {FireAtk, 0.104}};
  auto& list = engine::Build<ParameterListView>();

  list.SetParameters(kinds, base, enhanced, true);
  EXPECT_THAT(TextsIn(list), ElementsAre(Localize(Hp), "1,200", Localize(FireAtk), "10.00 %", "+0.40 %"));
  // The awakening form shows the bare gain, and here the base of 0 doesn't hide the row.
  list.SetParametersAwakening(std::array{Dodge}, base, enhanced, true, true);
  EXPECT_THAT(TextsIn(list), ElementsAre(Localize(Dodge), "+5"));
  // With the two sets swapped, Dodge falls from 5 to 0 and the difference carries a minus sign.
  list.SetParameters(std::array{Dodge}, enhanced, base, false);
  EXPECT_THAT(TextsIn(list), ElementsAre(Localize(Dodge), "5", "-5"));
  list.SetParameters(kinds, {});
  EXPECT_FALSE(list.Object().IsActive());
}

TEST_F(StatViews, UnchangedEfficienciesAreSkippedOrDashed) {
  const auto& items = BattleEfficiencyItemDefinitionRepositoryByMaster::Instance();
  // Item 2 rises from 100 to 1600, item 4 stays at 7. The difference view drops the unchanged
  // item; the snapshot view keeps it and writes a dash.
  const BattleEfficiencyModificationSnapshot granted({{items.Find(2), 100, 1600}, {items.Find(4), 7, 7}});
  auto& changes = engine::Build<BattleEfficiencyDifferenceView>();
  changes.SetDifference(granted);
  EXPECT_THAT(TextsIn(changes), testing::ElementsAre(items.Find(2)->name, "100", "1,600", "+1,500"));
  auto& all = engine::Build<BattleEfficiencyModificationSnapshotView>();
  all.SetSnapshot(granted);
  EXPECT_THAT(TextsIn(all), testing::ElementsAre(items.Find(2)->name, "+1,500", items.Find(4)->name, "-"));
}

TEST_F(StatViews, EveryListedKindHasAnIcon) {
  for (const auto kinds : {DisplayParameter::Basics(), DisplayParameter::Others(), DisplayParameter::Specials()})
    for (const Parameter kind : kinds) EXPECT_TRUE(common::ParameterIcon(kind)) << Localize(kind);
}

}  // namespace
}  // namespace character
