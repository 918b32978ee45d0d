#include <gmock/gmock.h>

#include "engine/scene/build.h"
#include "engine/ui/text.h"
#include "features/social/lobby/party_chat_balloon_view.h"
#include "features/social/lobby/rules/auto_talk_interactor.h"
#include "features/social/lobby/rules/party_chat_repository.h"
#include "streaming/party.pb.h"
#include "ui/window_test.h"

namespace social {
namespace {

using testing::ElementsAre;

// A room that echoes what is raised, as sent by `speaker`.
struct EchoingParty : IPartyEvents {
  bool IsInRoom() const override { return isInRoom; }
  void RaiseEvent(const LumoParty::RaiseEvent& event) override {
    const auto notice = std::make_shared<LumoParty::PartyResponse>();
    notice->set_sender_player_id(speaker);
    *notice->mutable_raise_event() = event;
    notices.OnNext(notice);
  }
  rx::Observable<Notice> ObserveRaiseEvent() const override { return notices; }

  bool isInRoom = true;
  uint64_t speaker = 7;
  rx::Subject<Notice> notices;
};

class LobbyChat : public ui::WindowTest {};

TEST_F(LobbyChat, AMembersLinesAreReplayedWithoutThoseOfOthersOrWhatWasNotSent) {
  EchoingParty party;
  ChatRepository repository(party);
  AutoTalkInteractor talk(repository);

  repository.SendMessage("early");
  repository.SendMessage("   ");
  party.RaiseEvent(LumoParty::RaiseEvent());  // no chat event
  party.speaker = 8;
  repository.SendMessage("from another");
  party.speaker = 7;

  std::vector<std::string> lines;
  const rx::Guard listening(talk.ObserveMessage(7).Subscribe([&](const std::string& line) { lines.push_back(line); }));
  repository.SendMessage("late");
  party.isInRoom = false;
  repository.SendMessage("outside");
  EXPECT_THAT(lines, ElementsAre("early", "late"));
}

TEST_F(LobbyChat, ABalloonShowsWaitingLinesForTwoSecondsAndTheLastForThree) {
  auto& balloon = engine::Build<PartyChatBalloonView>();
  const auto& text = *balloon.Object().GetInChildren<engine::Text>();
  for (const char* line : {"one", "two", "three"}) balloon.EnqueueMessage(line);

  std::map<std::string, double> seconds;
  for (int frame = 0; frame < 600; ++frame) {
    loop.Step(0.02);
    if (text.Object().IsActiveInHierarchy()) seconds[text.String()] += 0.02;
  }
  EXPECT_NEAR(seconds["one"], 2.25, 0.25);  // with the fades
  EXPECT_NEAR(seconds["two"], 2.25, 0.25);
  EXPECT_NEAR(seconds["three"], 3.4, 0.4);
  EXPECT_FALSE(text.Object().IsActiveInHierarchy());
}

}  // namespace
}  // namespace social
