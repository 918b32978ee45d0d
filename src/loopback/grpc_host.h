// A server for streaming services on the loopback interface.

#pragma once

#include <grpcpp/server.h>
#include <grpcpp/server_builder.h>

#include <chrono>
#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <string>

namespace loopback {

class GrpcHost {
 public:
  static constexpr int kLongestRequest = 64 << 10;  // bytes

  // A client without a call, such as one that doesn't log in, is disconnected after `idleTime`.
  explicit GrpcHost(std::initializer_list<grpc::Service*> services,
                    std::chrono::milliseconds idleTime = std::chrono::seconds(10)) {
    grpc::ServerBuilder builder;
    builder.AddListeningPort("127.0.0.1:0", grpc::InsecureServerCredentials(), &port);
    // Clients without a request send a ping every few seconds, which the library would refuse by default.
    builder.AddChannelArgument("grpc.http2.max_ping_strikes", 0);
    for (const auto* const limit : {GRPC_ARG_SERVER_HANDSHAKE_TIMEOUT_MS, GRPC_ARG_MAX_CONNECTION_IDLE_MS})
      builder.AddChannelArgument(limit, static_cast<int>(idleTime.count()));
    builder.SetMaxReceiveMessageSize(kLongestRequest);
    for (auto* service : services) builder.RegisterService(service);
    server = builder.BuildAndStart();
    if (!server) throw std::runtime_error("The streaming server can't listen on this machine.");
  }
  // Cuts off all clients that are still connected.
  ~GrpcHost() { server->Shutdown(std::chrono::system_clock::now()); }

  std::string Address() const { return "127.0.0.1:" + std::to_string(port); }

 private:
  int port = 0;
  std::unique_ptr<grpc::Server> server;
};

}  // namespace loopback
