// The channel that the chat window has joined at the relay. Changes run one after another and to their end, whatever
// becomes of the window: the relay would otherwise keep channels that nobody sees.

#pragma once

#include <memory>
#include <string>

#include "net/chat/realtime_system.h"

namespace social {

class JoinedChannel {
 public:
  JoinedChannel();
  // Leaves private conversations: what is posted there while no window shows it is unread.
  ~JoinedChannel();

  // Leaves the one before; an empty name joins none. Does nothing if another is wanted by the time it is its turn.
  engine::Task<net::RelayError> ChangeAsync(const std::string& channel);

 private:
  struct State;
  static engine::Task<net::RelayError> ChangeInTurn(std::shared_ptr<State> state, std::string channel);

  const std::shared_ptr<State> state;
};

}  // namespace social
