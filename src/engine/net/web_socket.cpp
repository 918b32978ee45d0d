#include "engine/net/web_socket.h"

#include <curl/curl.h>

#include <atomic>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/ssl/stream.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <csignal>
#include <deque>
#include <map>
#include <thread>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/net/connector.h"
#include "engine/net/trust.h"
#include "engine/net/url.h"

namespace engine {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using std::chrono::steady_clock;

using Executor = asio::io_context::executor_type;
using Socket = asio::basic_stream_socket<asio::ip::tcp, Executor>;
template <class Result = void>
using Awaitable = asio::awaitable<Result, Executor>;
constexpr asio::use_awaitable_t<Executor> use_awaitable;

constexpr std::chrono::seconds kConnectLimit{30};
constexpr std::chrono::seconds kGoodbyeLimit{5};

// The thread for all web sockets, started by the first one.
class NetworkThread {
 public:
  static NetworkThread& Instance() {
    static NetworkThread instance;
    return instance;
  }
  // False once the process is ending: a socket may outlive the thread.
  static bool Runs() { return !isOver; }

  // Never destroyed, since sockets may outlive the thread.
  asio::io_context& io = *new asio::io_context{1};
  // Functions that close each open connection; used on this thread only.
  std::map<const void*, std::function<void()>> open;

 private:
  NetworkThread() {
    // Initialise OpenSSL before this object is complete, so that it is cleaned up after the thread at the end of the
    // process.
    OPENSSL_init_ssl(0, nullptr);
    thread = std::thread([this] {
      // Block SIGPIPE: a broken connection mustn't end the process.
      sigset_t all;
      sigfillset(&all);
      pthread_sigmask(SIG_BLOCK, &all, nullptr);
      io.run();
    });
  }
  // Closes all connections and waits for the thread to finish.
  ~NetworkThread() {
    asio::post(io, [this] {
      for (const auto& [session, hangUp] : open) hangUp();
      busy.reset();
    });
    thread.join();
    isOver = true;
  }

  static inline std::atomic<bool> isOver = false;
  asio::executor_work_guard<asio::io_context::executor_type> busy{io.get_executor()};
  std::thread thread;
};

// A plain or an encrypted connection in a single type, so that the library's templates are compiled only once. They are
// the slowest code to compile in this project.
class Wire {
 public:
  using executor_type = Executor;
  using Done = std::function<void(boost::system::error_code, std::size_t)>;

  explicit Wire(asio::io_context& io) : socket(io) {}
  Executor get_executor() { return socket.get_executor(); }

  template <class Buffers, class Token>
  auto async_read_some(const Buffers& buffers, Token&& token) {
    return asio::async_initiate<Token, void(boost::system::error_code, std::size_t)>(
        [this](auto handler, const auto& buffers) {
          Read({asio::buffer_sequence_begin(buffers), asio::buffer_sequence_end(buffers)}, Erase(std::move(handler)));
        },
        token, buffers);
  }
  template <class Buffers, class Token>
  auto async_write_some(const Buffers& buffers, Token&& token) {
    return asio::async_initiate<Token, void(boost::system::error_code, std::size_t)>(
        [this](auto handler, const auto& buffers) {
          Write({asio::buffer_sequence_begin(buffers), asio::buffer_sequence_end(buffers)}, Erase(std::move(handler)));
        },
        token, buffers);
  }

  Socket socket;
  std::optional<asio::ssl::stream<Socket&>> encrypted;

 private:
  template <class Handler>
  static Done Erase(Handler handler) {
    return [shared = std::make_shared<Handler>(std::move(handler))](boost::system::error_code error, std::size_t size) {
      std::move (*shared)(error, size);
    };
  }
  void Read(const std::vector<asio::mutable_buffer>& buffers, Done done) {
    if (encrypted)
      encrypted->async_read_some(buffers, std::move(done));
    else
      socket.async_read_some(buffers, std::move(done));
  }
  void Write(const std::vector<asio::const_buffer>& buffers, Done done) {
    if (encrypted)
      encrypted->async_write_some(buffers, std::move(done));
    else
      socket.async_write_some(buffers, std::move(done));
  }
};

// Overloads that the library calls to close a connection, immediately or after the closing handshake.
void beast_close_socket(Wire& wire) {
  boost::system::error_code ignored;
  wire.socket.close(ignored);
}
template <class Handler>
void async_teardown(beast::role_type, Wire& wire, Handler&& handler) {
  boost::system::error_code ignored;
  wire.socket.shutdown(Socket::shutdown_send, ignored);
  asio::post(wire.get_executor(), [handler = std::forward<Handler>(handler)]() mutable { handler({}); });
}

struct Address {
  std::string host, port, target;  // an IPv6 address has its brackets
  bool isEncrypted = false;
};

Address Parse(const std::string& url) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parser(curl_url(), &curl_url_cleanup);
  const auto read = [&](CURLUPart part) {
    char* text = nullptr;
    curl_url_get(parser.get(), part, &text, 0);
    const std::string value = text ? text : "";
    curl_free(text);
    return value;
  };
  const bool isValid = !curl_url_set(parser.get(), CURLUPART_URL, EscapeAddress(url).c_str(), CURLU_NON_SUPPORT_SCHEME);
  const auto scheme = read(CURLUPART_SCHEME);
  if (!isValid || (scheme != "ws" && scheme != "wss"))
    throw ArgumentError("'" + url + "' is no web socket address (ws://… or wss://…).", "url");

