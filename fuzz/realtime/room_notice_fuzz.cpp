// Sends a client any messages of the realtime service, some of which depend on other players.

#include "engine/loop/frame_loop.h"
#include "realtime/service/realtime_client.h"
#include "support/fuzzer.h"
#include "support/link_within_process.h"

using namespace realtime;

std::vector<std::string> fuzz::Seeds() {
  using namespace protocol;
  const Table stage{{"stg", int32_t{1}}};
  const Room room{.name = "room", .masterClientId = 1, .players = {{1, "7", false, stage}}};
  // The order is that of a session. Player 2 has to enter before the notices about their
  // properties, their becoming the master client and their leaving, or those would concern a
  // stranger.
  const Notice notices[] = {Clock{1000, 2},
                            Ready{},
                            EnteringFailed{Entering::Join, RoomError::Full, "full"},
                            Ready{},
                            LobbyVisited{true},
                            RoomList{{{"room"}}},
                            EnteredRoom{room, 1, true},
                            PlayerEntered{{2, "8", false, stage}},
                            PropertiesChanged{2, stage},
                            RoomAccessChanged{},
                            EventRaised{1, stage, 2},
                            MasterClientSwitched{2},
                            PlayerLeft{2, true},
                            LeftRoom{},
                            Goodbye{}};
  std::vector<std::string> frames;
  for (const Notice& notice : notices) frames.push_back(Encode(notice));
  return {Join(frames)};
}

void fuzz::Feed(std::string_view input) {
  engine::FrameLoop loop;
  // The service's end of the link. It is declared before the client, because the client's settings
  // hold a callback that refers to it.
  std::unique_ptr<Link> service;
  RealtimeClient::Settings settings;
  settings.masterServer = [] { return "localhost"; };
  // Each new link replaces the service's former end, so the frames below go to the connection that
  // was opened last.
  settings.openLink = [&service](const ServiceAddress&) {
    auto [near, far] = support::LinkWithinProcess();
    service = std::move(far);
    return std::move(near);
  };
  RealtimeClient client(settings);
  client.SetCredential("");
  // The loop below relies on this call to open the link, since `service` is null until openLink
  // has run.
  client.ConnectToMaster();
  for (auto& frame : Split(input)) {
    service->Send(std::move(frame));
    loop.Step();
    // The value itself doesn't matter, only that it can be computed after any frame.
    client.ServerTimestamp();
  }
}
