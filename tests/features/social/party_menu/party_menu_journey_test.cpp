// Mira plays with the world's bots, and with Tomas, who is a second party client.

#include "engine/ui/input.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "proto/player.pb.h"
#include "scene/back_key_event.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/party/party_services.h"

namespace social {
namespace {

class PartyMenuJourney : public support::JourneyTest {
 protected:
  void SetUp() override {
    support::SetTimeOfDay(world, {13, 0, 0});
    Open("dungeon_top");
  }

  static party::PartyInstance& Mira() { return party::GrpcManager::Instance().Party(); }
  void WelcomeGuests() { world.WakeBots(); }

  // Creates a party led by Tomas that Mira can find.
  void TomasLeads(const std::function<void(party::PartyRoom&)>& set) {
    tomas.InitLocalPlayer(8, "Tomas");
    const auto created = tomas.ConnectAndCreateRoomAsync();
    WaitUntil([&] { return created.IsDone(); });
    TomasSets(set);
  }
  void TomasSets(const std::function<void(party::PartyRoom&)>& set) {
    set(*tomas.CurrentRoom());
    Await(tomas.UpdateRoomPropertyAsync());
  }

  party::PartyInstance tomas{world.Parties().Address(), SessionOf(8), nullptr};
};

TEST_F(PartyMenuJourney, PartyIsCreatedAndFriendInvitedThenRemoved) {
  WelcomeGuests();
  Press("partyButton");
  Press("createPrivateButton");
  WaitForText("Mira's");
  EXPECT_TRUE(Mira().IsLeader());

  Press("partyNameForm/inputField");
  engine::Input::Current().Type(" and friends");
  Press("partyNameForm/button");
  EXPECT_TRUE(Shows("A party's name has 1 to 10 characters."));
  Press("positiveButton");
  Press("partyNameForm/inputField");
  engine::Input::Current().Type("!");
  Press("partyNameForm/button");
  WaitUntil([] { return Mira().CurrentRoom()->Property().Name() == "Mira's!"; });

  Press("Invite/buttonTab");
  WaitForText("Juno");
  Press("Cell2/player/member/button");
  Press("inviteSelectedButton");
  WaitUntil([] { return Mira().PlayerCount() == 2; });
  WaitForText("Joined");  // in place of "Select"
  Press("Party/buttonTab");
  WaitForText("2/4");
  Press("members.1/member/button");
  EXPECT_TRUE(Shows("Remove Juno from the party?"));
  Press("positiveButton");
  WaitUntil([] { return Mira().PlayerCount() == 1; });
}

TEST_F(PartyMenuJourney, ForbiddenWordsAreRefusedInRecruitment) {
  WelcomeGuests();
  for (const char* button : {"partyButton", "createPrivateButton", "Invite/buttonTab"}) Press(button);
  WaitForText("Juno");
  Press("Cell2/player/member/button");
  Press("messageBox");
  engine::Input::Current().Type("No shit heads");
  for (const char* button : {"postChatButton", "inviteSelectedButton"}) {
    Press(button);
    EXPECT_TRUE(Shows("contains a word that isn't allowed")) << button;
    Press("positiveButton");
  }
  Press("messageBox");
  for (int i = 0; i < 20; ++i) engine::Input::Current().KeyDown(engine::Key::Backspace);
  Press("inviteSelectedButton");
  WaitUntil([] { return Mira().PlayerCount() == 2; });  // Juno was still selected
}

TEST_F(PartyMenuJourney, RecruitmentWithManyLinesIsPosted) {
  for (const char* button : {"partyButton", "createPublicButton", "Invite/buttonTab", "messageBox"}) Press(button);
  engine::Input::Current().Type("Bring\n\n\n\n\n\n\na torch");
  Press("postChatButton");
  WaitForText("Your call has been posted.");
}

TEST_F(PartyMenuJourney, LeaderCanRefuseMemberWhoAsksToLead) {
  for (const char* button : {"partyButton", "createPublicButton"}) Press(button);
  WaitForText("Mira's");
  tomas.InitLocalPlayer(8, "Tomas");
  Await(tomas.ConnectAndJoinRoomAsync(Mira().CurrentRoom()->Id()));
  Await(tomas.RaiseEventAsync(party::RaiseEventFactory::ForOthers(party::PartyEvCode::LeaderHopeApply)));
  WaitForText("Tomas asks to lead the party");
  Press("negativeButton");
  player.Wait(12);
  EXPECT_TRUE(Mira().IsLeader());
}

TEST_F(PartyMenuJourney, PlayerJoinsPartyAfterRefusedRequest) {
  TomasLeads([](party::PartyRoom& room) { room.SetRoomName("Frogs"); });
  Press("partyButton");
  Press("searchButton");
  WaitForText("Frogs");
  TomasSets([](party::PartyRoom& room) { room.SetJobLevel(100); });
  Press("joinButton");
  EXPECT_TRUE(Shows("You can't join this party."));
  EXPECT_FALSE(Mira().IsInRoom());
  Press("positiveButton");
  WaitForText("Nobody is looking for players here right now.");

  TomasSets([](party::PartyRoom& room) {
    room.SetJobLevel(0);
    room.SetApproval(true);
  });
  Press("reloadButton");
  WaitForText("Ask to join");
  Press("joinButton");
  WaitForText("Withdraw");
  Press("cancelButton");
  WaitForText("Ask to join");
  Press("joinButton");
  Await(tomas.AcceptRoomAsync(7));
  WaitUntil([] { return Mira().IsInRoom(); });
  player.WaitUntil([] { return !Shows("Ask to join"); }, "the search to close");
}

// The player has never opened it under "Adventure".
TEST_F(PartyMenuJourney, PartyIsSearchedForDungeonThatHasJustOpened) {
  Press("partyButton");
  Press("searchButton");
  Press("searchButton");
  const auto pressRow = [this](const char* list, int row) {
    Press(engine::Format("{0}/scrollView/scrollRect/viewport/content/Cell{1}/button", list, row));
  };
  EXPECT_TRUE(Shows("The abyss"));
  pressRow("contentsView", 2);
  pressRow("dungeonView", 0);
  pressRow("dungeonView", 1);
  Press("selectButton");
  EXPECT_FALSE(Shows("Any stage"));
}

TEST_F(PartyMenuJourney, StagesTellWhenTheyOpen) {
  for (const char* button : {"partyButton", "searchButton", "searchButton"}) Press(button);
  EXPECT_FALSE(Shows("Opens in"));
  Press("contentsView/scrollView/scrollRect/viewport/content/Cell4/button");
  EXPECT_TRUE(Shows("Opens in"));
}

TEST_F(PartyMenuJourney, ApplicationEndsWithParty) {
  TomasLeads([](party::PartyRoom& room) {
    room.SetRoomName("Frogs");
    room.SetApproval(true);
  });
  Press("partyButton");
  Press("searchButton");
  WaitForText("Frogs");
  Press("joinButton");
  WaitForText("Withdraw");
  Await(tomas.DisbandRoomAsync());
  WaitForText("Ask to join");
}

TEST_F(PartyMenuJourney, FormerLeaderSeesPartyNameInsteadOfTypedText) {
  for (const char* button : {"partyButton", "createPublicButton"}) Press(button);
  WaitForText("Mira's");
  tomas.InitLocalPlayer(8, "Tomas");
  Await(tomas.ConnectAndJoinRoomAsync(Mira().CurrentRoom()->Id()));
  WaitUntil([] { return Mira().PlayerCount() == 2; });
  Press("partyNameForm/inputField");
  engine::Input::Current().Type(" and friends");
  Settle();
  EXPECT_TRUE(Shows("Mira's and friends"));
  Await(Mira().ChangeLeaderAsync(8));
  player.WaitUntil([] { return !Shows("Mira's and friends"); }, "the party's name");
}

TEST_F(PartyMenuJourney, QuestionAboutMemberClosesWhenMemberLeaves) {
  Press("partyButton");
  Press("createPublicButton");
  WaitForText("Mira's");
  party::PartyInstance juno(world.Parties().Address(), SessionOf(sample::kJuno), nullptr);
  juno.InitLocalPlayer(sample::kJuno, "Juno");
  const auto join = [this, &juno] {
    Await(juno.ConnectAndJoinRoomAsync(Mira().CurrentRoom()->Id()));
    WaitForText("2/4");
  };
  const auto leave = [this, &juno] {
    Await(juno.LeaveRoomAsync());
    WaitForText("1/4");
    Settle();
  };
  join();
  Press("members.1/member/button");
  leave();
  EXPECT_FALSE(Shows("from the party?"));

  join();
  Press("members.1/member/button");
  Press("negativeButton");
  Press("visibilitySettingButton");
  leave();
  EXPECT_TRUE(Shows("Everybody"));
}

TEST_F(PartyMenuJourney, ReliefRewardsAreReceivedOnce) {
  const auto received = [this] { return Stored().relief_point_reward().list_size(); };
  Press("partyButton");
  RefuseNext("/relief/point/reward");
  Press("reliefPointButton");
  Press("positiveButton");
  EXPECT_EQ(received(), 0);
  Press("reliefPointButton");
  Press("buttonOk");
  EXPECT_EQ(received(), 1);
  EXPECT_TRUE(Shows("Next"));
  scene::BackKeyEvent::Press();
  Settle();
  Press("reliefPointButton");
  EXPECT_TRUE(Shows("You have"));
  EXPECT_EQ(received(), 1);
}

TEST_F(PartyMenuJourney, BotAsksToJoinParty) {
  WelcomeGuests();
  Press("partyButton");
  Press("createPublicButton");
  WaitForText("Mira's");
  Mira().CurrentRoom()->SetJobLevel(5);
  Await(Mira().UpdateRoomPropertyAsync());
  Press("approvalButton");
  WaitUntil([] { return Mira().CurrentRoom()->Property().Approval(); });
  WaitForText("wants to join your party.");
  Press("positiveButton");
  WaitUntil([] { return Mira().PlayerCount() == 2; });

  Press("breakButton");
  Press("positiveButton");
  WaitUntil([] { return !Mira().IsInRoom(); });
  player.WaitUntil([] { return !Shows("Disband"); }, "the menu to close");
}

}  // namespace
}  // namespace social
