// The realtime service and its clients in one process, stepped by the frame loop.

#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/loop/frame_loop.h"
#include "engine/rx/observable.h"
#include "pcommon/common.pb.h"
#include "proto/account.pb.h"
#include "realtime/server/realtime_server.h"
#include "realtime/service/multiplay_view.h"
#include "realtime/service/realtime_client.h"
#include "support/link_within_process.h"

namespace support {

// Records the messages to the player, who agrees to each at once.
class RecordingView : public realtime::MultiplayView {
 public:
  rx::Disposable ShowConnecting() override {
    ++connecting;
    return rx::Disposable([this] { --connecting; });
  }
  engine::Task<> ShowDisconnected(realtime::CodeAndMsg why) override {
    return Show("disconnected " + std::to_string(why.code));
  }
  void ShowOverRetry() override { shown.push_back("over retry"); }
  void ShowMaxCcuReached() override { shown.push_back("max ccu"); }
  void ShowTakenOver() override { shown.push_back("taken over"); }
  engine::Task<> ShowError(pcommon::Error error, realtime::ErrorNotice notice) override {
    return Show("error " + std::to_string(error.code()) + " notice " + std::to_string(static_cast<int>(notice)));
  }

  std::vector<std::string> shown;
  int connecting = 0;

 private:
  engine::Task<> Show(std::string what) {
    shown.push_back(std::move(what));
    return engine::Finished();
  }
};

class RealtimeService {
 public:
  // All session tokens are valid except "bad" and "expired".
  explicit RealtimeService(engine::FrameLoop& frames) : loop(frames), server({.authenticate = &Login}) {
    stepping = loop.Every(engine::Phase::EndOfFrame, [this] {
      if (serverRuns) server.Step(static_cast<int64_t>(loop.Time().unscaled * 1000));
    });
  }

  std::unique_ptr<realtime::RealtimeClient> NewClient() {
    realtime::RealtimeClient::Settings settings;
    settings.masterServer = [] { return "localhost"; };
    settings.view = view;
    settings.session = {[] { return uint64_t{7}; }, [this] { return token; },
                        [](const auto& t) { return t == "expired"; },
                        [this] { return engine::Finished(renewedToken); }};
    settings.openLink = [this](const realtime::ServiceAddress&) -> std::unique_ptr<realtime::Link> {
      if (!acceptsLinks) return nullptr;
      auto [near, far] = LinkWithinProcess();
      server.Accept(std::move(far));
      return std::move(near);
    };
    return std::make_unique<realtime::RealtimeClient>(std::move(settings));
  }

  // Returns another player who is in the given room.
  std::unique_ptr<realtime::RealtimeClient> NewPlayerIn(const std::string& room, uint64_t playerId) {
    auto client = NewClient();
    proto::MultiplayAuthenticate credential;
    credential.set_player_id(playerId);
    credential.set_session("good");
    client->SetCredential(credential.SerializeAsString());
    client->ConnectToMaster();
    loop.StepUntil([&] { return client->IsConnectedAndReady(); });
    client->CreateRoom(room, {}, true);
    loop.StepUntil([&] { return client->InRoom(); });
    return client;
  }

  // Returns a stream's first value, or none after ten seconds. Throws its error.
  template <class T>
  std::optional<T> Run(const rx::Observable<T>& stream) {
    std::optional<T> result;
    std::exception_ptr problem;
    bool isOver = false;
    const auto subscription =
        stream.First().Subscribe([&](const T& value) { result = value; },
                                 [&](std::exception_ptr e) { problem = e, isOver = true; }, [&] { isOver = true; });
    loop.StepUntil([&] { return isOver; });
    subscription.Dispose();
    if (problem) std::rethrow_exception(problem);
    return result;
  }

  // The same for a task. For one without a result, returns whether it was done in time.
  template <class T>
  std::optional<T> Run(const engine::Task<T>& task) {
    return loop.StepUntil([&] { return task.IsDone(); }) ? std::optional<T>(task.Get()) : std::nullopt;
  }
  bool Run(const engine::Task<>& task) {
    const bool isDone = loop.StepUntil([&] { return task.IsDone(); });
    if (isDone) task.Get();
    return isDone;
  }

  engine::FrameLoop& loop;
  realtime::RealtimeServer server;
  std::shared_ptr<RecordingView> view = std::make_shared<RecordingView>();
  std::string token = "good";
  std::string renewedToken = "good";
  bool acceptsLinks = true;
  bool serverRuns = true;

 private:
  static realtime::RealtimeServer::Login Login(const std::string& credential) {
    using realtime::DisconnectCause;
    proto::MultiplayAuthenticate record;
    if (!record.ParseFromString(credential) || record.session() == "bad") {
      return {{}, DisconnectCause::InvalidAuthentication, "bad session"};
    }
    if (record.session() == "expired") return {{}, DisconnectCause::AuthenticationTicketExpired, {}};
    return {std::to_string(record.player_id())};
  }

  rx::Disposable stepping;
};

struct OwnFrames {
  engine::FrameLoop frames;
};
// The same with a frame loop of its own.
class RealtimeWorld : private OwnFrames, public RealtimeService {
 public:
  RealtimeWorld() : RealtimeService(frames) {}
};

}  // namespace support
