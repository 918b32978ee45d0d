// The base of the scripted servers: it listens on the loopback interface and runs a thread for each connection. Include
// it only in sources, since its networking headers compile slowly.

#pragma once

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/ssl/stream.hpp>

#include <atomic>
#include <chrono>
#include <functional>
#include <list>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

#include "loopback/certificate.h"

namespace loopback {

// A connection, plain or encrypted, for the networking library's templates. A read on a plain one fails after a minute
// without data.
class LoopbackStream {
 public:
  using Error = boost::system::error_code;
  using Socket = boost::asio::ip::tcp::socket;
  using executor_type = Socket::executor_type;

  explicit LoopbackStream(Socket& socket) : socket(socket) {}
  executor_type get_executor() { return socket.get_executor(); }

  template <class Buffers>
  std::size_t read_some(const Buffers& buffers, Error& error) {
    return Read({boost::asio::buffer_sequence_begin(buffers), boost::asio::buffer_sequence_end(buffers)}, error);
  }
  template <class Buffers>
  std::size_t write_some(const Buffers& buffers, Error& error) {
    return Write({boost::asio::buffer_sequence_begin(buffers), boost::asio::buffer_sequence_end(buffers)}, error);
  }
  template <class Buffers>
  std::size_t read_some(const Buffers& buffers) {
    Error error;
    const auto size = read_some(buffers, error);
    if (error) throw boost::system::system_error(error);
    return size;
  }
  template <class Buffers>
  std::size_t write_some(const Buffers& buffers) {
    Error error;
    const auto size = write_some(buffers, error);
    if (error) throw boost::system::system_error(error);
    return size;
  }

  using Clock = std::chrono::steady_clock;

  Socket& socket;
  std::optional<boost::asio::ssl::stream<Socket&>> encrypted;
  std::atomic<Clock::time_point> heardAt = Clock::now();

 private:
  std::size_t Read(const std::vector<boost::asio::mutable_buffer>& buffers, Error& error);
  std::size_t Write(const std::vector<boost::asio::const_buffer>& buffers, Error& error);
};

// Accepts up to 200 connections. One more closes the one that has been silent for the longest time. Its client opens a
// new one when it needs it.
class LoopbackServer {
 public:
  // Port 0 takes any free one.
  LoopbackServer(const std::optional<Certificate>& certificate, std::function<void(LoopbackStream&)> serve,
                 uint16_t port = 0);
  // Ends all connections and waits for their threads.
  ~LoopbackServer();

  bool IsEncrypted() const { return tls.has_value(); }
  // "127.0.0.1:PORT". "localhost" could lead to [::1], where another account may listen on the same port.
  std::string Address() const;
  int Connections() const;

 private:
  struct Connection {
    explicit Connection(boost::asio::ip::tcp::socket from) : socket(std::move(from)) {}

    boost::asio::ip::tcp::socket socket;
    LoopbackStream stream{socket};
    std::thread thread;
    bool isOver = false;
  };

  void Accept();
  void MakeRoom();
  void Begin(boost::asio::ip::tcp::socket socket);
  void Serve(Connection& connection);
  void JoinFinished();

  std::function<void(LoopbackStream&)> serve;
  boost::asio::io_context io;
  std::optional<boost::asio::ssl::context> tls;
  boost::asio::ip::tcp::acceptor acceptor;
  mutable std::mutex guard;
  std::list<Connection> connections;
  int accepted = 0;
  bool isStopping = false;
  std::thread accepting;
};

}  // namespace loopback
