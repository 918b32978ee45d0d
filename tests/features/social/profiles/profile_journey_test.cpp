#include "features/home/housing/likes/good_list_dialog.h"
#include "features/social/party/grpc_manager.h"
#include "support/journey_test.h"

namespace social {
namespace {

using testing::Contains;
using testing::HasSubstr;

struct ProfileJourney : support::JourneyTest {
  static constexpr uint64_t kStranger = 59002;

  void VisitStranger() {
    LogIn();
    home::VisitRoom(kStranger);
    Settle();
    Press("buttonProfile");
  }
  static bool Shows(const std::string& words) { return testing::Value(Texts(), Contains(HasSubstr(words))); }
};

TEST_F(ProfileJourney, AsksForFriendshipAfterARefusalAndThenBlocks) {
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

TEST_F(ProfileJourney, StartsAPartyToInviteTo) {
  VisitStranger();
  Press("partyInviteButton");
  Press("positiveButton");
  WaitUntil([] { return Shows("You have invited Fenwick"); });
  EXPECT_TRUE(party::GrpcManager::IsInRoom());
}

TEST_F(ProfileJourney, TheOwnPowerCheckLeadsToWhatImprovesIt) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  for (const char* button : {"buttonName", "powerAssessmentButton", "items.0/moveButton"}) Press(button);
  EXPECT_EQ(Scene(), "character_job");
}

}  // namespace
}  // namespace social
