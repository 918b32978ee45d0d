#include "realtime/server/web_socket_host.h"

#include <algorithm>
#include <atomic>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/net/url.h"
#include "realtime/service/mailbox.h"

namespace realtime {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;
using boost::system::error_code;

namespace {

constexpr size_t kMostConnections = 200;

// A client's connection. All members except for the mailbox are used on the network thread only.
class Session : public std::enable_shared_from_this<Session> {
 public:
  using Clock = std::chrono::steady_clock;

  explicit Session(tcp::socket socket) : stream(std::move(socket)) {
    error_code ignored;
    stream.next_layer().socket().set_option(tcp::no_delay(true), ignored);
    stream.read_message_max(kLongestRequest);
    stream.control_callback([this](auto, auto) { Hear(); });
  }

  void Open(std::chrono::milliseconds loginTime, std::function<void(std::string token)> opened) {
    login.expires_after(loginTime);
    login.async_wait([session = weak_from_this()](error_code error) {
      if (const auto self = session.lock(); self && !error) self->Close();
    });
    stream.binary(true);
    http::async_read(stream.next_layer(), incoming, handshake,
                     [self = shared_from_this(), opened = std::move(opened)](error_code error, size_t) mutable {
                       if (!error && !self->IsFromWebPage()) self->Accept(std::move(opened));
                     });
  }

  void Keep() {
    asio::post(stream.get_executor(), [self = shared_from_this()] {
      self->login.cancel();
      self->isKept = true;
      self->Hear();
    });
  }

  std::optional<std::string> Receive() {
    auto frame = mailbox.Take();
    if (!frame && isPaused.exchange(false))
      asio::post(stream.get_executor(), [self = shared_from_this()] { self->Read(); });
    return frame;
  }

  void Send(std::string frame) {
    asio::post(stream.get_executor(), [self = shared_from_this(), frame = std::move(frame)]() mutable {
      self->waiting += frame.size();
      self->outgoing.push_back(std::move(frame));
      if (self->waiting > kMostWaiting) return self->Close();  // the client doesn't read its messages
      if (self->outgoing.size() == 1) self->Write();
    });
  }

  // Sends the queued messages before it closes the connection.
  void HangUp() {
    asio::post(stream.get_executor(), [self = shared_from_this()] {
      self->isLeaving = true;
      if (self->outgoing.empty()) self->Close();
    });
  }

  void Close() {
    error_code ignored;
    stream.next_layer().socket().shutdown(tcp::socket::shutdown_both, ignored);
  }

  Mailbox mailbox;
  Clock::time_point heardAt;  // the epoch before the login

 private:
  static constexpr size_t kLongestRequest = 1 << 20, kMostWaiting = 8 << 20;  // bytes
  static constexpr size_t kMostAtOnce = 20;                                   // messages

  // Browsers send an "Origin" header, or name this machine as the host.
  bool IsFromWebPage() const {
    const auto host = handshake[http::field::host];
    return handshake.count(http::field::origin) > 0 || !engine::IsLoopback({host.data(), host.size()});
  }

  void Accept(std::function<void(std::string token)> opened) {
    incoming.clear();
    stream.async_accept(handshake, [self = shared_from_this(), opened = std::move(opened)](error_code error) {
      if (error) return;
      self->mailbox.SetState(LinkState::Open);
      opened(std::string(self->handshake["token"]));
      self->Read();
    });
  }

  void Hear() {
    if (isKept) heardAt = Clock::now();
  }

  void Read() {
    stream.async_read(incoming, [self = shared_from_this()](error_code error, size_t) {
      if (error) return self->mailbox.SetState(LinkState::Closed);
      self->Hear();
      self->mailbox.Put(beast::buffers_to_string(self->incoming.data()));
      self->incoming.clear();
      if (++self->received % kMostAtOnce != 0) return self->Read();
      self->isPaused = true;
    });
  }

  void Write() {
    stream.async_write(asio::buffer(outgoing.front()), [self = shared_from_this()](error_code error, size_t) {
      self->waiting -= self->outgoing.front().size();
      self->outgoing.pop_front();
      if (error) self->outgoing.clear();
      if (!self->outgoing.empty()) return self->Write();
      if (self->isLeaving) self->Close();
    });
  }

