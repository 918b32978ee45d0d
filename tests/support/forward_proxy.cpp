/*
 * Accepts connections on this machine, records their requests and, for CONNECT, opens a tunnel to
 * the requested port of the loopback address. Serve handles one connection from start to end, with
 * Pass copying each direction in a thread of its own. The proxy variables of the environment are
 * set for as long as the Server exists.
 */
#include "support/forward_proxy.h"

#include <array>
#include <boost/asio/read_until.hpp>
#include <boost/asio/write.hpp>

#include "loopback/loopback_server.h"
#include "support/environment_variable.h"

namespace support {
namespace {

namespace asio = boost::asio;
using asio::ip::tcp;

// Passes bytes on until either side closes, and then closes both.
void Pass(tcp::socket& from, tcp::socket& to) {
  std::array<char, 1 << 14> buffer;
  boost::system::error_code error;
  while (!error) {
    const auto size = from.read_some(asio::buffer(buffer), error);
    if (!error) asio::write(to, asio::buffer(buffer, size), error);
  }
  // Also ends the read of the other direction, which could otherwise wait on and keep Serve from
  // joining its thread.
  from.shutdown(tcp::socket::shutdown_both, error);
  to.shutdown(tcp::socket::shutdown_both, error);
}

}  // namespace

struct ForwardProxy::Server {
  void Serve(tcp::socket& client) {
    std::string request;
    boost::system::error_code error;
    asio::read_until(client, asio::dynamic_buffer(request), "\r\n\r\n", error);
    if (error) return;
    {
      const std::lock_guard lock(guard);
      requests.push_back(request);
    }
    asio::io_context io;
    tcp::socket service(io);
    // Only the port is used: "CONNECT shop:8443 HTTP/1.1" is cut to "CONNECT shop:8443" and then
    // to "8443".
    const auto port = request.substr(0, request.find(" HTTP/")).substr(request.find(':') + 1);
    const bool isKnown = request.starts_with("CONNECT ");
    if (isKnown) service.connect({asio::ip::address_v4::loopback(), uint16_t(std::stoi(port))}, error);
    const std::string answer = isKnown && !error ? "200 Connected" : "403 Forbidden";
    asio::write(client, asio::buffer("HTTP/1.1 " + answer + "\r\n\r\n"), error);
    if (!service.is_open() || error) return;
    std::thread back([&] { Pass(service, client); });
    Pass(client, service);
    back.join();
  }

  mutable std::mutex guard;
  std::vector<std::string> requests;
  // Declared after the mutex and the list, which its handler uses, so that it is created after
  // them and destroyed before them.
  loopback::LoopbackServer loopback{{}, [this](loopback::LoopbackStream& stream) { Serve(stream.socket); }};
  const std::string address = "http://office:secret@" + loopback.Address();
  const EnvironmentVariable http{"http_proxy", address}, https{"https_proxy", address}, exceptions{"no_proxy", "-"};
};

ForwardProxy::ForwardProxy() : server(new Server) {}
ForwardProxy::~ForwardProxy() = default;

std::string ForwardProxy::Address() const { return server->loopback.Address(); }

std::vector<std::string> ForwardProxy::Requests() const {
  const std::lock_guard lock(server->guard);
  return server->requests;
}

}  // namespace support
