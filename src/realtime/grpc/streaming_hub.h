// One connection to the party service: requests with their responses, and what the service says unasked.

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

// Belongs to the main thread, and tells everything there.
class StreamingHub {
 public:
  StreamingHub(const GrpcChannel& channel, std::function<void(PartyResponse)> receive);
  ~StreamingHub() { Close(); }
  StreamingHub(const StreamingHub&) = delete;
  StreamingHub& operator=(const StreamingHub&) = delete;

  // The response that answers this request. Fails with Cancelled if the connection ends first, and with ObjectDisposed
  // if it has ended already.
  engine::Task<PartyResponse> WriteWithResponseAsync(const LumoParty::PartyRequest& request);

  // Done when the connection is over, whatever the reason.
  engine::Task<> WaitForDisconnected() const;
  void Close();

 private:
  class Stream;
  struct State;
  std::shared_ptr<State> state;
};

}  // namespace realtime
