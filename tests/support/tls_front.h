// Adds TLS to a service on this machine: it accepts encrypted connections and forwards them.

#pragma once

#include <memory>
#include <string>

#include "loopback/certificate.h"

namespace support {

class TlsFront {
 public:
  // `service` is the address of the service, with or without a scheme.
  TlsFront(const loopback::Certificate& certificate, const std::string& service);
  ~TlsFront();

  std::string Address() const;  // "localhost:PORT"
  int Connections() const;      // those that have finished a TLS handshake

 private:
  struct Network;
  std::unique_ptr<Network> network;
};

}  // namespace support
