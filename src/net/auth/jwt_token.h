// The session token from the server, a JSON Web Token. Never log its text.

#pragma once

#include <cstdint>
#include <string>

namespace net {

class JwtToken {
 public:
  struct Payload {
    int64_t exp = 0;  // Unix seconds
    // Compares with the device's clock.
    bool IsExpired() const;
  };

  explicit JwtToken(std::string token);
  // An unreadable token is treated as expired.
  Payload DecodePayload() const;

 private:
  std::string token;
};

}  // namespace net
