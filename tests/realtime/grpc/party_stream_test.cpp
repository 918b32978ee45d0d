#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/log.h"
#include "loopback/grpc_host.h"
#include "realtime/grpc/connect_streaming_hub.h"
#include "realtime/grpc/party_client.h"
#include "streaming/party.grpc.pb.h"
#include "support/real_time.h"
#include "support/record.h"

namespace realtime {
namespace {

using LumoParty::PartyRequest;
using Line = grpc::ServerReaderWriter<LumoParty::PartyResponse, PartyRequest>;

// A fake party service that runs a script for each connection.
class PartyServer : public LumoParty::LumoParty::Service {
 public:
  explicit PartyServer(std::function<void(Line&)> script) : script(std::move(script)) {}
  std::string Address() const { return peer.Address(); }

 private:
  grpc::Status Connect(grpc::ServerContext*, Line* line) override {
    script(*line);
    return grpc::Status::OK;
  }
  grpc::Status SearchRooms(grpc::ServerContext*, const LumoParty::PartySearchRequest* request,
                           LumoParty::PartySearchResponse* response) override {
    if (request->stage_id() == 0) return {grpc::StatusCode::UNAVAILABLE, "not now"};
    response->add_rooms()->set_stage_id(request->stage_id());
    return grpc::Status::OK;
  }

  std::function<void(Line&)> script;
  const loopback::GrpcHost peer{this};
};

LumoParty::PartyResponse Answer(const PartyRequest& request, const std::string& text) {
  auto response = Record<LumoParty::PartyResponse>(text);
  response.set_message_id(request.message_id());
  return response;
}

class PartyStreamTest : public testing::Test {
 protected:
  void Connect(std::function<void(Line&)> script) {
    server = std::make_unique<PartyServer>(std::move(script));
    client = std::make_unique<PartyClient>(server->Address());
    hub = client->CreateConnectStream([this](const PartyResponse& notice) { notices.push_back(notice); });
  }
  template <class T>
  T Wait(engine::Task<T> task) {
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return task.IsDone(); }));
    return task.Get();
  }

  engine::LogCapture log;
  engine::FrameLoop loop;
  std::unique_ptr<PartyServer> server;
  std::unique_ptr<PartyClient> client;
  std::unique_ptr<ConnectStreamingHub> hub;
  std::vector<PartyResponse> notices;
};

TEST_F(PartyStreamTest, MatchesResponsesToRequests) {
  Connect([](Line& line) {
    PartyRequest first, second;
    line.Read(&first);
    line.Read(&second);
    line.Write(Answer(second, "kick_player: true"));
    line.Write(Answer(first, "leave_player { id: 5 }"));
    line.Write(Answer(first, "change_leader: 6"));  // the request was already answered
    line.Write(Record<LumoParty::PartyResponse>("change_leader: 7"));
    line.Read(&first);
  });
  const auto resumed = hub->ResumeRoomAsync(42, {});
  const auto kicked = hub->KickRoomAsync(5);
  EXPECT_EQ(Wait(kicked)->message_id(), 2);
  EXPECT_EQ(Wait(resumed)->leave_player().id(), 5u);
  support::StepInRealTime(loop, [&] { return notices.size() == 2; });
  ASSERT_EQ(notices.size(), 2u);
  EXPECT_EQ(notices[1]->change_leader(), 7u);
}

TEST_F(PartyStreamTest, LostConnectionCancelsRequests) {
  Connect([](Line& line) {
    PartyRequest request;
    line.Read(&request);
    line.Read(&request);
  });
  const auto first = hub->LeaveRoomAsync();
  const auto second = hub->DisbandRoomAsync();
  Wait(hub->WaitForDisconnected());
  EXPECT_THROW(first.Get(), engine::Cancelled);
  EXPECT_THROW(second.Get(), engine::Cancelled);
  EXPECT_THROW((void)hub->LeaveRoomAsync(), engine::ObjectDisposed);
}

