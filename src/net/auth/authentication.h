// Signs requests to the guild war servers, so that these can verify the client.

#pragma once

#include <string>
#include <string_view>

namespace net {

struct Authentication {
  static constexpr std::string_view SignatureHeaderKey = "X-Kelpa-Gvg-Key";
  // Returns the value of this header for a request to `path`.
  static std::string CreateAPISignature(std::string_view path);
};

}  // namespace net
