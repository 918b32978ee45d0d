#include <gmock/gmock.h>

#include "engine/simulation/pointer.h"
#include "engine/ui/input.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/economy/follow_tutorial.h"
#include "features/economy/presents/requests/present_box_hub.h"
#include "proto/reward.pb.h"
#include "support/journey_test.h"
#include "support/player_data.h"
#include "support/sample_ids.h"
#include "world/handlers/economy/presents.h"
#include "world/notices.h"
#include "world/party/party_services.h"

namespace economy {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

struct PresentRules : support::PlayerDataTest {
  std::vector<uint64_t> IdsIn(size_t box) const {
    std::vector<uint64_t> ids;
    for (const auto& present : hub.SubBoxes()[box].Presents()) ids.push_back(present->id.value);
    return ids;
  }

  PresentBoxHubByRpc hub;
};

TEST_F(PresentRules, EntriesAreSortedIntoTheirBoxes) {
  hub.Apply(Record<proto::PresentBoxList>(R"(
    list { box_info { id: 1 sender: 1 } } list { box_info { id: 2 sender: 1 } } list { box_info { id: 1 sender: 1 } }
    list { box_info { id: 3 sender: 3 } } list { box_info { id: 4 sender: 0 } }
    list { box_info { id: 5 sender: 1 expired_at: "soon" } }
    Accountlist { box_info { id: 1 sender: 2 } })"));
  EXPECT_THAT(IdsIn(0), ElementsAre(1, 2));
  EXPECT_THAT(IdsIn(1), ElementsAre());
  EXPECT_THAT(IdsIn(3), ElementsAre(3));
  EXPECT_THAT(IdsIn(4), ElementsAre(1));
  EXPECT_THAT(Collect(hub.ObserveNumberOfPresents()), ElementsAre(4));
}

TEST_F(PresentRules, ReservedOrGonePresentsAreNotReceived) {
  hub.Apply(
      Record<proto::PresentBoxList>("list { box_info { id: 1 sender: 1 } } list { box_info { id: 2 sender: 1 } }"));
  const PresentList before = hub.SubBoxes()[0].Presents();
  hub.Apply(Record<proto::PresentBoxList>("list { box_info { id: 2 sender: 1 } }"));
  EXPECT_THAT(hub.SubBoxes()[0].Presents(), ElementsAre(before[0]));
  EXPECT_FALSE(before[1]->CanReceive());
  {
    const auto reservation = before[0]->Reserve();
    EXPECT_EQ(hub.Gain({before[0]->id, before[1]->id}).Get().errorPresents.size(), 2u);
  }
  EXPECT_TRUE(before[0]->CanReceive());
}

TEST_F(PresentRules, ItemLimitIsReportedApartFromAFullBag) {
  Master("item { id: 7 max_possession_quantity: 5 } item { id: 8 }");
  const std::string capped = "list { target_type: 1 target_id: 7 }";
  PresentGainingResult result;
  result.Add(Record<proto::PresentBoxReceiveList>("err_inventory_list {" + capped + capped + "}"), {});
  EXPECT_THAT(result.cappedItemIds, ElementsAre(7));
  EXPECT_FALSE(result.isBagFull);
  result.Add(Record<proto::PresentBoxReceiveList>("err_inventory_list { list { target_type: 1 target_id: 8 } }"), {});
  EXPECT_TRUE(result.isBagFull);
}

struct PresentJourney : support::JourneyTest {
  // Juno sends Mira seven dodos, which appear in the tab of that sender.
  void SendGift(proto::PresentBoxSenderCategory::Enum sender) {
    WaitUntil([this] { return !world.Parties().Listening().empty(); });
    world.Edit(sample::kJuno, [sender](world::Request& request) {
      world::SendPresentTo(request, sample::kMira, Record<proto::RewardInfo>("target_type: 5 quantity: 7"), "", sender);
      world::TellOf(request, proto::PushNotificationGenericType::ShopGift, sample::kJuno, sample::kMira);
    });
  }
};

TEST_F(PresentJourney, OneIsReceivedAndThenAll) {
  Open("present_box");
  const uint64_t coins = Stored().player().dodo();
  RefuseNext("/present/receive");
  Press("Cell0/buttonToReceive");
  Press("positiveButton");
  EXPECT_FALSE(Stored().item().list().contains(sample::kSummoningTicket));

  Press("Cell0/buttonToReceive");
  Press("buttonOk");
  EXPECT_EQ(Stored().item().list().at(sample::kSummoningTicket).quantity(), 3u);
  Press("buttonToReceiveAll");
  Press("buttonOk");
  EXPECT_EQ(Stored().player().dodo(), coins + 5000);
  EXPECT_THAT(Texts(), Contains("No presents are waiting here."));

  Press("Account/buttonTab");
  Press("buttonToReceiveAll");
  Press("buttonOk");
  EXPECT_EQ(Requests("/present/receive/account"), 1);
  EXPECT_EQ(common::BadgePolling::Instance().GetBadgeState(common::ContentType::PresentBox), 2);
}

TEST_F(PresentJourney, GiftAppearsWhileTheBoxIsOpen) {
  Open("present_box");
  Press("Gifts/buttonTab");
  SendGift(proto::PresentBoxSenderCategory::UserGift);
  WaitUntil([] { return journey::FindTouchable("Cell1/buttonToReceive") != nullptr; });
}

TEST_F(PresentJourney, GiftThatArrivesDuringAPressMovesNoRow) {
  Open("present_box");
  auto& input = engine::Input::Current();
  const auto button = engine::simulation::TouchablePoint(engine::simulation::FindVisible("Cell0/buttonToReceive"));
  const int lists = Requests("/present/list");
  input.PointerDown(0, button);
  SendGift(proto::PresentBoxSenderCategory::Game);
  WaitUntil([&] { return Requests("/present/list") > lists; });
  player.Wait(1);
  input.PointerUp(0, button);
  input.PointerDown(0, {});  // in the same frame, so that the gift still has to wait
  WaitUntil([] { return journey::FindTouchable("buttonOk") != nullptr; });
  input.PointerUp(0, {});
  Press("buttonOk");
  EXPECT_TRUE(Stored().item().list().contains(sample::kSummoningTicket));
  EXPECT_TRUE(Shows("Presents in all tabs: 6")) << "the received one isn't listed again";
}

TEST_F(PresentJourney, PresentsWithoutRoomStayInTheBox) {
  ChangePlayer("player { inventory_slots: 1 character_slots: 1 }");
  Open("present_box");
  Press("buttonToReceiveAll");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Items\nCompanions")));
  Press("positiveButton");
  Press("buttonOk");
  EXPECT_THAT(Texts(), Contains("Presents in all tabs: 5"));
}

struct ThousandPresents : PresentJourney {
  ThousandPresents() {
    std::string presents;
    for (int id = 101; id <= 1300; ++id)
      presents += "list { box_info { sender: 1 target_type: 5 quantity: 1 id: " + std::to_string(id) + " } }";
    world.Player().Merge("proto.PresentBoxList {" + presents + "}");
    Open("present_box");
  }
  void ReceiveAll() {
    Press("buttonToReceiveAll");
    Press("buttonOk");
  }
};

TEST_F(ThousandPresents, AreReceivedAtOnce) {
  const uint64_t coins = Stored().player().dodo();
  ReceiveAll();
  EXPECT_GE(Stored().player().dodo(), coins + 1200);
}

TEST_F(ThousandPresents, AreStillOfferedAfterTheConnectionWasLost) {
  const uint64_t coins = Stored().player().dodo();
  world.ChangeAnswers("/present/receive", [](const auto& call) -> std::optional<loopback::HttpAnswer> {
    if (call.number == 2) return world::GameWorld::Refuses("level: 3");
    return std::nullopt;
  });
  RefuseNext("/present/list");
  Press("buttonToReceiveAll");
  for (const char* button : {"positiveButton", "positiveButton", "buttonOk"}) Press(button);
  EXPECT_LT(Stored().player().dodo(), coins + 1200);
  ReceiveAll();
  EXPECT_GE(Stored().player().dodo(), coins + 1200);
}

TEST_F(PresentJourney, ItemsAtTheirLimitStayInTheBox) {
  world.Player().Merge(
      "proto.PresentBoxList { list { box_info { id: 9 sender: 2 target_type: 1 target_id: 39301 quantity: 95 } } }");
  Open("present_box");
  Press("Guild/buttonTab");
  Press("Cell0/buttonToReceive");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Swift pass")));
  EXPECT_EQ(Stored().item().list().at(sample::kSwiftPass).quantity(), 5u);
}

TEST_F(PresentJourney, StackedItemsNeedNoFreeSlot) {
  ChangePlayer("player { inventory_slots: 1 }");
  const uint32_t held = Stored().item().list().at(sample::kWhetstone).quantity();
  world.Player().Merge(
      "proto.PresentBoxList { list { box_info { id: 9 sender: 1 target_type: 1 target_id: 5001 quantity: 2 } } }");
  Open("present_box");
  Press("Cell0/buttonToReceive");
  Press("buttonOk");
  EXPECT_EQ(Stored().item().list().at(sample::kWhetstone).quantity(), held + 2);
}

TEST_F(PresentJourney, HousingItemsNeedNoFreeSlot) {
  ChangePlayer("player { inventory_slots: 1 }");
  world.Player().Merge(
      "proto.PresentBoxList { list { box_info { id: 9 sender: 1 target_type: 1 target_id: 35003 quantity: 1 } } }");
  Open("present_box");
  Press("Cell0/buttonToReceive");
  Press("buttonOk");
  EXPECT_TRUE(Stored().item().list().contains(35003));
}

TEST_F(PresentJourney, LockedRuneStaysLocked) {
  world.Player().Merge(R"(proto.PresentBoxList { list {
      box_info { id: 9 sender: 1 target_type: 6 target_id: 106 quantity: 1 } rune_info { rune_id: 106 is_protected: 1 } } })");
  Open("present_box");
  Press("Cell0/buttonToReceive");
  Press("buttonOk");
  EXPECT_TRUE(std::ranges::any_of(Stored().rune().list(), [](const auto& owned) {
    return owned.second.rune_id() == 106 && owned.second.is_protected() != 0;
  }));
}

TEST_F(PresentJourney, TutorialContinuesOnceAllIsReceived) {
  Open("tutorial_present_box");
  FollowTutorial(player, "buttonToReceiveAll");
  Press("buttonOk");
  FollowTutorial(player, "buttonHome");
  EXPECT_NE(Scene(), "present_box");
}

}  // namespace
}  // namespace economy
