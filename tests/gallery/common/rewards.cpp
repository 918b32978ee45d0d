/*
 * Captures reward icons with their popups, the pages shown on receiving items, and the reward
 * dialogs. Two builders supply the samples: one a list of bonuses, the other the outcome of a
 * background battle. Popups and dialogs are opened one at a time, and the local helpers named look
 * take the picture and close what is open before the next one comes.
 */
#include "features/character/stats/parameter_detail_dialog_view.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/common/rewards/boxes/box_detail_dialog.h"
#include "features/common/rewards/dialogs/background_battle_reward_dialog_view.h"
#include "features/common/rewards/dialogs/combat_power_detail_dialog_view.h"
#include "features/common/rewards/dialogs/live_stream_dialog.h"
#include "features/common/rewards/dialogs/sell_quantity_decide_dialog_view.h"
#include "features/common/rewards/experience/player_exp_view.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/popups/bonus_detail_popup.h"
#include "features/common/rewards/popups/buff_detail_popup.h"
#include "features/common/rewards/popups/monster_detail_popup.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "gallery/gallery.h"
#include "master/look_up.h"
#include "pmaster/all.pb.h"
#include "pmaster/item.pb.h"
#include "support/record.h"

namespace {

// The order matters, because the tests pick bonuses by index: 0 for the sale and the buff's
// picture, 1 for the equipment popup and 4 for the box popup. Add new ones at the end.
common::Bonuses SampleBonuses() {
  using common::BonusFactory;
  using enum common::BonusType;
  return {BonusFactory::Create({Item, 5003, 12}),
          BonusFactory::Create({.type = Equipment,
                                .id = 60004,
                                .quantity = 1,
                                .rarity = 5,
                                .equipmentLevel = 20,
                                .equipmentEnhancement = 3,
                                .isProtection = true}),
          BonusFactory::Create({Dodo, 0, 1250000}),
          BonusFactory::Create({BlueOrb, 0, 50}),
          BonusFactory::Create({Item, 1001, 1}),
          BonusFactory::Create({HatenaEquipment})};
}

// The numbers before and after belong together. Level 11 stands at 300 of 900, so 600 finish it,
// and 450 more are gained in level 12; that makes 1050, the total given below. Change them
// together, or the experience shown won't add up.
proto::BattleBackgroundReward SampleBackgroundReward() {
  return Record<proto::BattleBackgroundReward>(R"(dodo: 48200 win: 19 total: 20
      reward_list { target_type: 1 target_id: 5001 quantity: 31 } reward_list { target_type: 1 target_id: 13002 quantity: 4 }
      before { job_level: 11 job_level_exp: 300 job_level_exp_max: 900 power: 4200 job_parameter { hp: 900 phy_atk: 120 phy_def: 80 } }
      after { job_level: 12 job_level_exp: 450 job_level_exp_max: 1000 job_total_exp: 1050 power: 4385 job_point: 3
              job_parameter { hp: 960 phy_atk: 128 phy_def: 85 } })");
}

}  // namespace

TEST_F(Gallery, RewardIconsAndPopups) {
  Open();
  const auto bonuses = SampleBonuses();
  auto& list = Show<common::BonusIconListView>(R"({ "@at": "LowerLeft", "@margin": 200 })");
  list.SetBonuses(bonuses);
  Show<common::PlayerExpView>(R"({ "@at": "UpperCenter", "@margin": "large" })")
      .Bind(common::PlayerExpView::ShowMode::Show);
  Look("icons");

  // All the popups are anchored to the same icon of the list, so the bonuses have to be set before
  // it is looked up.
  auto& target = list.Object().GetInChildren<common::BonusIconView>()->Rectangle();
  // Closes the popup by disposing of it, without pressing a button. As each call finishes before
  // the next popup is created, two are never open together.
  const auto look = [this](const rx::Disposable& popup, const char* detail) {
    Look(detail);
    popup.Dispose();
  };
  look(common::BonusDetailPopup::Create(target, bonuses[1]), "equipment");
  look(common::BonusDetailPopup::Create(target, bonuses[4]), "box");
  look(common::BuffDetailPopup::Create(target, "Keen edge", "Raises attack by 5%.", 3, bonuses[0].AssetPath()), "buff");
  look(common::MonsterDetailPopup::Create(target, *master::MasterRepository::Get<pmaster::Monster>().front(), true,
                                          false, true),
       "monster");
}

TEST_F(Gallery, RewardItemGet) {
  Open();
  const auto gain = SampleBackgroundReward();
  const auto popup =
      common::ItemGet::Open(SampleBonuses(), {.jobExpArgs = common::JobExperienceArgs(gain.before(), gain.after(), 1),
                                              .rewardDeliveryType = master::RewardDeliveryType::MaxAsPresent});
  Look("first_page");
  for (int page = 0; page < 2; ++page) Press("buttonOk");
  // The job's page comes after the two pages of items have been confirmed. It is recognised by its
  // text, and the wait after that gives the rest of the page time to play.
  player.WaitUntil([] { return std::ranges::count(journey::VisibleTexts(), "Level up!") > 0; });
  player.Wait(1.5);
  Look("level_up");
}

TEST_F(Gallery, RewardDialogs) {
  Open();
  // Closes by pressing "closeButton", so it only suits dialogs that have one. The background
  // reward at the end is confirmed with "okButton" and is therefore handled without it.
  const auto look = [this](const char* detail) {
    Look(detail);
    Press("closeButton");
  };
  const std::array crates{&*master::Find<pmaster::Item>(1001)};
  // The dialog is left running and not awaited, because the test itself has to press the button
  // that closes it. Waiting here would never end.
  common::BoxDetailDialog::OpenRandomBoxEmissionRate(crates).Forget();
  look("rates");
  common::BoxDetailDialog::OpenSelectionBoxDetail(
      master::RewardMaster::FindAllByGroupId(master::Find<pmaster::Item>(2001)->reward_group_id()))
      .Forget();
  look("choice");

  // Copies the bonus out of the temporary list, which is gone after this line.
  const auto item = SampleBonuses()[0];
  ui::OpenClosable<common::SellQuantityDecideDialogView>([&](auto& view) {
    view.Setup(item, item.Description(), 12, 125);
  }).Forget();
  look("sale");

  using character::Parameter;
  // Hp is the one stat with a fraction, so its display depends on how the dialogs round. Both
  // dialogs below show this same set.
  const character::ParameterSet stats{{Parameter::Hp, 12345.9}, {Parameter::PhyAtk, 320}, {Parameter::Agility, 14}};
  ui::OpenClosable<common::CombatPowerDetailDialogView>([&](auto& view) { view.Setup(stats); }).Forget();
  look("combat_power");
  character::ParameterDetailDialogView::Open("Main line", stats).Forget();
  look("parameters");
  common::LiveStreamDialog::Show(common::LiveStreamDialog::Type::Banner);
  look("live_stream");

  // The result is kept here, unlike for the dialogs above, so that the test can wait until the
  // confirmed dialog has really finished.
  const auto background = common::BackgroundBattleRewardDialogView::Open(SampleBackgroundReward());
  Press("tapNextButton");
  Look("background");
  Press("okButton");
  player.WaitUntil([&] { return background.IsDone(); });
}
