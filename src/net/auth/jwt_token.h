// The session token that the server gives out: a JSON Web Token. Its text never goes into a log.

#pragma once

#include <cstdint>
#include <string>

namespace net {

class JwtToken {
 public:
  struct Payload {
    int64_t exp = 0;  // Unix seconds
    // By the device's clock.
    bool IsExpired() const;
  };

  explicit JwtToken(std::string token);
  // A token that can't be read counts as one that has expired.
  Payload DecodePayload() const;

 private:
  std::string token;
};

}  // namespace net