  beast::websocket::stream<beast::tcp_stream> stream;
  asio::steady_timer login{stream.get_executor()};
  bool isKept = false;
  http::request<http::empty_body> handshake;
  beast::flat_buffer incoming;
  size_t received = 0;                 // messages
  std::atomic<bool> isPaused = false;  // until the server has answered all messages so far
  std::deque<std::string> outgoing;    // the first one is being written
  size_t waiting = 0;                  // bytes in `outgoing`
  bool isLeaving = false;
};

class SessionLink : public Link {
 public:
  explicit SessionLink(std::shared_ptr<Session> session) : session(std::move(session)) {}
  ~SessionLink() override { session->HangUp(); }

  LinkState State() const override { return session->mailbox.State(); }
  bool Send(std::string frame) override {
    if (State() == LinkState::Closed) return false;
    session->Send(std::move(frame));
    return true;
  }
  std::optional<std::string> Receive() override { return session->Receive(); }
  void Keep() override { session->Keep(); }

 private:
  std::shared_ptr<Session> session;
};

}  // namespace

struct WebSocketHost::Network {
  Network(uint16_t port, std::chrono::milliseconds loginTime)
      : loginTime(loginTime), acceptor(io, {asio::ip::address_v4::loopback(), port}) {}

  void Listen() {
    acceptor.async_accept([this](error_code error, tcp::socket socket) {
      if (error) return ListenLater();
      Open(std::move(socket));
      Listen();
    });
  }

  void Open(tcp::socket socket) {
    if (!HasRoom()) return;
    const auto session = std::make_shared<Session>(std::move(socket));
    sessions.push_back(session);
    session->Open(loginTime, [this, session = std::weak_ptr(session)](std::string token) {
      const std::lock_guard lock(guard);
      arrived.push_back({std::make_unique<SessionLink>(session.lock()), std::move(token)});
    });
  }

  bool HasRoom() {
    constexpr std::chrono::minutes kLongestSilence(1);
    std::vector<std::shared_ptr<Session>> open;
    for (const auto& session : sessions)
      if (auto each = session.lock()) open.push_back(std::move(each));
    sessions.assign(open.begin(), open.end());
    if (open.size() < kMostConnections) return true;
    const auto silent = std::ranges::min_element(open, {}, &Session::heardAt);
    if (Session::Clock::now() - (*silent)->heardAt < kLongestSilence) return false;
    (*silent)->heardAt = Session::Clock::now();  // so that it isn't chosen again while it closes
    (*silent)->Close();
    return true;
  }

  // Tries again after a moment: the process has run out of file descriptors until some connections end.
  void ListenLater() {
    constexpr std::chrono::milliseconds kPause(50);
    pause.expires_after(kPause);
    pause.async_wait([this](error_code) { Listen(); });
  }

  const std::chrono::milliseconds loginTime;
  asio::io_context io{1};
  tcp::acceptor acceptor;
  asio::steady_timer pause{io};
  std::vector<std::weak_ptr<Session>> sessions;
  std::mutex guard;
  std::deque<Arrival> arrived;
  std::thread thread;
};

WebSocketHost::WebSocketHost(uint16_t port, std::chrono::milliseconds loginTime)
    : network(std::make_unique<Network>(port, loginTime)) {
  network->Listen();
  network->thread = std::thread([network = network.get()] { network->io.run(); });
}

WebSocketHost::~WebSocketHost() {
  network->io.stop();
  network->thread.join();
}

uint16_t WebSocketHost::Port() const { return network->acceptor.local_endpoint().port(); }

std::optional<WebSocketHost::Arrival> WebSocketHost::NextArrival() {
  const std::lock_guard lock(network->guard);
  if (network->arrived.empty()) return std::nullopt;
  auto arrival = std::move(network->arrived.front());
  network->arrived.pop_front();
  return arrival;
}

std::unique_ptr<Link> WebSocketHost::Accept() {
  auto arrival = NextArrival();
  return arrival ? std::move(arrival->link) : nullptr;
}

}  // namespace realtime
