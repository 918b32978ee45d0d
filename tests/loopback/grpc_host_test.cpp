#include "loopback/grpc_host.h"

#include <gtest/gtest.h>

#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/read.hpp>

#include "streaming/notify.grpc.pb.h"

namespace loopback {

// Each connection uses one of the files that the process may open.
TEST(GrpcHost, HangsUpOnSilentClients) {
  namespace asio = boost::asio;
  LumoNotify::LumoNotify::Service service;
  const GrpcHost host({&service}, std::chrono::milliseconds(100));
  const std::string address = host.Address();
  asio::io_context io;
  asio::ip::tcp::socket client(io);
  asio::connect(client, asio::ip::tcp::resolver(io).resolve("127.0.0.1", address.substr(address.find(':') + 1)));

  std::string heard;
  bool isOver = false;
  asio::async_read(client, asio::dynamic_buffer(heard), [&](auto, size_t) { isOver = true; });
  io.run_for(std::chrono::seconds(10));
  EXPECT_TRUE(isOver);
}

}  // namespace loopback
