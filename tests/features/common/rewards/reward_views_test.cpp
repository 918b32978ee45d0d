#include <gmock/gmock.h>

#include "engine/scene/build.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/common/rewards/bonus_notifier.h"
#include "features/common/rewards/dialogs/live_stream_dialog.h"
#include "features/common/rewards/dialogs/sell_quantity_decide_dialog_view.h"
#include "features/common/rewards/experience/change_power_view.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "pmaster/item.pb.h"
#include "scene/back_key_event.h"
#include "scene/window/window.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"

namespace common {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAreArray;
using testing::IsSupersetOf;
using testing::Not;

constexpr uint32_t kCrate = 1001, kRing = 60001;

struct RewardsJourney : support::JourneyTest {
  RewardsJourney() { Open("settings"); }

  static Bonus Item(uint32_t id, uint32_t quantity = 1) {
    return BonusFactory::Create({BonusType::Item, id, quantity});
  }
  template <class TView>
  static TView& OnScreen() {
    auto& layer = scene::Window::Instance().GetChild(scene::Window::Hierarchy::GeneralUI);
    return engine::Build<TView>({.parent = &layer, .layout = engine::Layout::Parse(R"({ "@at": "MiddleCenter" })")});
  }
};

TEST_F(RewardsJourney, ItemGetMergesEqualRewards) {
  const Bonus ring = BonusFactory::Create({BonusType::Equipment, kRing, 1, 3});
  const auto popup = ItemGet::Open({Item(sample::kWhetstone, 20), ring, ring, Item(sample::kWhetstone, 22), Item(5002),
                                    Item(5003), BonusFactory::Create({BonusType::JobExp, 0, 500}), Item(6001)},
                                   {.rewardDeliveryType = master::RewardDeliveryType::AsPresent});
  Settle();
  EXPECT_THAT(Texts(), IsSupersetOf({"(1 / 2)", "42", "Sent to your present box."}));
  EXPECT_EQ(std::ranges::count(Texts(), "Copper ring"), 2);
  Press("buttonOk");
  EXPECT_THAT(Texts(), IsSupersetOf({"(2 / 2)", "Star iron"}));
  EXPECT_THAT(Texts(), Not(Contains("500")));
  EXPECT_FALSE(popup.IsDone());
  Press("buttonOk");
  WaitUntil([&] { return popup.IsDone(); });
  EXPECT_FALSE(popup.HasFailed());
}

TEST_F(RewardsJourney, ItemGetSkipsToItsLastPage) {
  const Bonus ring = BonusFactory::Create({BonusType::Equipment, kRing, 1, 3});
  const auto popup = ItemGet::Open(Bonuses(500, ring));
  Press("skipButton");
  EXPECT_THAT(Texts(), Contains("(100 / 100)"));
  Press("buttonOk");
  WaitUntil([&] { return popup.IsDone(); });
}

TEST_F(RewardsJourney, ItemGetShowsTheLevelUpAfterTheRewards) {
  proto::BattleClearParam before, after;
  before.set_job_level(3);
  before.set_job_level_exp_max(100);
  after = before;
  after.set_job_level(6);
  after.set_job_total_exp(300);
  const auto popup = ItemGet::Open({Item(sample::kWhetstone, 42)}, {.jobExpArgs = JobExperienceArgs(before, after, 1)});
  player.Touch("skipButton");
  player.Wait(5);
  EXPECT_THAT(Texts(), AllOf(Contains("42"), Not(Contains("Level up!"))));
  scene::BackKeyEvent::Press();
  scene::BackKeyEvent::Press();  // doesn't skip the level-up
  WaitForText("Level up!");
  EXPECT_FALSE(popup.IsDone());
  Press("buttonOk");
  WaitUntil([&] { return popup.IsDone(); });
}

TEST_F(RewardsJourney, BoxPopupListsItsContents) {
  auto& list = OnScreen<BonusIconListView>();
  list.SetBonuses({Item(kCrate)});
  list.OpenDetailsOnTap();
  Press("detailButton");
  EXPECT_THAT(Texts(), Contains("Contains one of these"));

  const std::string first = BonusFactory::CreateListByGroupID(Item(kCrate).item->reward_group_id()).at(0).Name();
  EXPECT_THAT(Texts(), Not(Contains(first)));
  Press("Cell0/iconObj/detailButton");
  EXPECT_THAT(Texts(), Contains(first));
  scene::BackKeyEvent::Press();
  Settle();
  EXPECT_THAT(Texts(), testing::AllOf(Not(Contains(first)), Contains("Contains one of these")));
}

TEST_F(RewardsJourney, EquipmentPopupOpensItsDetails) {
  auto& icon = OnScreen<BonusIconView>();
  icon.SetBonus(BonusFactory::Create({BonusType::Equipment, kRing, 1, 3}));
  icon.OpenDetailsOnTap();
  const std::string description = icon.GetBonus()->Description();
  Press("iconObj/detailButton");
  Press("core/detailButton");
  EXPECT_THAT(Texts(), Not(Contains(description)));
  scene::BackKeyEvent::Press();
  WaitForText(description);
}

TEST_F(RewardsJourney, BonusIconShowsQuantityOrLevel) {
  const auto ring = [](uint32_t level, uint32_t enhancement) {
    return BonusFactory::Create({.type = BonusType::Equipment,
                                 .id = kRing,
                                 .quantity = 1,
                                 .equipmentLevel = level,
                                 .equipmentEnhancement = enhancement});
  };
  const struct {
    Bonus bonus;
    std::vector<std::string> texts;
  } cases[] = {
      {ring(0, 3), {"Lv 1", "+3"}},
      {ring(20, 0), {"Lv 20", "1"}},
      {Item(sample::kWhetstone, 12500), {"N", "12,500"}},
      {BonusFactory::Create({BonusType::Dodo, 0, 0}), {}},
  };
  auto& icon = OnScreen<BonusIconView>();
  for (const auto& c : cases) {
    icon.SetBonus(c.bonus);
    std::vector<std::string> texts;
    for (const auto* text : icon.Object().GetAllInChildren<engine::Text>(engine::SceneObject::Which::ActiveOnly))
      texts.push_back(text->String());
    EXPECT_THAT(texts, ElementsAreArray(c.texts));
  }
}

TEST_F(RewardsJourney, SaleDialogShowsThePriceOfTheQuantity) {
  uint32_t sold = 0;
  ui::OpenClosable<SellQuantityDecideDialogView>([&](SellQuantityDecideDialogView& view) {
    view.Setup(Item(sample::kWhetstone), "", 37, 1000);
    return view.ObserveClickedExecButton().Subscribe([&](uint32_t quantity) { sold = quantity; });
  }).Forget();
  Press("maxButton");
  EXPECT_THAT(Texts(), Contains("37,000"));
  Press("execButton");
  EXPECT_EQ(sold, 37u);
}

TEST_F(RewardsJourney, NotifierWithoutRewardsCanBeClosed) {
  const auto popup = BonusNotifier().Drive({});
  Press("buttonOk");
  WaitUntil([&] { return popup.IsDone(); });
  EXPECT_FALSE(popup.HasFailed());
}

TEST_F(RewardsJourney, RunePopupReturnsAfterItsStats) {
  auto& icon = OnScreen<BonusIconView>();
  icon.SetBonus(BonusFactory::Create({BonusType::Rune, 103, 1}));
  icon.OpenDetailsOnTap();
  Press("iconObj/detailButton");
  Press("runeDetailButton");
  scene::BackKeyEvent::Press();
  Press("runeDetailButton");
}

TEST_F(RewardsJourney, PowerChangeIsRemovedAfterCountingUp) {
  auto& view = OnScreen<ChangePowerView>();
  bool hasExited = false;
  view.Subscriptions() << view.ObserveExit().Subscribe({}, {}, [&] { hasExited = true; });
  view.Show(4200, 4385);
  WaitForText("4,385");
  WaitUntil([&] { return hasExited; });
  Settle();
  EXPECT_THAT(Texts(), Not(Contains("4,385")));
}

TEST_F(RewardsJourney, LiveStreamDialogOpensItsPage) {
  LiveStreamDialog::Show(LiveStreamDialog::Type::GlobalMenu);
  Press("buttonWatch");
  WaitForText("Live streams");
}

}  // namespace
}  // namespace common
