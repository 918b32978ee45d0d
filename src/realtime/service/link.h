// A line between a client and the realtime service that carries frames of bytes, in order.

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace realtime {

enum class TransportProtocol : uint8_t { Udp = 0, Tcp = 4 };

enum class LinkState : uint8_t { Opening, Open, Closed };

// Destroying either end hangs up; what arrived before that can still be received.
class Link {
 public:
  virtual ~Link() = default;
  virtual LinkState State() const = 0;
  virtual bool Send(std::string frame) = 0;
  virtual std::optional<std::string> Receive() = 0;
};

struct ServiceAddress {
  std::string host;  // may name a port of its own, as services on this machine do, and a scheme
  uint16_t port = 0;
  TransportProtocol protocol{};
};
using OpenLink = std::function<std::unique_ptr<Link>(const ServiceAddress& address)>;

}  // namespace realtime
