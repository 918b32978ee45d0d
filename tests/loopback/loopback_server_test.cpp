#include "loopback/loopback_server.h"

#include <gtest/gtest.h>

#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/read.hpp>
#include <boost/asio/write.hpp>

namespace loopback {
namespace {

namespace asio = boost::asio;
using asio::ip::tcp;

// Clients keep their connections, so those of 50 clients take all places.
TEST(LoopbackServer, NewConnectionsReplaceSilentOnes) {
  LoopbackServer server({}, [](LoopbackStream& stream) {
    char letter;
    boost::system::error_code error;
    while (asio::read(stream, asio::buffer(&letter, 1), error) == 1)
      asio::write(stream, asio::buffer(&letter, 1), error);
  });
  const std::string address = server.Address();
  asio::io_context io;
  const auto connect = [&] {
    tcp::socket socket(io);
    asio::connect(socket, tcp::resolver(io).resolve("127.0.0.1", address.substr(address.find(':') + 1)));
    return socket;
  };
  const auto isAnswered = [](tcp::socket& socket) {
    char letter = 'a';
    boost::system::error_code error;
    asio::write(socket, asio::buffer(&letter, 1), error);
    return asio::read(socket, asio::buffer(&letter, 1), error) == 1;
  };

  std::vector<tcp::socket> sockets;
  for (int i = 0; i < 200; ++i) EXPECT_TRUE(isAnswered(sockets.emplace_back(connect())));
  auto first = connect(), second = connect();
  EXPECT_TRUE(isAnswered(second));
  EXPECT_TRUE(isAnswered(first));
}

}  // namespace
}  // namespace loopback
