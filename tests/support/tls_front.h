// Stands before a service on this machine and speaks TLS in its name.

#pragma once

#include <memory>
#include <string>

#include "loopback/certificate.h"

namespace support {

class TlsFront {
 public:
  // `service` as the plain service tells its address, with or without a scheme.
  TlsFront(const loopback::Certificate& certificate, const std::string& service);
  ~TlsFront();

  std::string Address() const;  // "localhost:PORT"
  int Connections() const;      // that have spoken TLS

 private:
  struct Network;
  std::unique_ptr<Network> network;
};

}  // namespace support
