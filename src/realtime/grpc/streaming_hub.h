// A connection to the party service. It matches responses to requests, and reports all other messages as notices.

#pragma once

#include <functional>
#include <memory>

#include "engine/task/task.h"

namespace LumoParty {
class PartyRequest;
class PartyResponse;
}  // namespace LumoParty

namespace realtime {

class GrpcChannel;
using PartyResponse = std::shared_ptr<const LumoParty::PartyResponse>;

// Use it on the main thread; its callbacks run there, too.
class StreamingHub {
 public:
  StreamingHub(const GrpcChannel& channel, std::function<void(PartyResponse)> receive);
  ~StreamingHub() { Close(); }
  StreamingHub(const StreamingHub&) = delete;
  StreamingHub& operator=(const StreamingHub&) = delete;

  // Sends a request and returns its response. Throws Cancelled if the connection ends before the response, and
  // ObjectDisposed if it had ended already.
  engine::Task<PartyResponse> WriteWithResponseAsync(const LumoParty::PartyRequest& request);

  // Completes when the connection has ended for any reason.
  engine::Task<> WaitForDisconnected() const;
  void Close();

 private:
  class Stream;
  struct State;
  std::shared_ptr<State> state;
};

}  // namespace realtime
