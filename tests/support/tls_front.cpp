/*
 * Accepts TLS connections on a loopback port and passes their bytes to a service on the same
 * machine, and its replies back. Each accepted socket gets a tunnel, which keeps itself alive
 * through its pending handlers and has one buffered way per direction. With a patience set, the
 * tunnel also follows the HTTP/2 frames and resets streams that have gone silent, while the
 * connection stays open. All network work runs on one thread, so tunnels need no locks; the
 * counters are atomic because other threads read them.
 */
#include "support/tls_front.h"

#include <array>
#include <atomic>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/write.hpp>
#include <map>
#include <thread>

namespace support {
namespace {

namespace asio = boost::asio;
using asio::ip::tcp;
using Clock = std::chrono::steady_clock;
using Error = boost::system::error_code;

// The open streams of an HTTP/2 connection.
class Streams {
 public:
  // Takes the complete frames out of the received bytes. The client's first frame comes after a greeting.
  std::string TakeFrames(std::string& received, bool isFromClient) {
    // An HTTP/2 client opens with a preface of 24 bytes. A frame's head has 9: three for the
    // payload's length, then one for the type, one for the flags and four for the stream's number.
    constexpr size_t kGreeting = 24, kHead = 9;
    size_t end = 0;
    if (isFromClient && !isGreeted) {
      if (received.size() < kGreeting) return {};
      isGreeted = true;
      end = kGreeting;
    }
    while (received.size() >= end + kHead) {
      const auto byte = [&](size_t at) { return uint32_t{static_cast<uint8_t>(received[end + at])}; };
      // Length bytes 0, 1, 4 mean a payload of 260, so the next frame begins 269 bytes after this
      // one.
      const size_t next = end + kHead + (byte(0) << 16 | byte(1) << 8 | byte(2));
      // An incomplete frame stays in `received` until the rest arrives.
      if (received.size() < next) break;
      Note(byte(5) << 24 | byte(6) << 16 | byte(7) << 8 | byte(8), byte(3), byte(4), isFromClient);
      end = next;
    }
    const auto frames = received.substr(0, end);
    received.erase(0, end);
    return frames;
  }

  // Returns the frames that end each stream without a frame since then.
  std::string EndSilent(Clock::time_point since, std::atomic<int>& ended) {
    constexpr char kInternalError = 2;
    std::string frames;
    std::erase_if(heardAt, [&](const auto& stream) {
      const auto [id, last] = stream;
      if (last > since) return false;
      // A reset frame: a payload of 4 bytes, type 3, no flags, the stream's number and a four-byte
      // error code. The cast keeps the low byte of each shifted number. Stream 5 gives 0 0 4 3 0,
      // 0 0 0 5, 0 0 0 2.
      for (const auto byte : {0u, 0u, 4u, kReset, 0u, id >> 24, id >> 16, id >> 8, id, 0u, 0u, 0u})
        frames += static_cast<char>(byte);
      frames += kInternalError;
      ++ended;
      return true;
    });
    return frames;
  }

 private:
  static constexpr uint32_t kHeaders = 1, kReset = 3, kIsLast = 1;

  void Note(uint32_t id, uint32_t type, uint32_t flags, bool isFromClient) {
    // The client's HEADERS open a stream. The empty time is replaced below.
    if (isFromClient && type == kHeaders) heardAt[id] = {};
    const auto stream = heardAt.find(id);
    // Frames of the connection itself, with number 0, and of streams that have already ended are
    // not tracked.
    if (stream == heardAt.end()) return;
    stream->second = Clock::now();
    // A stream is over when the service ends its reply; the client's own last frame still leaves
    // it waiting. Types above HEADERS are left out because the same flag bit means something else
    // there, such as an acknowledgement in SETTINGS.
    const bool isReply = !isFromClient && type <= kHeaders;
    if (type == kReset || (isReply && (flags & kIsLast) != 0)) heardAt.erase(stream);
  }

  std::map<uint32_t, Clock::time_point> heardAt;  // by number
  bool isGreeted = false;
};

// Common proxies put the service's own name there. It refuses others, which web pages could have sent.
void ReplaceHost(std::string& request) {
  constexpr std::string_view kField = "\r\nHost: ";
  const auto field = request.find(kField);
  if (field == std::string::npos) return;
  const auto value = field + kField.size();
  request.replace(value, request.find('\r', value) - value, "localhost");
}

// The connections to one client and to the service.
class Tunnel : public std::enable_shared_from_this<Tunnel> {
 public:
  using Patience = std::optional<std::chrono::milliseconds>;

  // `far` is declared before `near`, so it takes the executor from `socket` before that is moved
  // away.
  Tunnel(tcp::socket socket, asio::ssl::context& tls, Patience patience, std::atomic<int>& endedStreams)
      : far(socket.get_executor()),
        near(std::move(socket), tls),
        patience(patience),
        endedStreams(endedStreams),
        timer(far.get_executor()) {}

  void Open(uint16_t port, std::atomic<int>& connections) {
    near.async_handshake(asio::ssl::stream_base::server, [self = shared_from_this(), port, &connections](Error error) {
      // Connects to the service after the handshake has succeeded. If either fails, no handler
      // holds the tunnel any longer, and its destruction closes both sockets.
      if (!error) self->far.connect({asio::ip::address_v4::loopback(), port}, error);
      if (error) return;
      ++connections;
      self->Pass(self->near, self->far, self->toService);
      self->Pass(self->far, self->near, self->toClient);
      if (self->patience) self->EndSilentStreams();
    });
  }

