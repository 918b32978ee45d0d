// How a handler says no. Nothing that it changed is kept.

#pragma once

#include <string>

#include "engine/errors.h"
#include "net/errors/api_error_code.h"
#include "net/errors/proto_error.h"

namespace world {

struct Refusal : engine::Error {
  using Level = net::ProtoError::Level;
  // For requests that the client should not have sent. It shows its general message.
  static constexpr int64_t kInvalidRequest = 400;
  static constexpr int64_t kNotSaved = 507;  // the world's disk is full, or can't be written

  explicit Refusal(const std::string& why, int64_t code = kInvalidRequest, Level level = Level::NotifyOnly)
      : Error(why), code(code), level(level) {}

  int64_t code;
  Level level;
  bool isInReply = false;
};

// The client shows the text of the code.
[[noreturn]] inline void Refuse(net::ApiErrorCode::Code code) {
  throw Refusal("refused with code " + std::to_string(code), code);
}

// For callers that look at `reply->error()`: the request succeeds, and the reply holds nothing but the error.
[[noreturn]] inline void RefuseInReply(net::ApiErrorCode::Code code) {
  Refusal refusal("refused with code " + std::to_string(code), code);
  refusal.isInReply = true;
  throw refusal;
}

// `otherwise` goes to the log.
inline void Require(bool condition, const std::string& otherwise) {
  if (!condition) throw Refusal(otherwise);
}

// The master row that a request names: Existing(master::Find<pmaster::Item>(id)).
template <class Pointer>
const auto& Existing(const Pointer& row) {
  Require(static_cast<bool>(row), "there is no such master row");
  return *row;
}

// The player's row of a stored table: Owned(*data.mutable_rune(), id).
template <class Table, class Key>
auto& Owned(Table& table, const Key& key) {
  const auto found = table.mutable_list()->find(key);
  Require(found != table.mutable_list()->end(), "the player has no such row in " + table.GetTypeName());
  return found->second;
}

}  // namespace world
