// The relay server's reply to a request: a record, an error, or neither if the request has no result.

#pragma once

#include <memory>

#include "zuzoderaz/chat.pb.h"

namespace realtime {

template <class T>
struct AsyncReply {
  std::shared_ptr<const T> result;
  std::shared_ptr<const zuzoderaz::Error> error;

  bool HasResult() const { return result != nullptr; }
  bool HasError() const { return error != nullptr; }
};

}  // namespace realtime
