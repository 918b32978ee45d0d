#include "net/errors/api_error_code.h"

#include "pcommon/common.pb.h"

namespace net {

ApiErrorCode::Code ApiErrorCode::Get(const pcommon::Error& error) {
  return static_cast<Code>(static_cast<int32_t>(error.code()));
}

}  // namespace net
