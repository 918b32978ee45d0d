// The exception with which a handler refuses a request. Nothing that the handler has changed is kept.

#pragma once

#include <string>

#include "engine/errors.h"
#include "engine/text/names.h"
#include "net/errors/api_error_code.h"
#include "net/errors/proto_error.h"

namespace world {

struct Refusal : engine::Error {
  using Level = net::ProtoError::Level;
  // For requests that a correct client doesn't send. The client shows a general message.
  static constexpr int64_t kInvalidRequest = 400;
  static constexpr int64_t kMovedAway = 410;  // the account was moved to another device
  static constexpr int64_t kNotSaved = 507;   // the world's disk is full, or can't be written

  explicit Refusal(const std::string& why, int64_t code = kInvalidRequest, Level level = Level::NotifyOnly)
      : Error(why), code(code), level(level) {}

  int64_t code;
  Level level;
  bool isInReply = false;
};

// Refuses with a code, whose text the client shows.
[[noreturn]] inline void Refuse(net::ApiErrorCode::Code code) {
  throw Refusal("refused with code " + std::to_string(code), code);
}

// Refuses requests whose sender reads `reply->error()`: the request succeeds, and the reply has only an error.
[[noreturn]] inline void RefuseInReply(net::ApiErrorCode::Code code) {
  Refusal refusal("refused with code " + std::to_string(code), code);
  refusal.isInReply = true;
  throw refusal;
}

// Refuses unless the condition holds. `otherwise` is the reason in the log.
inline void Require(bool condition, const std::string& otherwise) {
  if (!condition) throw Refusal(otherwise);
}

// Returns the master row that a request names, or refuses: Existing(master::Find<pmaster::Item>(id)).
template <class Pointer>
const auto& Existing(const Pointer& row) {
  if (!row) throw Refusal("there is no such row of " + engine::TypeName<std::remove_cvref_t<decltype(*row)>>());
  return *row;
}

// Returns a row of the player's stored table, or refuses: Owned(*data.mutable_rune(), id).
template <class Table, class Key>
auto& Owned(Table& table, const Key& key) {
  const auto found = table.mutable_list()->find(key);
  Require(found != table.mutable_list()->end(), "the player has no such row in " + table.GetTypeName());
  return found->second;
}

}  // namespace world
