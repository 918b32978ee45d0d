/*
 * Searches for rooms with a single asynchronous call and opens streaming hubs, both over the
 * client's one channel. The search's result arrives on the call thread and is posted to the frame
 * loop of the caller, where the task is completed.
 */
#include "realtime/grpc/party_client.h"

#include <grpcpp/channel.h>

#include "engine/loop/frame_loop.h"
#include "realtime/grpc/call_thread.h"
#include "realtime/grpc/connect_streaming_hub.h"
#include "streaming/party.grpc.pb.h"

namespace realtime {

using LumoParty::PartySearchRequest;
using LumoParty::PartySearchResponse;

engine::Task<std::shared_ptr<const PartySearchResponse>> PartyClient::SearchRooms(
    const PartySearchRequest& request) const {
  // gRPC writes into these members until the call is done, so they live together on the heap, kept
  // by the callback.
  struct Call {
    grpc::ClientContext context;
    std::unique_ptr<grpc::ClientAsyncResponseReader<PartySearchResponse>> answer;
    PartySearchResponse response;
    grpc::Status status;
  };
  const auto call = std::make_shared<Call>();
  const engine::TaskSource<std::shared_ptr<const PartySearchResponse>> found;
  const auto tell = [call, found] {
    if (call->status.ok()) {
      // Points to the response but shares ownership of the whole Call, so nothing is copied.
      found.SetResult(std::shared_ptr<const PartySearchResponse>(call, &call->response));
    } else {
      found.SetError(std::make_exception_ptr(GrpcError(call->status)));
    }
  };
  const auto service = LumoParty::LumoParty::NewStub(channel.Calls());
  channel.Authenticate(call->context);
  call->answer = service->AsyncSearchRooms(&call->context, request, &CallQueue());
  // The poster is taken now, on the caller's thread, because the callback runs on the call thread.
  call->answer->Finish(&call->response, &call->status,
                       Then([tell, post = engine::FrameLoop::Current().Poster()](bool) { post(tell); }));
  return found.GetTask();
}

std::unique_ptr<ConnectStreamingHub> PartyClient::CreateConnectStream(
    std::function<void(PartyResponse)> receive) const {
  return std::make_unique<ConnectStreamingHub>(channel, std::move(receive));
}

}  // namespace realtime
