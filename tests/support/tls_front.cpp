#include "support/tls_front.h"

#include <array>
#include <atomic>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/write.hpp>
#include <thread>

namespace support {
namespace {

namespace asio = boost::asio;
using asio::ip::tcp;
using Error = boost::system::error_code;

// The connections to one client and to the service.
class Tunnel : public std::enable_shared_from_this<Tunnel> {
 public:
  Tunnel(tcp::socket socket, asio::ssl::context& tls) : far(socket.get_executor()), near(std::move(socket), tls) {}

  void Open(uint16_t port, std::atomic<int>& connections) {
    near.async_handshake(asio::ssl::stream_base::server, [self = shared_from_this(), port, &connections](Error error) {
      if (!error) self->far.connect({asio::ip::address_v4::loopback(), port}, error);
      if (error) return;
      ++connections;
      self->Pass(self->near, self->far, self->received);
      self->Pass(self->far, self->near, self->sent);
    });
  }

 private:
  using Buffer = std::array<char, 1 << 14>;

  template <class From, class To>
  void Pass(From& from, To& to, Buffer& buffer) {
    from.async_read_some(
        asio::buffer(buffer), [self = shared_from_this(), &from, &to, &buffer](Error error, size_t size) {
          if (error) return self->Close();
          asio::async_write(to, asio::buffer(buffer, size), [self, &from, &to, &buffer](Error failed, size_t) {
            failed ? self->Close() : self->Pass(from, to, buffer);
          });
        });
  }

  void Close() {
    Error ignored;
    far.close(ignored);
    near.next_layer().close(ignored);
  }

  tcp::socket far;
  asio::ssl::stream<tcp::socket> near;
  Buffer received, sent;
};

// gRPC requires that the protocol is negotiated. The client's first choice is accepted.
int GrantProtocol(SSL*, const unsigned char** chosen, unsigned char* size, const unsigned char* wishes, unsigned,
                  void*) {
  *size = wishes[0];
  *chosen = wishes + 1;
  return SSL_TLSEXT_ERR_OK;
}

}  // namespace

struct TlsFront::Network {
  void Listen() {
    acceptor.async_accept([this](Error error, tcp::socket socket) {
      if (error) return;
      std::make_shared<Tunnel>(std::move(socket), tls)->Open(port, connections);
      Listen();
    });
  }

  uint16_t port;
  asio::ssl::context tls{asio::ssl::context::tls_server};
  asio::io_context io{1};
  tcp::acceptor acceptor{io, {asio::ip::address_v4::loopback(), 0}};
  std::atomic<int> connections = 0;
  std::thread thread;
};

TlsFront::TlsFront(const loopback::Certificate& certificate, const std::string& service)
    : network(new Network{uint16_t(std::stoi(service.substr(service.rfind(':') + 1)))}) {
  network->tls.use_certificate(asio::buffer(certificate.certificate), asio::ssl::context::pem);
  network->tls.use_private_key(asio::buffer(certificate.key), asio::ssl::context::pem);
  SSL_CTX_set_alpn_select_cb(network->tls.native_handle(), GrantProtocol, nullptr);
  network->Listen();
  network->thread = std::thread([this] { network->io.run(); });
}

TlsFront::~TlsFront() {
  network->io.stop();
  network->thread.join();
}

std::string TlsFront::Address() const {
  return "localhost:" + std::to_string(network->acceptor.local_endpoint().port());
}

int TlsFront::Connections() const { return network->connections; }

}  // namespace support