  Address address{read(CURLUPART_HOST), read(CURLUPART_PORT), read(CURLUPART_PATH), scheme == "wss"};
  if (address.port.empty()) address.port = address.isEncrypted ? "443" : "80";
  if (const auto query = read(CURLUPART_QUERY); !query.empty()) address.target += '?' + query;
  return address;
}

// Reads an address in numbers, such as "127.0.0.1" or "[::1]"; none for a name.
std::optional<asio::ip::address> ReadNumbers(std::string_view host) {
  if (host.starts_with('[')) host = host.substr(1, host.size() - 2);
  boost::system::error_code isName;
  const auto address = asio::ip::make_address(host, isName);
  if (isName) return std::nullopt;
  return address;
}

asio::ssl::context MakeTls() {
  asio::ssl::context tls(asio::ssl::context::tls_client);
  tls.set_options(asio::ssl::context::no_tlsv1 | asio::ssl::context::no_tlsv1_1);
  tls.set_verify_mode(asio::ssl::verify_peer);
  const auto authorities = TrustedAuthorities();
  if (authorities.empty())
    tls.set_default_verify_paths();
  else
    tls.load_verify_file(authorities.string());
  return tls;
}

// The server must prove that it is this host.
void ExpectHost(SSL& connection, const std::string& host) {
  auto* const rules = SSL_get0_param(&connection);
  const auto numbers = ReadNumbers(host);
  const bool isExpected = numbers ? X509_VERIFY_PARAM_set1_ip_asc(rules, numbers->to_string().c_str()) != 0
                                  : X509_VERIFY_PARAM_set1_host(rules, host.c_str(), host.size()) != 0;
  if (!isExpected) throw Error("No certificate can be valid for " + host + ".");  // else any would be accepted
  if (!numbers) SSL_set_tlsext_host_name(&connection, host.c_str());              // only names may be sent
}

}  // namespace

// The part of a WebSocket that the network thread uses, which may outlive the WebSocket. Only that thread uses
// `session`.
class WebSocket::Link : public std::enable_shared_from_this<Link> {
 public:
  Link(const std::string& url, WebSocketEvents events, HttpHeaders headers)
      : address(Parse(url)), headers(std::move(headers)), events(std::move(events)) {}

  template <class Work>
  void Post(Work work) {
    if (!NetworkThread::Runs()) return;
    asio::post(NetworkThread::Instance().io,
               [self = shared_from_this(), work = std::move(work)]() mutable { work(*self); });
  }

  // Calls a callback unless the WebSocket was destroyed.
  template <class... Arguments, class... Values>
  void Tell(const std::function<void(Arguments...)>& callback, Values&&... values) {
    const std::lock_guard lock(guard);
    if (isReleased || !callback) return;
    try {
      callback(std::forward<Values>(values)...);
    } catch (...) {
      LogException(std::current_exception());
    }
  }

  // Waits for a running callback to return, unless that callback is destroying the WebSocket.
  void Release() {
    const std::lock_guard lock(guard);
    isReleased = true;
  }

  class Session;
  const Address address;
  const HttpHeaders headers;
  const WebSocketEvents events;
  std::atomic<bool> isOpen = false;
  std::shared_ptr<Session> session;

 private:
  std::recursive_mutex guard;
  bool isReleased = false;
};

// A connection from its opening to its end.
class WebSocket::Link::Session : public std::enable_shared_from_this<Session> {
 public:
  explicit Session(std::shared_ptr<Link> owner) : link(std::move(owner)) {}

