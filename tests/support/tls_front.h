// Adds TLS to a service on this machine: it accepts encrypted connections and forwards them.

#pragma once

#include <chrono>
#include <memory>
#include <optional>
#include <string>

#include "loopback/certificate.h"

namespace support {

class TlsFront {
 public:
  // `service` is the address of the service, with or without a scheme. Streams of a gRPC service that are silent for
  // longer than `patience` are ended, as by common proxies; their connection stays.
  TlsFront(const loopback::Certificate& certificate, const std::string& service,
           std::optional<std::chrono::milliseconds> patience = {});
  ~TlsFront();

  std::string Address() const;  // "127.0.0.1:PORT"
  int Connections() const;      // those that have finished a TLS handshake
  int EndedStreams() const;

 private:
  struct Network;
  std::unique_ptr<Network> network;
};

}  // namespace support
