#include "engine/ui/input.h"
#include "features/home/housing/good_list_dialog.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "master/summaries/player_summaries.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"

namespace social {
namespace {

struct ProfileJourney : support::JourneyTest {
  static constexpr uint64_t kStranger = sample::kFenwick;

  void VisitStranger() { Visit(kStranger); }
  void Visit(uint64_t playerId) {
    LogIn();
    home::VisitRoom(playerId);
    Settle();
    Press("buttonProfile");
  }
};

TEST_F(ProfileJourney, BlockingWithdrawsFriendRequest) {
  VisitStranger();
  EXPECT_TRUE(Shows("Quiet, please. Reading."));
  RefuseNext("/friend/request/send", net::ApiErrorCode::FriendRequestLimitError);
  Press("friendButton");
  Press("positiveButton");
  EXPECT_TRUE(Shows("Add friend")) << "a refused request changes nothing";

  Press("friendButton");
  EXPECT_TRUE(Shows("on its way to Fenwick"));
  Press("positiveButton");
  EXPECT_TRUE(Shows("Withdraw request"));

  for (const char* button : {"blockButton", "positiveButton", "positiveButton"}) Press(button);
  EXPECT_TRUE(Stored().block().list().contains(kStranger));
  EXPECT_TRUE(Shows("Unblock"));
  EXPECT_FALSE(Shows("Withdraw request")) << "a block takes the request back";
  Press("closeButton");
  EXPECT_FALSE(Shows("Unblock"));
}

TEST_F(ProfileJourney, OpenProfileShowsAcceptedRequest) {
  world.WakeBots();
  Visit(59106);
  Press("friendButton");
  Press("positiveButton");
  WaitForText("Remove friend");
}

TEST_F(ProfileJourney, InvitationCreatesParty) {
  VisitStranger();
  Press("partyInviteButton");
  Press("positiveButton");
  WaitForText("You have invited Fenwick");
  EXPECT_TRUE(party::GrpcManager::IsInRoom());
}

TEST_F(ProfileJourney, InvitationEndsMatching) {
  VisitStranger();
  auto& party = party::GrpcManager::Instance().Party();
  Await(party.ConnectAsync());
  Await(party.AutoMatchingStartAsync(sample::kFirstBattle));
  Press("partyInviteButton");
  EXPECT_TRUE(Shows("You are looking for a party."));
  for (int question = 0; question < 2; ++question) Press("positiveButton");
  WaitForText("You have invited Fenwick");
}

TEST_F(ProfileJourney, InvitedFriendGetsChatMessage) {
  Visit(sample::kThessaly);
  Press("partyInviteButton");
  Press("positiveButton");
  WaitForText("You have invited Thessaly");
  Press("positiveButton");
  Press("chatButton");
  WaitForText("Come along!");
}

TEST_F(ProfileJourney, OwnPowerCheckLinksToScreens) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  for (const char* button : {"buttonName", "powerAssessmentButton", "items.0/moveButton"}) Press(button);
  EXPECT_EQ(Scene(), "character_job");
}

TEST_F(ProfileJourney, RenamingNeedsTicketAndWaitingTime) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  for (const char* button : {"buttonName", "profileEditButton"}) Press(button);
  const auto rename = [this](const char* name) {
    Press("nicknameForm/inputField");
    engine::Input::Current().Type(name);
    for (const char* button : {"nicknameForm/button", "positiveButton"}) Press(button);
  };
  const uint64_t self = Stored().player().id();
  Await(master::DatabasePlayerSummary::GetAsync(self));
  rename("bel");
  EXPECT_TRUE(Shows("Mira is now called Mirabel."));
  const int asked = Requests("/player/summary/list");
  Await(master::DatabasePlayerSummary::GetAsync(self));
  EXPECT_EQ(Requests("/player/summary/list"), asked + 1) << "rankings would show the old name";
  EXPECT_EQ(Stored().player().nickname(), "Mirabel");
  EXPECT_EQ(Stored().item().list().at(29001).quantity(), 1u);
  Press("positiveButton");

  rename("l");
  EXPECT_TRUE(Shows("You can change your name again in 2"));
  EXPECT_EQ(Stored().player().nickname(), "Mirabel");
}

TEST_F(ProfileJourney, NewNameWithMarkupIsRefusedBeforeRequest) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  for (const char* button : {"buttonName", "profileEditButton", "nicknameForm/inputField"}) Press(button);
  engine::Input::Current().Type("<3");
  for (const char* button : {"nicknameForm/button", "positiveButton"}) Press(button);
  EXPECT_TRUE(Shows("The text contains characters that can't be used."));
}

TEST_F(ProfileJourney, FavouritesAreSwappedAfterRefusedRequest) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  for (const char* button : {"buttonName", "favorites.0/equipmentIconView/button"}) Press(button);
  const uint64_t before = Stored().player().favorite_equipment_id_3();
  const auto swapWithFirst = [this] {
    Press("lines.2/favorite/favoriteIconView/equipmentIconView/button");
    Press("Cell1/button");
  };
  RefuseNext("/player/change/favorite");
  swapWithFirst();
  Press("positiveButton");
  EXPECT_EQ(Stored().player().favorite_equipment_id_3(), before);
  swapWithFirst();
  EXPECT_NE(Stored().player().favorite_equipment_id_3(), before);
}

}  // namespace
}  // namespace social