  void Start() {
    NetworkThread::Instance().open[this] = [this] { HangUp(); };
    Spawn(&Session::Run);
  }

  void Send(std::string bytes, std::function<void(bool)> completed) {
    outgoing.push_back({std::move(bytes), std::move(completed)});
    WriteOutgoing();
  }

  void Ping(std::function<void(std::optional<std::chrono::milliseconds>)> answered) {
    pings.push_back({std::to_string(++lastPing), steady_clock::now(), std::move(answered)});
    outgoing.push_back({pings.back().name, {}, true});
    WriteOutgoing();
  }

  void Close() {
    if (std::exchange(isClosing, true)) return;
    if (link->isOpen)
      Spawn(&Session::SayGoodbye);
    else
      HangUp();
  }

  // Closes the socket, so that all pending operations fail.
  void HangUp() {
    isClosing = true;
    boost::system::error_code ignored;
    wire.socket.close(ignored);
  }

 private:
  struct Outgoing {
    std::string bytes;
    std::function<void(bool)> completed;
    bool isPing = false;
  };
  struct OpenPing {
    std::string name;
    steady_clock::time_point sent;
    std::function<void(std::optional<std::chrono::milliseconds>)> answered;
  };

  void Spawn(Awaitable<> (Session::*work)()) {
    asio::co_spawn(io.get_executor(), Hold(this->shared_from_this(), work), asio::detached);
  }
  static Awaitable<> Hold(std::shared_ptr<Session> self, Awaitable<> (Session::*work)()) {
    co_await (self.get()->*work)();
  }

  Awaitable<> Run() {
    std::string error;
    try {
      HangUpAfter(kConnectLimit);
      co_await Open();
      limit.cancel();
      link->isOpen = true;
      link->Tell(link->events.onOpen);
      WriteOutgoing();
      while (true) co_await Read();
    } catch (const boost::system::system_error& e) {
      if (isTimedOut)
        error = "Timed out";
      else if (!isClosing && e.code() != websocket::error::closed)
        error = e.code().message();
    } catch (const std::exception& e) {
      error = e.what();
    }
    End(error);
  }

  Awaitable<> Connect() {
    constexpr std::chrono::milliseconds kStep{2};
    Connector connector(link->address.host, link->address.port, link->address.isEncrypted);
    while (!isClosing) {
      if (const auto socket = connector.Poll()) {
        wire.socket.assign(asio::ip::tcp::v4(), *socket);  // works with IPv6, too
        co_return;
      }
      nextStep.expires_after(kStep);
      co_await nextStep.async_wait(use_awaitable);
    }
    throw boost::system::system_error(asio::error::operation_aborted);
  }

  Awaitable<> Open() {
    const auto& address = link->address;
    co_await Connect();
    wire.socket.set_option(asio::ip::tcp::no_delay(true));
    if (address.isEncrypted) {
      auto& encrypted = wire.encrypted.emplace(wire.socket, tls.emplace(MakeTls()));
      ExpectHost(*encrypted.native_handle(), address.host);
      boost::system::error_code failure;
      co_await encrypted.async_handshake(asio::ssl::stream_base::client, asio::redirect_error(use_awaitable, failure));
      const auto verdict = SSL_get_verify_result(encrypted.native_handle());
      if (failure && verdict != X509_V_OK)
        throw Error(std::string("The server's certificate isn't valid: ") + X509_verify_cert_error_string(verdict));
      if (failure) throw boost::system::system_error(failure);
    }
    stream.set_option(websocket::stream_base::decorator([this](websocket::request_type& request) {
      for (const auto& [name, value] : link->headers) request.set(name, value);
    }));
    stream.control_callback([this](websocket::frame_type kind, beast::string_view data) { HearControl(kind, data); });
    stream.binary(true);
    co_await stream.async_handshake(address.host + ':' + address.port, address.target, use_awaitable);
  }

  Awaitable<> Read() {
    co_await stream.async_read(incoming, use_awaitable);
    const auto data = incoming.data();
    link->Tell(link->events.onMessage, stream.got_text() ? WebSocketMessage::Text : WebSocketMessage::Binary,
               std::string_view(static_cast<const char*>(data.data()), data.size()));
    incoming.clear();
  }

  void HearControl(websocket::frame_type kind, beast::string_view data) {
    if (kind == websocket::frame_type::ping)
      link->Tell(link->events.onMessage, WebSocketMessage::Ping, std::string_view(data.data(), data.size()));
    if (kind != websocket::frame_type::pong) return;
    const auto ping = std::ranges::find_if(pings, [&](const auto& open) { return open.name == data; });
    if (ping == pings.end()) return;
    const auto answered = std::move(*ping);
    pings.erase(ping);
    link->Tell(answered.answered,
               std::chrono::duration_cast<std::chrono::milliseconds>(steady_clock::now() - answered.sent));
  }

