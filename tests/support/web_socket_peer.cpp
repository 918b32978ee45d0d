/*
 * Runs a test's script against each web socket client that connects. The loopback server hands
 * over a stream, a `Line` on the stack performs the opening handshake, and the script then talks
 * through that line with blocking calls. Failures are stored as error codes rather than thrown,
 * and a script notices a lost connection when `Read` returns none.
 */
#include "support/web_socket_peer.h"

#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>

#include "loopback/loopback_server.h"

namespace loopback {

// Beast calls this function after the closing handshake, and finds it by the stream's namespace.
static void teardown(boost::beast::role_type, LoopbackStream& stream, LoopbackStream::Error& error) {
  stream.socket.shutdown(LoopbackStream::Socket::shutdown_both, error);
}

}  // namespace loopback

namespace support {
using loopback::Certificate;
using loopback::LoopbackServer;
using loopback::LoopbackStream;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;

namespace {

class Line : public WebSocketLine {
 public:
  explicit Line(LoopbackStream& lower) : stream(lower) {}

  bool Accept() {
    http::request<http::string_body> request;
    // Reads the request here instead of leaving it to Beast, because the script may want its
    // target and headers.
    http::read(stream.next_layer(), buffer, request, error);
    if (error) return false;
    target = std::string(request.target());
    for (const auto& field : request) headers[std::string(field.name_string())] = std::string(field.value());
    stream.accept(request, error);
    return !error;
  }

  std::optional<std::string> Read() override {
    // Beast appends to the buffer, so the previous message must go first.
    buffer.clear();
    stream.read(buffer, error);
    if (error) return std::nullopt;
    return beast::buffers_to_string(buffer.data());
  }
  void Send(const std::string& bytes) override { Write(bytes, true); }
  void SendText(const std::string& text) override { Write(text, false); }
  void Ping(const std::string& text) override { stream.ping(websocket::ping_data(text), error); }
  void Close(int code, const std::string& reason) override {
    stream.close({static_cast<websocket::close_code>(code), reason}, error);
  }

 private:
  void Write(const std::string& bytes, bool isBinary) {
    stream.binary(isBinary);
    // The buffer just points at `bytes`, which suffices because the write blocks until it is done.
    stream.write(boost::asio::const_buffer(bytes.data(), bytes.size()), error);
  }

  // Refers to the server's stream without owning it. `false` leaves out support for compressed
  // messages.
  websocket::stream<LoopbackStream&, false> stream;
  beast::flat_buffer buffer;
  LoopbackStream::Error error;
};

}  // namespace

struct WebSocketPeer::Server {
  LoopbackServer loopback;
};

WebSocketPeer::WebSocketPeer(std::function<void(WebSocketLine&)> script, const std::optional<Certificate>& certificate)
    : server(new Server{{certificate, [script = std::move(script)](LoopbackStream& stream) {
                           Line line(stream);
                           // The script is skipped when the handshake fails. The line lives until
                           // the script returns, so scripts must not keep it.
                           if (line.Accept()) script(line);
                         }}}) {}
// Defined here because destroying the pointer needs the complete `Server`.
WebSocketPeer::~WebSocketPeer() = default;

std::string WebSocketPeer::Url(const std::string& path) const {
  return (server->loopback.IsEncrypted() ? "wss://" : "ws://") + server->loopback.Address() + path;
}

int WebSocketPeer::Connections() const { return server->loopback.Connections(); }

}  // namespace support
