// The exceptions of failed requests.

#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/errors.h"

namespace engine {
class HttpRequest;
}
namespace pcommon {
class Error;
}

namespace net {

// The HTTP request itself has failed.
struct WebRequestException : engine::Error {
  explicit WebRequestException(const engine::HttpRequest& request);
  WebRequestException(const std::string& message, int64_t level, int64_t code)
      : Error(message), level(level), code(code) {}

  int64_t level = 0;
  int64_t code = 0;
};

// A request to the API has failed. Contains the server's error, or one that the client has created.
struct ProtoRequestException : WebRequestException {
  ProtoRequestException(const engine::HttpRequest& request, std::shared_ptr<const pcommon::Error> error);

  std::shared_ptr<const pcommon::Error> error;
};

// A downloaded file can't be written.
struct FileSystemException : engine::Error {
  using Error::Error;
};

}  // namespace net
