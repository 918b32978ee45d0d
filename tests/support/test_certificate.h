// Certificates made on the spot, for encrypted peers on the loopback interface.

#pragma once

#include <string>

namespace support {

struct TestCertificate {
  std::string certificate;  // PEM, signed by its own key: a client that trusts it trusts the peer
  std::string key;          // PEM
};

TestCertificate MakeCertificate(const std::string& host = "localhost");

}  // namespace support
