#include "engine/net/connector.h"

#include <curl/curl.h>
#include <fcntl.h>

#include <cstdlib>
#include <vector>

#include "engine/errors.h"
#include "engine/net/trust.h"
#include "engine/net/url.h"

namespace engine {
namespace {

// Returns the proxy that the environment names; empty for none. The library would choose the one for "https://" only if
// it also encrypted the connection.
std::string FindProxy(bool isEncrypted) {
  const auto names = isEncrypted ? std::vector{"https_proxy", "HTTPS_PROXY", "all_proxy", "ALL_PROXY"}
                                 : std::vector{"http_proxy", "all_proxy", "ALL_PROXY"};
  for (const auto* name : names) {
    if (const auto* proxy = std::getenv(name); proxy && *proxy) return proxy;
  }
  return {};
}

}  // namespace

struct Connector::Transfer {
  Transfer() { curl_multi_add_handle(multi, easy); }
  ~Transfer() {
    curl_multi_remove_handle(multi, easy);
    curl_easy_cleanup(easy);
    curl_multi_cleanup(multi);
  }

  std::string proxy;
  CURL* const easy = curl_easy_init();
  CURLM* const multi = curl_multi_init();
  char error[CURL_ERROR_SIZE] = "";
};

Connector::Connector(const std::string& host, const std::string& port, bool isEncrypted) : transfer(new Transfer) {
  const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(transfer->easy, option, value); };
  set(CURLOPT_URL, ("http://" + host + ':' + port).c_str());
  set(CURLOPT_CONNECT_ONLY, 1L);
  set(CURLOPT_HTTPPROXYTUNNEL, 1L);
  transfer->proxy = FindProxy(isEncrypted);
  set(CURLOPT_PROXY, transfer->proxy.c_str());
  if (const auto authorities = TrustedAuthorities(); !authorities.empty())
    set(CURLOPT_PROXY_CAINFO, authorities.c_str());
  if (IsLoopback(host)) set(CURLOPT_NOPROXY, "*");
  set(CURLOPT_ERRORBUFFER, transfer->error);
  set(CURLOPT_CONNECTTIMEOUT, 20L);  // an address that doesn't answer gets half of it before the next is tried
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_QUICK_EXIT, 1L);  // doesn't wait for a pending name look-up
}

Connector::~Connector() = default;

std::optional<int> Connector::Poll() {
  int running = 0, left = 0;
  curl_multi_perform(transfer->multi, &running);
  const auto* const end = curl_multi_info_read(transfer->multi, &left);
  if (!end) return std::nullopt;
  if (end->data.result != CURLE_OK)
    throw Error(*transfer->error ? transfer->error : curl_easy_strerror(end->data.result));
  // If the proxy's own connection is encrypted, only the library could use the socket.
  long proxyAnswer = 0;  // none if the connection is direct
  curl_easy_getinfo(transfer->easy, CURLINFO_HTTP_CONNECTCODE, &proxyAnswer);
  if (proxyAnswer != 0 && transfer->proxy.starts_with("https://"))
    throw Error("Web sockets can't use an encrypted proxy. Set https_proxy to its http:// address.");
  curl_socket_t socket = CURL_SOCKET_BAD;
  curl_easy_getinfo(transfer->easy, CURLINFO_ACTIVESOCKET, &socket);
  return fcntl(socket, F_DUPFD_CLOEXEC, 0);  // the library closes its own
}

}  // namespace engine
