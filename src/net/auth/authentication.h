// How the servers of guild wars know that a request comes from this client.

#pragma once

#include <string>
#include <string_view>

namespace net {

struct Authentication {
  static constexpr std::string_view SignatureHeaderKey = "X-Kelpa-Gvg-Key";
  // What this header holds for a request to `path`.
  static std::string CreateAPISignature(std::string_view path);
};

}  // namespace net
