// Certificates made on the spot, for encrypted peers on the loopback interface.

#pragma once

#include <string>

namespace loopback {

struct Certificate {
  std::string certificate;  // PEM, signed by its own key: a client that trusts it trusts the peer
  std::string key;          // PEM
};

Certificate MakeCertificate(const std::string& host = "localhost");

}  // namespace loopback
