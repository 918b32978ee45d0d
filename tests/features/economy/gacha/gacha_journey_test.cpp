#include <gmock/gmock.h>

#include "assets/downloads/storage.h"
#include "engine/simulation/pointer.h"
#include "features/economy/follow_tutorial.h"
#include "features/economy/gacha/gacha_result_arg.h"
#include "features/economy/gacha/rules/gacha_repository.h"
#include "features/goals/achievements/achievement_notices.h"
#include "features/goals/missions/mission_scenes.h"
#include "features/social/titles/player_title_notices.h"
#include "net/api/shop_api.h"
#include "proto/reward.pb.h"
#include "scene/navigation/transition.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/record.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"

namespace economy {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

struct GachaJourney : support::JourneyTest {
  size_t Pieces() { return Stored().equipment().list().size(); }
  uint32_t Orbs() { return Stored().currency().total_orb(); }

  void DrawAndSkip(const std::string& button, const std::string& answer = "positiveButton") {
    Press(button + "/button");
    Press(answer);
    Press("skipButton");
  }
};

TEST_F(GachaJourney, DrawIsRevealedAfterARefusedOne) {
  Open("gacha_top");
  const auto [pieces, orbs] = std::pair(Pieces(), Orbs());
  RefuseNext("/gacha/purchase");
  Press("singleButton/button");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_EQ(std::pair(Pieces(), Orbs()), std::pair(pieces, orbs));

  Press("singleButton/button");
  Press("positiveButton");
  WaitForText("Pull down to summon!");
  player.Wait(2);  // it waits for the player
  ASSERT_TRUE(Shows("Pull down to summon!"));
  engine::simulation::Drag({960, 600}, {960, 400});
  while (Shows("Skip")) {
    if (Shows("Tap to continue")) player.Touch("nextButton");
    player.Wait(0.1);
  }
  EXPECT_EQ(std::pair(Pieces(), Orbs()), std::pair(pieces + 1, orbs - 100));
  EXPECT_EQ(Requests("/gacha/purchase"), 2);
}

TEST_F(GachaJourney, FirstTenfoldDrawIsDiscounted) {
  Open("gacha_top");
  const auto [pieces, orbs] = std::pair(Pieces(), Orbs());
  DrawAndSkip("lumpButton");
  Press("buttonOk");  // the bonus
  EXPECT_EQ(Orbs(), orbs - 500);
  DrawAndSkip("gachaButtonView");
  Press("buttonOk");
  WaitForText("20 pt");
  EXPECT_EQ(std::pair(Pieces(), Orbs()), std::pair(pieces + 20, orbs - 1500));
  Press("backButton");
  EXPECT_EQ(Scene(), "gacha_top");
}

// Ilva and Yarrow, who are R here, leave two whetstones.
TEST_F(GachaJourney, AutomaticDismissalPaysLikeADismissal) {
  const auto whetstones = [this] { return Stored().item().list().at(5001).quantity(); };
  ChangePlayer("setting { gacha_auto_sell_armor_rarity3: 1 }");
  Open("gacha_top");
  const auto [pieces, coins, before] = std::tuple(Pieces(), Stored().player().dodo(), whetstones());
  DrawAndSkip("lumpButton");
  Press("buttonOk");  // the bonus
  DrawAndSkip("gachaButtonView");
  Press("buttonOk");
  EXPECT_LT(Pieces(), pieces + 20);
  EXPECT_GT(Stored().player().dodo(), coins);
  EXPECT_GT(whetstones(), before);
}

TEST_F(GachaJourney, NoticesWaitForTheEndOfEachDraw) {
  goals::SetCounter(*this, proto::ConditionTypeID::GachaCount, 95);  // the first draw earns a title and an achievement
  Open("gacha_top");
  social::PlayerTitleNotices::Setup();  // the hub does it
  goals::AchievementNotices::Setup();
  const auto hasNotice = [] { return Shows("You have earned the title") || Shows("Achieved: "); };
  bool isCovered = false;
  const auto draw = [&] {
    Press("lumpButton/button");
    player.Touch("positiveButton");
    WaitUntil([&] {
      isCovered = isCovered || hasNotice();
      return journey::FindTouchable("skipButton") != nullptr;
    });
  };
  draw();
  EXPECT_FALSE(isCovered);
  Press("skipButton");
  Press("buttonOk");
  EXPECT_FALSE(hasNotice());
  Press("backButton");
  WaitUntil(hasNotice);

  draw();
  WaitUntil(std::not_fn(hasNotice));
  player.Wait(1);
  EXPECT_FALSE(hasNotice()) << "the second one would cover this draw";
  Press("skipButton");
  Press("buttonOk");
  Press("backButton");
  WaitUntil(hasNotice);
}

TEST_F(GachaJourney, DuplicatedReplyKeepsTheBackButton) {
  Open("gacha_top");
  world.Server().Tamper([](const loopback::HttpCall& call, loopback::HttpAnswer& answer) {
    if (call.path == "/gacha/purchase") answer.body += answer.body;
  });
  DrawAndSkip("lumpButton");
  Press("buttonOk");
  Press("backButton");
  EXPECT_EQ(Scene(), "gacha_top");
}

TEST_F(GachaJourney, DrawGoesToThePresentBoxWhenStorageIsFull) {
  ChangePlayer("player { character_slots: 1 accessory_slots: 1 }");
  Open("gacha_top");
  const size_t pieces = Pieces();
  const int presents = world.Player().Get<proto::PresentBoxList>().list_size();
  Press("Cell2/button");
  EXPECT_THAT(Texts(), Contains("Free"));
  DrawAndSkip("singleButton");
  EXPECT_TRUE(Shows("In your present box: 1"));
  Press("backButton");
  EXPECT_EQ(Pieces(), pieces);
  EXPECT_EQ(world.Player().Get<proto::PresentBoxList>().list_size(), presents + 1);
  EXPECT_EQ(Stored().player().yell(), 150u);
  EXPECT_THAT(Texts(), Contains("50"));  // the same gacha, now at its price
  EXPECT_THAT(Texts(), Not(Contains("Free")));
}

TEST_F(GachaJourney, AllTicketsCanBeSpentAtOnce) {
  ChangePlayer("item { list { key: 15001 value { item_id: 15001 quantity: 3 } } }");
  Open("gacha_top");
  const auto [pieces, orbs] = std::pair(Pieces(), Orbs());
  DrawAndSkip("singleButton", "neutralButton");
  EXPECT_EQ(std::pair(Pieces(), Orbs()), std::pair(pieces + 3, orbs));
  EXPECT_FALSE(Stored().item().list().contains(sample::kSummoningTicket));
}

TEST_F(GachaJourney, DoubleTapSendsOneDraw) {
  Open("gacha_top");
  const auto [pieces, orbs] = std::pair(Pieces(), Orbs());
  Press("singlePaidButton/button");
  PressTwice("positiveButton");
  Press("skipButton");
  EXPECT_EQ(Requests("/gacha/purchase"), 1);
  EXPECT_EQ(std::pair(Pieces(), Orbs()), std::pair(pieces + 1, orbs - 30));
  EXPECT_FALSE(GachaRepository::CreateById(1).CanDrawSinglePaid());
}

TEST_F(GachaJourney, BlueOrbsPayOnlyIfThePlayerAgrees) {
  ChangePlayer("currency { red_orb: 40 free_blue_orb: 50 total_orb: 90 }");
  Open("gacha_top");
  const auto ask = [this] {
    Press("singleButton/button");
    Press("positiveButton");
  };
  ask();
  EXPECT_TRUE(Shows("enough orbs"));
  PressBackKey();

  ChangePlayer("currency { free_blue_orb: 100 total_orb: 140 }");
  Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
  Press("singleButton/button");
  PressBackKey();
  ask();
  EXPECT_TRUE(Shows("Add blue ones?"));
  PressBackKey();
  EXPECT_EQ(Requests("/gacha/purchase"), 0);

  ask();
  PressTwice("positiveButton");
  Press("skipButton");
  EXPECT_EQ(Requests("/gacha/purchase"), 1);
  EXPECT_EQ(Orbs(), 40u);
}

TEST_F(GachaJourney, ShopLeadsBackToTheChosenGacha) {
  ChangePlayer("currency { red_orb: 0 free_blue_orb: 0 total_orb: 0 }");
  Open("gacha_top");
  EXPECT_FALSE(Shows("Step 1/3"));
  Press("Cell1/button");
  Press("lumpButton/button");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_EQ(Scene(), "shop");
  Press("back");
  EXPECT_TRUE(Shows("Step 1/3"));
}

TEST_F(GachaJourney, VideoPaysForADraw) {
  Open("gacha_top");
  const auto [pieces, orbs] = std::pair(Pieces(), Orbs());
  Press("singleAdButton/button");
  player.Touch("positiveButton");
  auto& video = *services.videos.back();
  WaitUntil([&] {
    video.received.OnNext({});
    video.completed.OnNext({});
    video.closed.OnNext({});
    return Requests("/gacha/purchase") > 0;
  });
  Press("skipButton");
  EXPECT_EQ(std::pair(Pieces(), Orbs()), std::pair(pieces + 1, orbs));
  EXPECT_EQ(GachaRepository::CreateById(1).GetAdvertisement().GetCurrentCount(), 1);
}

TEST_F(GachaJourney, FeaturedBonusIsMarked) {
  Open("gacha_top");
  const auto result = std::make_shared<proto::GachaResult>(Record<proto::GachaResult>(R"(
    gacha_id: 1
    inventory { target_type: 2 target_id: 10004 quantity: 1 equipment_rarity: 3 }
    bonus { target_type: 1 target_id: 6001 quantity: 5 }
    bonus { target_type: 1 target_id: 5001 quantity: 1 })"));
  scene::Transition::Jump("gacha_result", std::make_shared<GachaResultArg>(net::GachaDrawMode::Single, result));
  Press("skipButton");
  WaitForText("Featured");
  Settle();
  EXPECT_EQ(std::ranges::count(Texts(), "Featured"), 1);
}

TEST_F(GachaJourney, ResultIsShownWithoutDownloads) {
  Open("gacha_top");
  const support::ExpectedError errors("", support::ExpectedError::May);
  const auto refusals = std::make_shared<std::atomic<int>>();
  for (const auto& [id, info] : assets::Storage::Instance().Files())
    world.ChangeAnswers("/resources/android/" + info.hash, [refusals](const auto&) {
      ++*refusals;
      return loopback::Fails(404);
    });
  Press("singleButton/button");
  player.Touch("positiveButton");
  WaitUntil([&] { return *refusals > 0; });
  const auto step = std::exchange(player.step, [&](double) { loop.Step(0.1); });  // the client tries for half a minute
  player.Touch("skipButton");
  player.Touch("backButton");
  player.step = step;
  WaitUntil([] { return Scene() == "gacha_top"; });
}

TEST_F(GachaJourney, StepUpGachaShowsTheRatesOfEachStep) {
  Open("gacha_top");
  Press("Cell1/button");
  Press("detailButton");
  Press("Guaranteed draw/buttonTab");
  EXPECT_TRUE(Shows("This step has no guaranteed draw."));
  Press("stepUpPreviousButton");
  EXPECT_TRUE(Shows("100%"));
  Press("closeButton");
  DrawAndSkip("lumpButton");
  WaitForText("Step 2/3");
}

TEST_F(GachaJourney, CeilingPointsAreExchanged) {
  ChangePlayer("gacha_history { list { key: 1 value { gacha_id: 1 exchange_point: 130 } } }");
  Open("gacha_top");
  const size_t pieces = Pieces();
  Press("positiveButton");
  Press("selectButton");
  Press("positiveButton");
  Press("buttonOk");
  Press("closeButton");
  EXPECT_EQ(Pieces(), pieces + 1);
  EXPECT_TRUE(Shows("30 pt"));
}

TEST_F(GachaJourney, NoDrawIsSentOnceTheGachaHasEnded) {
  Open("gacha_top");
  Press("lumpButton/button");
  support::SleepDays(world, 8);
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("has ended")));
  EXPECT_EQ(Requests("/gacha/purchase"), 0);
}

