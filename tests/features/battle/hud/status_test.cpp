/*
 * Checks single views of the battle screen without playing a battle: gauges, condition icons, the
 * panels of both sides, banners, damage numbers and the failure window. A test builds its view,
 * changes the data behind it or calls the view, and then reads the outcome from child parts found
 * by their path. The tests step the loop themselves, through Pass or StepUntil, so an animation
 * stands at a known point when it is read.
 */
#include "engine/camera/camera.h"
#include "engine/scene/build.h"
#include "features/battle/battle_test.h"
#include "features/battle/hud/battle_ui_view.h"
#include "features/battle/hud/conditions/condition_icon_view.h"
#include "features/battle/hud/failure/annihilation_presenter.h"
#include "features/battle/hud/failure/battle_failure_view.h"
#include "features/battle/hud/options/battle_option_view.h"
#include "features/battle/hud/sub_status/sub_status_enemy_view.h"
#include "features/battle/hud/sub_status/sub_status_player_view.h"
#include "features/battle/stage/labels/damage_label_list_view.h"
#include "features/battle/stage/labels/damage_label_view.h"
#include "proto/enum_battle.pb.h"
#include "support/master.h"
#include "support/pointer.h"

namespace battle {
namespace {

using engine::Part;

struct BattleHud : BattleTest {
  void Pass(double seconds) {
    // Small steps let timers and animations run in between. A span that isn't a multiple is
    // overshot: Pass(0.12) makes three steps, 0.15 seconds in all. Zero makes none.
    for (; seconds > 0; seconds -= 0.05) loop.Step(0.05);
  }

