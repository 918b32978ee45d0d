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

  explicit GrpcHost(std::initializer_list<grpc::Service*> services) {
    grpc::ServerBuilder builder;
    builder.AddListeningPort("127.0.0.1:0", grpc::InsecureServerCredentials(), &port);
    // Clients without a request send a ping every few seconds, which the library would refuse by default.
    builder.AddChannelArgument("grpc.http2.max_ping_strikes", 0);
    builder.SetMaxReceiveMessageSize(kLongestRequest);
    for (auto* service : services) builder.RegisterService(service);
    server = builder.BuildAndStart();
    if (!server) throw std::runtime_error("The streaming server can't listen on this machine.");
  }
  // Cuts off all clients that are still connected.
  ~GrpcHost() { server->Shutdown(std::chrono::system_clock::now()); }

  std::string Address() const { return "localhost:" + std::to_string(port); }

 private:
  int port = 0;
  std::unique_ptr<grpc::Server> server;
};

}  // namespace loopback