TEST_F(GachaJourney, UnknownRewardIsLeftOut) {
  Open("gacha_top");
  const support::ExpectedError error("999999");
  const auto result = std::make_shared<proto::GachaResult>(Record<proto::GachaResult>(R"(
    gacha_id: 3
    inventory { target_type: 2 target_id: 999999 quantity: 1 }
    present { target_type: 2 target_id: 10004 quantity: 1 equipment_rarity: 3 })"));
  scene::Transition::Jump("gacha_result", std::make_shared<GachaResultArg>(net::GachaDrawMode::Single, result));
  Press("skipButton");
  WaitUntil([&] { return Shows("Orrin, Toll Keeper") && Shows("Done"); });
}

TEST_F(GachaJourney, TutorialGuidesAFreeTenfoldDraw) {
  Open("tutorial_gacha_top01");
  const auto [pieces, orbs] = std::pair(Pieces(), Orbs());
  WaitForText("Pip");
  FollowTutorial(player, "lumpButton/button");
  FollowTutorial(player, "positiveButton");
  Press("skipButton");
  WaitForText("Done");
  FollowTutorial(player, "backButton");
  EXPECT_NE(Scene(), "gacha_result");
  EXPECT_EQ(std::pair(Pieces(), Orbs()), std::pair(pieces + 10, orbs));
}

}  // namespace
}  // namespace economy