 private:
  struct Way {
    std::array<char, 1 << 14> buffer;
    std::string received;          // an incomplete frame
    // `writing` must not change while a write is under way, so new bytes gather in `waiting`.
    std::string waiting, writing;  // bytes for the other side
  };

  template <class From, class To>
  void Pass(From& from, To& to, Way& way) {
    // The handler's `self` keeps the tunnel alive, and with it the sockets and the way that are
    // captured by reference.
    from.async_read_some(
        asio::buffer(way.buffer), [self = shared_from_this(), &from, &to, &way](Error error, size_t size) {
          if (error) return self->Close();
          way.received.append(way.buffer.data(), size);
          const bool isFromClient = &way == &self->toService;
          if (isFromClient) ReplaceHost(way.received);
          // With a patience, whole frames alone are passed on, so that a reset can never land in
          // the middle of one. Otherwise the bytes go through as they come.
          self->Write(
              to, way,
              self->patience ? self->streams.TakeFrames(way.received, isFromClient) : std::exchange(way.received, {}));
          self->Pass(from, to, way);
        });
  }

  template <class To>
  void Write(To& to, Way& way, const std::string& bytes) {
    way.waiting += bytes;
    // One write at a time per socket, since overlapping ones could mix their bytes. The handler
    // calls `Write` again with nothing to add, which sends what has gathered meanwhile.
    if (!way.writing.empty() || way.waiting.empty()) return;
    way.writing = std::exchange(way.waiting, {});
    asio::async_write(to, asio::buffer(way.writing), [self = shared_from_this(), &to, &way](Error error, size_t) {
      if (error) return self->Close();
      way.writing.clear();
      self->Write(to, way, {});
    });
  }

  void EndSilentStreams() {
    // Both sides get the reset: the client sees its call fail, and the service stops working on
    // it.
    const auto frames = streams.EndSilent(Clock::now() - *patience, endedStreams);
    Write(near, toClient, frames);
    Write(far, toService, frames);
    // With a patience of 1000 ms it looks every 100 ms, so a silent stream ends after roughly 1000
    // to 1100 ms.
    timer.expires_after(*patience / 10);
    timer.async_wait([self = shared_from_this()](Error error) {
      if (!error) self->EndSilentStreams();
    });
  }

  // Closing both sockets makes the pending reads and writes finish with an error, which releases
  // their hold on the tunnel. It may run more than once, as each failing handler calls it.
  void Close() {
    Error ignored;
    far.close(ignored);
    near.next_layer().close(ignored);
    timer.cancel();
  }

  tcp::socket far;
  asio::ssl::stream<tcp::socket> near;
  const Patience patience;
  std::atomic<int>& endedStreams;
  asio::steady_timer timer;
  Streams streams;
  Way toService, toClient;
};

// Chooses HTTP/1.1 where the client offers it. gRPC requires that its own protocol is chosen.
int GrantProtocol(SSL*, const unsigned char** chosen, unsigned char* size, const unsigned char* wishes, unsigned length,
                  void*) {
  // Each name follows its length, as ALPN requires. The array is static because `chosen` may point
  // into it after the return.
  static constexpr unsigned char kHttp[] = {8, 'h', 't', 't', 'p', '/', '1', '.', '1'};
  unsigned char* choice = nullptr;
  SSL_select_next_proto(&choice, size, kHttp, sizeof(kHttp), wishes, length);  // otherwise the client's first wish
  *chosen = choice;
  return SSL_TLSEXT_ERR_OK;
}

}  // namespace

struct TlsFront::Network {
  void Listen() {
    acceptor.async_accept([this](Error error, tcp::socket socket) {
      if (error) return;
      std::make_shared<Tunnel>(std::move(socket), tls, patience, endedStreams)->Open(port, connections);
      // Each accept takes one connection, so the next must be requested here.
      Listen();
    });
  }

  uint16_t port;
  Tunnel::Patience patience;
  asio::ssl::context tls{asio::ssl::context::tls_server};
  asio::io_context io{1};
  // Port 0 lets the system pick a free one, which `Address` reports.
  tcp::acceptor acceptor{io, {asio::ip::address_v4::loopback(), 0}};
  std::atomic<int> connections = 0, endedStreams = 0;
  std::thread thread;
};

TlsFront::TlsFront(const loopback::Certificate& certificate, const std::string& service,
                   std::optional<std::chrono::milliseconds> patience)
    : network(new Network{uint16_t(std::stoi(service.substr(service.rfind(':') + 1))), patience}) {
  network->tls.use_certificate(asio::buffer(certificate.certificate), asio::ssl::context::pem);
  network->tls.use_private_key(asio::buffer(certificate.key), asio::ssl::context::pem);
  SSL_CTX_set_alpn_select_cb(network->tls.native_handle(), GrantProtocol, nullptr);
  // Must come before the thread starts: `run` returns at once when no work is pending.
  network->Listen();
  network->thread = std::thread([this] { network->io.run(); });
}

TlsFront::~TlsFront() {
  network->io.stop();
  // The handlers use `network`, so the thread must have ended before that is destroyed.
  network->thread.join();
}

std::string TlsFront::Address() const {
  return "127.0.0.1:" + std::to_string(network->acceptor.local_endpoint().port());
}

int TlsFront::Connections() const { return network->connections; }
int TlsFront::EndedStreams() const { return network->endedStreams; }

}  // namespace support