TEST_F(PartyStreamTest, DestroyingTheHubCancelsRequests) {
  Connect([](Line& line) {
    for (PartyRequest request; line.Read(&request);) {
    }
  });
  const auto waiting = hub->LeaveRoomAsync();
  const auto over = hub->WaitForDisconnected();
  hub.reset();
  EXPECT_THROW(waiting.Get(), engine::Cancelled);
  Wait(over);
  EXPECT_TRUE(log.Entries().empty());
}

TEST_F(PartyStreamTest, EnteringReturnsARoomOrAnError) {
  Connect([](Line& line) {
    PartyRequest request;
    for (const auto* answer : {"join_room { id: 'r' }", "error { code: RoomIsFull }", "change_leader: 1"}) {
      line.Read(&request);
      line.Write(Answer(request, request.join_room().type() == LumoParty::JoinType::Create ? "kill: 1" : answer));
    }
    line.Read(&request);
  });
  const auto join = Record<LumoParty::JoinRoom>("type: Rescue raid_id: 3 player_id: 42");
  EXPECT_EQ(Wait(hub->JoinRoomAsync(join))->join_room().id(), "r");
  EXPECT_TRUE(Wait(hub->JoinRoomAsync(join))->has_error());
  EXPECT_EQ(Wait(hub->CreateRoomAsync({}, 42, {})), nullptr);
  EXPECT_TRUE(log.Contains("Invalid join response."));
}

TEST_F(PartyStreamTest, IncompleteRequestsThrow) {
  Connect([](Line& line) {
    PartyRequest request;
    line.Read(&request);
  });
  for (const auto* join : {"type: Create player_id: 42 room_id: 'r'", "type: Rescue player_id: 42 room_id: 'r'",
                           "type: Join player_id: 42 room_id: ' '", "type: Join room_id: 'r'"}) {
    EXPECT_THROW((void)hub->JoinRoomAsync(Record<LumoParty::JoinRoom>(join)), engine::ArgumentError) << join;
  }
  EXPECT_THROW((void)hub->ApplyRoomAsync(" ", 42, {}), engine::ArgumentError);
  EXPECT_THROW((void)hub->AutoMatchingStartAsync(42, 0, 1), engine::ArgumentError);
  EXPECT_THROW((void)hub->AutoMatchingCancelStageAsync(42, 0), engine::ArgumentError);
}

TEST_F(PartyStreamTest, SearchesRooms) {
  Connect([](Line&) {});
  EXPECT_EQ(Wait(client->SearchRooms(Record<LumoParty::PartySearchRequest>("stage_id: 12")))->rooms(0).stage_id(), 12u);
  try {
    Wait(client->SearchRooms({}));
    ADD_FAILURE();
  } catch (const GrpcError& error) {
    EXPECT_TRUE(HandleTimeout(error));
  }
}

TEST(GrpcChannel, ShutdownEndsTheWaitForAConnection) {
  engine::FrameLoop loop;
  auto server = std::make_unique<PartyServer>([](Line&) {});
  GrpcChannel channel(server->Address(), KeepAlive::Party());
  std::vector<ChannelState> states;
  const auto subscription = channel.ObserveState().Subscribe([&](ChannelState state) { states.push_back(state); });
  const auto ready = channel.WaitForReadyStateUntilShutdownAsync();
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return ready.IsDone(); }));
  EXPECT_TRUE(ready.Get());
  loop.Step();
  EXPECT_EQ(states.back(), ChannelState::Ready);

  GrpcChannel unreachable("127.0.0.1:1", KeepAlive::Notify());
  const auto waiting = unreachable.WaitForReadyStateUntilShutdownAsync();
  loop.Step();
  EXPECT_FALSE(waiting.IsDone());
  unreachable.ShutDown();
  loop.Step();
  EXPECT_FALSE(waiting.Get());
  subscription.Dispose();
}

}  // namespace
}  // namespace realtime
