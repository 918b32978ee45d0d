#include <gmock/gmock.h>

#include <set>

#include "engine/scene/build.h"
#include "engine/ui/text.h"
#include "features/social/lobby/party_chat_balloon_view.h"
#include "features/social/lobby/rules/auto_talk_interactor.h"
#include "features/social/lobby/rules/party_chat_repository.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "support/journey_test.h"
#include "ui/window_test.h"
#include "world/party/party_services.h"

namespace social {
namespace {

using testing::ElementsAre;

class LobbyTalk : public support::JourneyTest {
 protected:
  bool Succeeds(const engine::Task<bool>& request) {
    WaitUntil([&] { return request.IsDone(); });
    return request.Get();
  }
};

TEST_F(LobbyTalk, ReplaysOnlyMembersOwnLines) {
  LogIn();
  party::PartyInstance& mira = party::GrpcManager::Instance().Party();
  party::PartyInstance tomas(world.Parties().Address(), SessionOf(8), nullptr);
  tomas.InitLocalPlayer(8, "Tomas");
  ChatRepository own(mira), others(tomas);
  AutoTalkInteractor talk(own);

  others.SendMessage("outside");
  ASSERT_TRUE(Succeeds(mira.ConnectAndCreateRoomAsync()));
  ASSERT_TRUE(Succeeds(tomas.ConnectAndJoinRoomAsync(mira.CurrentRoom()->Id())));
  others.SendMessage("early");
  others.SendMessage("   ");
  ASSERT_TRUE(Succeeds(tomas.RaiseEventAsync(party::RaiseEventFactory::ForAll(party::PartyEvCode::LeaderHopeApply))));

  std::vector<std::string> lines;
  std::set<std::string> arrived;  // in any order, and with the client's own greeting
  const rx::Guard first(talk.ObserveMessage(7).Merge(talk.ObserveMessage(8)).Subscribe([&](const std::string& line) {
    arrived.insert(line);
  }));
  own.SendMessage("mine");
  WaitUntil([&] { return arrived.contains("early") && arrived.contains("mine"); });
  const rx::Guard late(talk.ObserveMessage(8).Subscribe([&](const std::string& line) { lines.push_back(line); }));
  EXPECT_THAT(lines, ElementsAre("early"));
}

class LobbyChat : public ui::WindowTest {};

TEST_F(LobbyChat, BalloonShowsWaitingLinesForTwoSecondsAndLastForThree) {
  auto& balloon = engine::Build<PartyChatBalloonView>();
  const auto& text = *balloon.Object().GetInChildren<engine::Text>();
  for (const char* line : {"one", "two", "three"}) balloon.EnqueueMessage(line);

  std::map<std::string, double> seconds;
  for (int frame = 0; frame < 600; ++frame) {
    loop.Step(0.02);
    if (text.Object().IsActiveInHierarchy()) seconds[text.String()] += 0.02;
  }
  EXPECT_NEAR(seconds["one"], 2.25, 0.25);  // includes the fades
  EXPECT_NEAR(seconds["two"], 2.25, 0.25);
  EXPECT_NEAR(seconds["three"], 3.4, 0.4);
  EXPECT_FALSE(text.Object().IsActiveInHierarchy());
}

}  // namespace
}  // namespace social