  // These rows stay in place for the whole life of the fixture. The limit of 10 seconds is the one
  // that the raid countdown below calculates with.
  const support::MasterInTest master{R"(
      tips { id: 1 view_type: 2 } skill_module { id: 1 }
      constant { key: "hidden_monster_level" value: "999" }
      constant { key: "battle_continue_time_limit" value: "10" })"};
};

TEST_F(BattleHud, SplitGaugeChangesItsBarWithTheBackGauge) {
  auto& view = engine::Build<StatusGaugeView>();
  const auto& front = Part<engine::Image>(view, "gauge");
  // Four bars share the ratio, so each covers 0.25 of it, and 0.5 is exactly two full bars.
  view.SetupSplitGauge(4);
  view.SetRatio(0.5f, true);
  EXPECT_EQ(front.FillAmount(), 1);  // two full bars, not three with the last one empty
  const auto secondBar = front.Color();

  // 0.125 of the whole is half of the lowest bar (0.125 × 4 = 0.5). Without the immediate change,
  // the front first empties in the old colour; it takes the next bar's colour and its 0.5 only
  // after the back gauge has followed.
  view.SetRatio(0.125f, false);
  EXPECT_EQ(front.FillAmount(), 0);
  EXPECT_EQ(front.Color(), secondBar);
  Pass(0.6);
  EXPECT_EQ(front.FillAmount(), 0.5f);
  EXPECT_NE(front.Color(), secondBar);
  EXPECT_EQ(Part<engine::Image>(view, "backGauge").FillAmount(), 0.5f);
}

TEST_F(BattleHud, ConditionIconsAreSortedAndPaged) {
  ConditionIcon icons;
  // The same id with another dichotomy is a separate entry, so this one survives the next call.
  icons.Set({.id = 1, .dichotomy = ConditionDichotomy::Bad, .priority = 99, .remainingCount = 7});
  icons.Set({.id = 1, .priority = 5, .count = 3});
  icons.Set({.id = 2, .priority = 9});
  icons.Set({.id = 3, .count = 0});
  std::vector<uint32_t> priorities;
  for (const auto& icon : icons.IconDatas()) priorities.push_back(icon.priority);
  // A count of 3 gives three equal icons and a count of 0 gives none. Higher priorities come
  // first, but the bad condition stays last in spite of its 99.
  EXPECT_EQ(priorities, (std::vector<uint32_t>{9, 5, 5, 5, 99}));

  auto& view = engine::Build<ConditionIconView>();
  const auto& second = Part<ConditionIconDisplay>(view, "conditionIcons/1").Object();
  view.SetCondition(icons.IconDatas());
  // Five icons don't fit on one page. By now the page with the bad condition alone is shown, so
  // the first place has its remaining count and the second is empty.
  Pass(2.2);
  EXPECT_EQ(Part<engine::Text>(view, "conditionIcons/0/count").String(), "7");
  EXPECT_FALSE(second.IsActive());
  icons.Remove(ConditionDichotomy::Bad, 1);
  view.SetCondition(icons.IconDatas());
  EXPECT_TRUE(second.IsActive());
}

TEST_F(BattleHud, EnemyPanelIsHiddenWhenItsCharacterDies) {
  auto& view = engine::Build<SubStatusEnemyDeckView>().Setup(*enemy);
  EXPECT_FALSE(view.Object().IsActive());
  view.SetActive(true);
  EXPECT_TRUE(view.Object().IsActive());
  // The death is set in the data first and then passed on to the display, which is what the panel
  // follows.
  monster.hp.SetCurrent(0);
  monster.hp.DisplaySync();
  EXPECT_FALSE(view.Object().IsActive());
  // The deck's other character still has its HP, so the switch alone brings the panel back,
  // without another SetActive.
  enemy->activeIndex = 1;
  EXPECT_TRUE(view.Object().IsActive());
}

TEST_F(BattleHud, SwitchHidesMessagesAboutTheCharacterBefore) {
  auto& view = engine::Build<SubStatusPlayerView>().Setup(*enemy);
  view.SetActive(true);
  view.SetStatusMessage("Hailstorm Lv 1");
  view.PopPassiveSkillMessage("Counter stance");
  const auto& skill = Part<FadingText>(view, "statusMessage");
  const auto& passive = Part<FadingText>(view, "passiveSkillMessage/0");
  EXPECT_TRUE(skill.IsShown() && passive.IsShown());
  enemy->activeIndex = 1;
  EXPECT_FALSE(skill.IsShown() || passive.IsShown());
}

TEST_F(BattleHud, BannersShowTheMenusAndDefeatHidesThem) {
  auto& hud = engine::Build<BattleUIView>();
  // The button must stay unusable until the start banner is done, and become so again once the
  // defeat banner is done.
  const auto& menu = Part<engine::Button>(*hud.optionView, "menuButton");
  EXPECT_FALSE(menu.IsUsable());
  const auto start = hud.PlayStartWave();
  ASSERT_TRUE(loop.StepUntil([&] { return start.IsDone(); }));
  EXPECT_TRUE(menu.IsUsable());
  const auto defeat = hud.PlayDefeat();
  ASSERT_TRUE(loop.StepUntil([&] { return defeat.IsDone(); }));
  EXPECT_FALSE(menu.IsUsable());
}

TEST_F(BattleHud, CloseUpOfADeathShowsOnlyTheNumberOfTheLastBlow) {
  auto& hud = engine::Build<BattleUIView>();
  hud.SkipMenuObjectsAnimation(true);
  engine::SceneObject::Make("lens").Add<engine::Camera>();
  auto& boss = engine::SceneObject::Make("boss");
  boss.Transform().SetPosition({0, 0, 9});
  const auto hit = [&](int damage) {
    hud.damageLabelList->Play({.value = damage}, {0, 0, 9}, boss, figures::CharacterSize::M);
  };
  hit(1);
  Pass(0.5);
  hit(2);
  Pass(0.1);
  // The first number is 0.6 seconds old here and the second 0.1. The close-up may leave only the
  // later one active, which is why the search below ignores inactive labels.
  const auto closeUp = hud.PlayMenuObjectsAnimation(false);
  const auto shown =
      hud.damageLabelList->Object().GetAllInChildren<DamageLabelView>(engine::SceneObject::Which::ActiveOnly);
  ASSERT_EQ(shown.size(), 1u);
  EXPECT_EQ(Part<engine::Text>(*shown[0], "number").String(), "2");
}

TEST_F(BattleHud, LostRaidCountsDownBeforeItsDefeat) {
  auto& hud = engine::Build<BattleUIView>();
  AnnihilationPresenter presenter(*hud.battleFailureView, proto::ContentsType::GuildDungeon, field);
  const auto& view = presenter.ShowFailure(false);
  // Half a second of the ten is left and shown as 1, so the countdown rounds up.
  Pass(9.5);
  EXPECT_EQ(Part<engine::Text>(view, "textTime").String(), "1");
  EXPECT_FALSE(view.IsTapWaited());
  EXPECT_FALSE(Part<engine::Button>(view, "retireButton").Object().IsActive());  // the battle is over already
  // Now 10.5 seconds have passed. The end of the countdown doesn't finish the window by itself; it
  // takes a tap.
  Pass(1);
  EXPECT_FALSE(view.IsFinished());
  support::Press("tapButton");
  EXPECT_TRUE(view.IsFinished());
}

}  // namespace
}  // namespace battle
