// A connection that transmits binary frames in order, between a client and the realtime service.

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace realtime {

enum class TransportProtocol : uint8_t { Udp = 0, Tcp = 4 };

enum class LinkState : uint8_t { Opening, Open, Closed };

// Destroying either end closes the link; frames that arrived before can still be received.
class Link {
 public:
  virtual ~Link() = default;
  virtual LinkState State() const = 0;
  virtual bool Send(std::string frame) = 0;
  virtual std::optional<std::string> Receive() = 0;
  // For services whose client has logged in: a host closes links without a login after a while.
  virtual void Keep() {}
};

struct ServiceAddress {
  std::string host;  // may include a scheme and a port, as for services on this machine
  uint16_t port = 0;
  TransportProtocol protocol{};
};
using OpenLink = std::function<std::unique_ptr<Link>(const ServiceAddress& address)>;

}  // namespace realtime
