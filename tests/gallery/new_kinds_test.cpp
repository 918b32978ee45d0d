// Master data of a newer server, in which all rows of some tables have kinds that the client doesn't know. The game
// must remain playable, with one line in the log for each unknown kind.

#include "features/common/unlocks/content_transition.h"
#include "features/gvg/field/gvg_field_root_behaviour.h"
#include "features/gvg/session/war_sgl.h"
#include "net/api/shop_api.h"
#include "scene/args/economy_args.h"
#include "scene/links/transition_util.h"
#include "support/battle_entry.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "world/referee/battles.h"
#include "world/war/war_host.h"

namespace gallery {
namespace {

struct NewKinds : support::JourneyTest {
  // Unknown rewards are logged with their own message.
  const support::ExpectedError unknown{"This client is older than its data", support::ExpectedError::May},
      unknownReward{"invalid bonus type : 99", support::ExpectedError::May};
};

TEST_F(NewKinds, LetABattleBeWon) {
  world.SpoilColumns({"monster", "npc", "wave", "stage", "equipment_character", "active_skill_group", "skill_module",
                      "status_ailment_group"});
  Open("field_normal");
  support::OpenBattle(*this);
  support::WaitForWave(*this, 1);
  player.Wait(5);
  world.Battles().ForceWin();
  WaitForScene("battle_result");
}

TEST_F(NewKinds, LetAWarBePlayed) {
  world.SpoilColumns({"gvg_building", "gvg_mob"});
  world.Wars().botCount = 2;
  ChangePlayer("guild_info { guild_id: 4 guild_member_role: 1 }");  // this guild has bid for the battle field
  LogIn();
  scene::Transition::Jump("gvg_field", std::make_shared<gvg::GvGFieldSceneArgs>(1));
  auto& own = gvg::WarSgl::Instance();
  WaitUntil([&] { return own.myState == gvg::eWarState::War; });
  player.Touch("userInput");
  EXPECT_FALSE(journey::FindTouchable("buildButtons.1/button"));
  WaitUntil([&] { return !own.GetWar()->beasts.empty(); });
  auto& war = const_cast<gvg::War&>(*own.GetWar());
  war.AddBeast(99, war.beasts.begin()->second->cellId + 5, 10, gvg::eBeastType{99});
  player.Wait(2);
  EXPECT_EQ(Scene(), "gvg_field");
}

TEST_F(NewKinds, LetTheHubBeUsed) {
  const support::ExpectedError leftOut("reward_master corresponding to reward_group_master");  // a login bonus
  world.SpoilColumns({"reward"});
  Open("field_normal");
  player.CloseArrivalDialogs();
  player.Wait(3);
  EXPECT_EQ(Scene(), "field_normal");
}

TEST_F(NewKinds, LinksToNewScenesAskForAnUpdate) {
  const support::ExpectedError newScene("sky_isles");
  LogIn();
  const auto expectMessage = [this] {
    WaitForText("Please update the game first.");
    Press("positiveButton");
  };
  scene::TransitionUtil::JumpFromLinkFormat("sky_isles#isle=2", true);  // a banner
  expectMessage();
  common::ContentTransition::JumpToLink("sky_isles");  // a mission
  expectMessage();
}

// The pack's daily reward has an unknown kind, too.
TEST_F(NewKinds, LetARunningPackBeCollected) {
  constexpr uint32_t kShop = 1001, kDailyPack = 520021;
  world.SpoilColumns({"reward"});
  LogIn();
  Await(net::ShopApi::BuyAsync(kDailyPack, 1, 0, false));
  const auto place = std::make_shared<scene::ShopSceneParameter>();
  place->viewShopId = kShop;
  place->viewShopItemId = kDailyPack;
  scene::Transition::Jump("shop", place);
  Settle();
  Press("receiveButton");
  Press("confirmButton");
  EXPECT_TRUE(Shows("Received for today"));
}

}  // namespace
}  // namespace gallery
