// Makes self-signed certificates for encrypted servers on the loopback interface.

#pragma once

#include <string>

namespace loopback {

struct Certificate {
  std::string certificate;  // PEM; a client that trusts it trusts the server
  std::string key;          // PEM
};

// `host` is a name or an address in numbers.
Certificate MakeCertificate(const std::string& host = "127.0.0.1");

}  // namespace loopback
