/*
 * Runs one thread that accepts connections and one for each connection, which does the TLS
 * handshake if there is a certificate and then calls `serve`. Reads and writes block, so a
 * connection is ended from outside by shutting its socket down. The mutex guards the list, the
 * counter and the flags; finished connections stay in the list until the accepting thread joins
 * and removes them after its next accept.
 */
#include "loopback/loopback_server.h"

#include <poll.h>

#include <algorithm>

namespace loopback {
namespace asio = boost::asio;
using asio::ip::tcp;

namespace {

constexpr size_t kMostConnections = 200;

bool HasMore(tcp::socket& socket) {
  constexpr std::chrono::milliseconds kLongestSilence = std::chrono::minutes(1);
  pollfd incoming{.fd = socket.native_handle(), .events = POLLIN, .revents = 0};
  // Only 0 means that the minute has passed. An error, -1, counts as data, so that the following
  // read reports it.
  return ::poll(&incoming, 1, static_cast<int>(kLongestSilence.count())) != 0;
}

}  // namespace

std::size_t LoopbackStream::Read(const std::vector<asio::mutable_buffer>& buffers, Error& error) {
  // Encrypted streams skip the wait: poll sees only the socket, not bytes that the TLS layer has
  // already taken from it.
  if (!encrypted && !HasMore(socket)) {
    error = asio::error::timed_out;
    return 0;
  }
  const auto size = encrypted ? encrypted->read_some(buffers, error) : socket.read_some(buffers, error);
  heardAt = Clock::now();
  return size;
}

// Leaves heardAt alone, so a client that only receives counts as silent in MakeRoom.
std::size_t LoopbackStream::Write(const std::vector<asio::const_buffer>& buffers, Error& error) {
  return encrypted ? encrypted->write_some(buffers, error) : socket.write_some(buffers, error);
}

LoopbackServer::LoopbackServer(const std::optional<Certificate>& certificate,
                               std::function<void(LoopbackStream&)> serve, uint16_t port)
    : serve(std::move(serve)), acceptor(io, tcp::endpoint(asio::ip::address_v4::loopback(), port)) {
  if (certificate) {
    tls.emplace(asio::ssl::context::tls_server);
    tls->use_certificate(asio::buffer(certificate->certificate), asio::ssl::context::pem);
    tls->use_private_key(asio::buffer(certificate->key), asio::ssl::context::pem);
  }
  // Comes last because Accept may use the TLS context at once.
  accepting = std::thread([this] { Accept(); });
}

LoopbackServer::~LoopbackServer() {
  {
    const std::lock_guard lock(guard);
    // Set under the same lock as the shutdowns. Accept checks it under that lock before adding a
    // connection, so none can slip in afterwards.
    isStopping = true;
    boost::system::error_code ignored;
    for (auto& connection : connections) connection.socket.shutdown(tcp::socket::shutdown_both, ignored);
  }
  // Shutting a listening socket down ends a blocked accept; closing it would not.
  ::shutdown(acceptor.native_handle(), SHUT_RDWR);
  // Once this thread has ended, nobody changes the list, so the loop below needs no lock. Holding
  // it would block the connection threads, which take it to finish.
  accepting.join();
  for (auto& connection : connections) connection.thread.join();
}

std::string LoopbackServer::Address() const { return "127.0.0.1:" + std::to_string(acceptor.local_endpoint().port()); }

int LoopbackServer::Connections() const {
  const std::lock_guard lock(guard);
  return accepted;
}

// Accepts connections. After an error, such as too many open files, it waits a moment and tries again.
void LoopbackServer::Accept() {
  constexpr std::chrono::milliseconds kPause(50);
  while (true) {
    boost::system::error_code error;
    tcp::socket socket = acceptor.accept(error);
    std::unique_lock lock(guard);
    if (isStopping) return;
    JoinFinished();
    if (!error) {
      MakeRoom();
      Begin(std::move(socket));
      continue;
    }
    // Releases the lock so that the pause doesn't hold up connections that are ending.
    lock.unlock();
    std::this_thread::sleep_for(kPause);
  }
}

// Only shuts the socket down; the entry goes once its thread has ended and JoinFinished runs. The
// list can therefore exceed the limit for a while.
void LoopbackServer::MakeRoom() {
  if (connections.size() < kMostConnections) return;
  const auto silent =
      std::ranges::min_element(connections, {}, [](const auto& each) { return each.stream.heardAt.load(); });
  silent->stream.heardAt = LoopbackStream::Clock::now();  // so that it isn't chosen again before its thread ends
  boost::system::error_code ignored;
  silent->socket.shutdown(tcp::socket::shutdown_both, ignored);
}

void LoopbackServer::Begin(tcp::socket socket) {
  boost::system::error_code ignored;
  socket.set_option(tcp::no_delay(true), ignored);
  ++accepted;
  // A list keeps its elements in place, so the thread's reference stays valid while others come
  // and go.
  auto& connection = connections.emplace_back(std::move(socket));
  try {
    connection.thread = std::thread([this, &connection] { Serve(connection); });
  } catch (const std::system_error&) {  // there are too many threads
    connections.pop_back();
  }
}

// Needs the lock. A thread sets isOver while holding it, so one that is seen as over has nothing
// left to wait for, and the join is short.
void LoopbackServer::JoinFinished() {
  for (auto& connection : connections)
    if (connection.isOver) connection.thread.join();
  connections.remove_if([](const Connection& connection) { return connection.isOver; });
}

void LoopbackServer::Serve(Connection& connection) {
  auto& socket = connection.socket;
  boost::system::error_code error;
  auto& stream = connection.stream;
  if (tls) stream.encrypted.emplace(socket, *tls).handshake(asio::ssl::stream_base::server, error);
  if (!error) serve(stream);
  const std::lock_guard lock(guard);
  // Tells the client right away; the socket itself is closed only when the entry is removed.
  socket.shutdown(tcp::socket::shutdown_both, error);
  connection.isOver = true;
}

}  // namespace loopback