  void WriteOutgoing() {
    if (link->isOpen && !outgoing.empty() && !std::exchange(isWriting, true)) Spawn(&Session::Write);
  }

  Awaitable<> Write() {
    while (!outgoing.empty()) {
      const auto next = std::move(outgoing.front());
      outgoing.pop_front();
      bool sent = true;
      try {
        if (next.isPing)
          co_await stream.async_ping(websocket::ping_data(next.bytes), use_awaitable);
        else
          co_await stream.async_write(asio::const_buffer(next.bytes.data(), next.bytes.size()), use_awaitable);
      } catch (const boost::system::system_error&) {
        sent = false;  // the pending read reports the end of the connection
      }
      link->Tell(next.completed, sent);
    }
    isWriting = false;
  }

  Awaitable<> SayGoodbye() {
    if (link->session.get() != this) co_return;  // the connection has ended meanwhile
    HangUpAfter(kGoodbyeLimit);
    try {
      co_await stream.async_close(websocket::close_code::normal, use_awaitable);
    } catch (const boost::system::system_error&) {
      HangUp();
    }
  }

  void HangUpAfter(std::chrono::seconds time) {
    limit.expires_after(time);
    limit.async_wait([self = this->shared_from_this()](const boost::system::error_code& cancelled) {
      if (cancelled) return;
      self->isTimedOut = true;
      self->HangUp();
    });
  }

  void End(const std::string& error) {
    limit.cancel();
    HangUp();
    NetworkThread::Instance().open.erase(this);
    link->isOpen = false;
    link->session.reset();
    for (const auto& unsent : std::exchange(outgoing, {})) link->Tell(unsent.completed, false);
    for (const auto& open : std::exchange(pings, {})) link->Tell(open.answered, std::nullopt);
    if (!error.empty()) link->Tell(link->events.onError, error);
    const auto& goodbye = stream.reason();
    const bool saidGoodbye = goodbye.code != websocket::close_code::none;
    link->Tell(link->events.onClose, saidGoodbye ? goodbye.code : uint16_t{websocket::close_code::abnormal},
               saidGoodbye ? std::string(goodbye.reason.data(), goodbye.reason.size()) : error);
  }

  asio::io_context& io = NetworkThread::Instance().io;
  const std::shared_ptr<Link> link;
  std::optional<asio::ssl::context> tls;
  websocket::stream<Wire, false> stream{io};
  Wire& wire = stream.next_layer();
  asio::basic_waitable_timer<steady_clock, asio::wait_traits<steady_clock>, Executor> limit{io}, nextStep{io};
  beast::flat_buffer incoming;
  std::deque<Outgoing> outgoing;
  std::vector<OpenPing> pings;
  int lastPing = 0;
  bool isWriting = false;
  bool isClosing = false;
  bool isTimedOut = false;
};

WebSocket::WebSocket(std::string url, WebSocketEvents events, HttpHeaders headers) {
  for (const auto& [name, value] : headers) CheckHeader(name, value);
  link = std::make_shared<Link>(url, std::move(events), std::move(headers));
}

WebSocket::~WebSocket() {
  link->Release();
  link->Post([](Link& self) {
    if (self.session) self.session->HangUp();
  });
}

void WebSocket::Connect() {
  link->Post([](Link& self) {
    if (self.session) return;
    self.session = std::make_shared<Link::Session>(self.shared_from_this());
    self.session->Start();
  });
}

bool WebSocket::IsAlive() const { return link->isOpen; }

void WebSocket::Send(std::string bytes, std::function<void(bool)> completed) {
  link->Post([bytes = std::move(bytes), completed = std::move(completed)](Link& self) mutable {
    if (self.session)
      self.session->Send(std::move(bytes), std::move(completed));
    else
      self.Tell(completed, false);
  });
}

void WebSocket::Ping(std::function<void(std::optional<std::chrono::milliseconds>)> answered) {
  link->Post([answered = std::move(answered)](Link& self) mutable {
    if (self.session)
      self.session->Ping(std::move(answered));
    else
      self.Tell(answered, std::nullopt);
  });
}

void WebSocket::Close() {
  link->Post([](Link& self) {
    if (self.session) self.session->Close();
  });
}

}  // namespace engine
