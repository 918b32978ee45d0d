// The relay's answer to a request: a record, an error, or neither where there is nothing to say.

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
