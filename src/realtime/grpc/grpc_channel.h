// A line to one of the streaming services. It connects by itself when it is used, and again after a loss.

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/errors.h"
#include "engine/rx/observable.h"
#include "engine/task/task.h"

namespace grpc {
class Channel;
class ClientContext;
class Status;
}  // namespace grpc

namespace realtime {

enum class ChannelState : uint8_t { Idle = 0, Connecting = 1, Ready = 2, TransientFailure = 3, Shutdown = 4 };

// How soon a silent connection is tested, and how long the answer may take; in milliseconds.
struct KeepAlive {
  int time;
  int timeout;

  static constexpr KeepAlive Party() { return {20'000, 10'000}; }
  static constexpr KeepAlive Notify() { return {60'000, 3'000}; }
};

// The token of the player's login. It changes when the login is renewed.
using SessionToken = std::function<std::string()>;
// The metadata in which each call carries it.
inline constexpr const char* kSessionKey = "session-bin";

class GrpcChannel {
 public:
  // "https://host:port" is encrypted, a mere "host:port" isn't.
  GrpcChannel(const std::string& address, KeepAlive keepAlive, SessionToken session = {});
  ~GrpcChannel() { ShutDown(); }
  GrpcChannel(const GrpcChannel&) = delete;
  GrpcChannel& operator=(const GrpcChannel&) = delete;

  const std::string& Address() const;
  ChannelState State() const;
  void ConnectAsync();  // where it is idle
  // Connects; false if the channel is shut down first.
  engine::Task<bool> WaitForReadyStateUntilShutdownAsync();

  // The state, then its changes, seen once a frame.
  rx::Observable<ChannelState> ObserveState() const;
  rx::Observable<rx::Unit> ObserveReady() const;

  // For good. Calls that are under way keep their connection until they end.
  void ShutDown();

  // For making the clients of a service; none after the shutdown.
  std::shared_ptr<grpc::Channel> Calls() const;
  // Says whose call it is, before it starts. In clear text the session goes only to this machine.
  void Authenticate(grpc::ClientContext& call) const;

 private:
  struct Line;
  std::shared_ptr<Line> line;
};

// A call that the service or the connection has ended.
struct GrpcError : engine::Error {
  explicit GrpcError(const grpc::Status& status);
  int code;
};

// Whether the failure is one of the connection, which a new attempt may mend. Logs it either way.
bool HandleTimeout(const GrpcError& error);

}  // namespace realtime
