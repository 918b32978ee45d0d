/*
 * Carries binary frames between the realtime client and a service over a web socket. The address
 * is first made into a URL, whose scheme decides whether the link connects at all. The socket's
 * callbacks put frames and state changes into a mailbox, and the link's methods read them from
 * there, so Receive never touches the socket.
 */
#include "realtime/service/web_socket_link.h"

#include "engine/log.h"
#include "engine/net/url.h"
#include "engine/net/web_socket.h"
#include "realtime/service/mailbox.h"
#include "realtime/service/session_privacy.h"

namespace realtime {
namespace {

class WebSocketLink : public Link {
 public:
  explicit WebSocketLink(const std::string& url) : socket(url, Events(mailbox, url)) {
    // The prefix test relies on the lower-case scheme that WebSocketUrl writes. A refused link
    // starts as closed, so its Send returns false.
    if (MaySendSession(url, url.starts_with("wss://")))
      socket.Connect();
    else
      mailbox->SetState(LinkState::Closed);
  }

  LinkState State() const override { return mailbox->State(); }
  bool Send(std::string frame) override {
    if (State() == LinkState::Closed) return false;
    socket.Send(std::move(frame));
    return true;
  }
  std::optional<std::string> Receive() override { return mailbox->Take(); }

 private:
  static engine::WebSocketEvents Events(const std::shared_ptr<Mailbox>& mailbox, const std::string& url) {
    engine::WebSocketEvents events;
    events.onOpen = [mailbox] { mailbox->SetState(LinkState::Open); };
    events.onMessage = [mailbox](engine::WebSocketMessage kind, std::string_view frame) {
      // Text messages are dropped; only binary ones count as frames.
      if (kind == engine::WebSocketMessage::Binary) mailbox->Put(std::string(frame));
    };
    // An error is only logged. The state changes to closed in onClose.
    events.onError = [url](const std::string& reason) {
      engine::LogWarning("The connection to " + url + " failed: " + reason);
    };
    events.onClose = [mailbox](int, const std::string&) { mailbox->SetState(LinkState::Closed); };
    return events;
  }

  // Must stay declared before `socket`: members are initialized in this order, and the socket's
  // callbacks copy this pointer. Their copies keep the mailbox alive for as long as the callbacks
  // exist.
  std::shared_ptr<Mailbox> mailbox = std::make_shared<Mailbox>();
  engine::WebSocket socket;
};

}  // namespace

std::string WebSocketUrl(const ServiceAddress& address) {
  const auto [scheme, rest] = engine::SplitAddress(address.host);
  const bool isPlain = scheme.empty() ? engine::IsLoopback(rest) : scheme == "ws" || scheme == "http";
  const std::string host(rest.substr(0, rest.find('/'))), path(rest.substr(host.size()));
  const bool hasPort = host.find(':', host.find(']') + 1) != std::string::npos;  // "[::1]" has none
  return (isPlain ? "ws://" : "wss://") + host + (hasPort ? "" : ":" + std::to_string(address.port)) + path;
}

std::unique_ptr<Link> LinkOverWebSocket(const ServiceAddress& address) {
  return std::make_unique<WebSocketLink>(WebSocketUrl(address));
}

}  // namespace realtime
