// A connection to a gRPC service. It connects at its first use and reconnects by itself.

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

// The time without traffic before a ping, and the time to wait for its answer; in milliseconds.
struct KeepAlive {
  int time;
  int timeout;

  static constexpr KeepAlive Party() { return {20'000, 10'000}; }
  static constexpr KeepAlive Notify() { return {60'000, 3'000}; }
};

// Returns the session token of the player's login. It changes when the login is renewed.
using SessionToken = std::function<std::string()>;
// The metadata key for the session token.
inline constexpr const char* kSessionKey = "session-bin";

class GrpcChannel {
 public:
  // An address with "https://" is encrypted, a plain "host:port" isn't.
  GrpcChannel(const std::string& address, KeepAlive keepAlive, SessionToken session = {});
  ~GrpcChannel() { ShutDown(); }
  GrpcChannel(const GrpcChannel&) = delete;
  GrpcChannel& operator=(const GrpcChannel&) = delete;

  const std::string& Address() const;
  ChannelState State() const;
  void ConnectAsync();  // if the channel is idle
  // Connects; returns false if the channel is shut down first.
  engine::Task<bool> WaitForReadyStateUntilShutdownAsync();

  // Emits the current state, then its changes, checked once a frame.
  rx::Observable<ChannelState> ObserveState() const;
  rx::Observable<rx::Unit> ObserveReady() const;

  // Shuts down permanently. Running calls keep their connection until they end.
  void ShutDown();

  // The channel for creating a service's stub; null after the shutdown.
  std::shared_ptr<grpc::Channel> Calls() const;
  // Adds the session token to a call before it starts. An unencrypted connection gets it only if the service is on this
  // machine.
  void Authenticate(grpc::ClientContext& call) const;

 private:
  struct Line;
  std::shared_ptr<Line> line;
};

// A call that failed or lost its connection.
struct GrpcError : engine::Error {
  explicit GrpcError(const grpc::Status& status);
  int code;
};

// Logs the error and returns whether it is a connection problem, so that a new attempt may succeed.
bool HandleTimeout(const GrpcError& error);

}  // namespace realtime
