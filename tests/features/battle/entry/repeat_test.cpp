#include <gmock/gmock.h>

#include "engine/simulation/pointer.h"
#include "engine/ui/toggle.h"
#include "features/battle/entry/repeat/battle_around_presenter.h"
#include "features/battle/entry/repeat/battle_around_setting_view.h"
#include "proto/battle_result.pb.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "world/referee/battles.h"

namespace battle {
namespace {

using Around = BattleAroundPresenter;

struct RepeatBattle : support::JourneyTest {
  static AroundModelPtr StartRun(int32_t count) {
    const auto model = std::make_shared<BattleAroundSettingModel>(count);
    Around::StartBattleAround(model, 111002);
    return model;
  }
};

TEST_F(RepeatBattle, StopsAfterItsCountOrADefeat) {
  LogIn();
  StartRun(2);
  EXPECT_EQ(Around::ExecBattleAround(), FinishReason::None);
  EXPECT_TRUE(Around::IsActiveBattleAround());
  EXPECT_EQ(Around::ExecBattleAround(), FinishReason::Complete);
  EXPECT_FALSE(Around::IsActiveBattleAround());

  StartRun(5);
  Around::EndBattleAroundReserve();
  EXPECT_EQ(Around::ExecBattleAround(), FinishReason::Lose);
}

TEST_F(RepeatBattle, StopsOnlyOnTheConditionsThatAreChosen) {
  auto& data = Stored();
  data.mutable_job()->mutable_list()->at(1).set_level(50);
  data.mutable_item()->mutable_list()->at(13001).set_quantity(99 * 2000);
  for (const uint64_t original : {501u, 503u}) {  // a weapon and an accessory
    auto piece = data.equipment().list().at(original);
    for (uint64_t id = original * 10000; id < original * 10000 + 400; ++id) {
      piece.set_id(id);
      (*data.mutable_equipment()->mutable_list())[id] = piece;
    }
  }
  LogIn();
  using Model = BattleAroundSettingModel;
  const std::pair<bool Model::*, FinishReason> cases[] = {{&Model::isLevelMaxEnd, FinishReason::LvMax},
                                                          {&Model::isCharacterMaxEnd, FinishReason::CharaMax},
                                                          {&Model::isAccessoryMaxEnd, FinishReason::AccessoryMax},
                                                          {&Model::isBagMaxEnd, FinishReason::BagMax}};
  for (const auto& [option, reason] : cases) {
    const auto model = StartRun(9);
    EXPECT_EQ(Around::ExecBattleAround(), FinishReason::None);
    *model.*option = true;
    EXPECT_EQ(Around::ExecBattleAround(), reason);
  }
}

TEST_F(RepeatBattle, ShowsConditionsThatABackgroundRunIgnoresAsOffButKeepsThem) {
  LogIn();
  const auto model = std::make_shared<BattleAroundSettingModel>(9);
  model->isDeadEnd = model->isBagMaxEnd = true;
  const rx::Disposable dialog = BattleAroundSettingView::Open(model, false, BattleAroundSettingView::ViewMode::Full);
  const auto isOn = [](const char* toggle) {
    return engine::simulation::FindVisible(toggle).Get<engine::Toggle>()->IsOn();
  };
  Settle();
  EXPECT_TRUE(isOn("bagMaxEndToggle"));

  Press("backgroundToggle");
  EXPECT_TRUE(isOn("deadEndToggle"));
  EXPECT_FALSE(isOn("bagMaxEndToggle"));
  EXPECT_TRUE(model->isBagMaxEnd);
  Press("backgroundToggle");
  EXPECT_TRUE(isOn("bagMaxEndToggle"));
}

TEST_F(RepeatBattle, SumsItsRewardsAndRemembersItsOptionsAfterAWin) {
  LogIn();
  const auto model = StartRun(3);
  model->isDeadEnd = true;
  EXPECT_FALSE(BattleAroundSettingModel().isDeadEnd);
  proto::BattleClear clear;
  const support::ExpectedError unknownKind("invalid bonus type : 77");
  (*clear.mutable_rewards())[4].add_ok()->set_target_type(77);  // of a newer server
  auto& reward = *(*clear.mutable_rewards())[4].add_ok();
  reward.set_target_type(static_cast<uint32_t>(common::BonusType::Item));
  reward.set_target_id(13001);
  reward.set_quantity(2);
  Around::AddRewardsBattleAround(clear);
  Around::AddRewardsBattleAround(clear);
  ASSERT_EQ(model->BonusList().size(), 1u);
  EXPECT_EQ(model->BonusList()[0].quantity, 4u);
  EXPECT_TRUE(BattleAroundSettingModel().isDeadEnd);

  Around::CreateBattleAroundDialog(true);
  Press("endButton");
  EXPECT_EQ(Around::GetBattleAroundNum(), 0);
}

TEST_F(RepeatBattle, PlaysItsBattlesFromTheStoryWithoutATouch) {
  const uint64_t exp = Stored().job().list().at(1).exp();
  world.Battles().ForceWin();
  OpenStory(111002);
  const auto model = StartRun(2);
  player.Touch("startButton");
  WaitUntil([] { return Scene() == "battle"; });
  Around::SetLowBatteryMode(true);  // no result screens
  WaitUntil([&] { return model->aroundNum == 1; });
  WaitUntil([] { return Scene() == "battle"; });
  WaitUntil([&] { return !model->isActive; });
  EXPECT_EQ(Stored().job().list().at(1).exp(), exp + 2 * 35);
  EXPECT_FALSE(model->BonusList().empty());
}

}  // namespace
}  // namespace battle
