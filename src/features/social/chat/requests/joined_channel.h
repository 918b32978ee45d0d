// The channel that the chat window has joined at the relay. Changes run one after another and aren't cancelled with the
// window: otherwise the relay would keep channels that no window shows.

#pragma once

#include <memory>
#include <string>

#include "net/chat/realtime_system.h"

namespace social {

class JoinedChannel {
 public:
  JoinedChannel();
  // Leaves a private conversation, so that posts count as unread while no window shows it.
  ~JoinedChannel();

  // Leaves the last channel and joins this one; an empty name joins none. Does nothing if a later call wants another
  // channel.
  engine::Task<net::RelayError> ChangeAsync(const std::string& channel);

 private:
  struct State;
  static engine::Task<net::RelayError> ChangeInTurn(std::shared_ptr<State> state, std::string channel);

  const std::shared_ptr<State> state;
};

}  // namespace social
