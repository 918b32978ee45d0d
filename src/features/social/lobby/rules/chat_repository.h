// The chat lines of party members, in the lobby and in battle.

#pragma once

#include <memory>
#include <string>

#include "engine/rx/observable.h"

namespace zuzoderaz {
class ChatMessage;
}

namespace social {

class IChatRepository {
 public:
  using Message = std::shared_ptr<const zuzoderaz::ChatMessage>;
  virtual ~IChatRepository() = default;

  // Ignores blank lines, and all lines outside a party room.
  virtual void SendMessage(const std::string& message) = 0;
  virtual rx::Observable<Message> ObserveMessage() = 0;
};

// For battles without a party chat.
class NeverChatRepository final : public IChatRepository {
 public:
  void SendMessage(const std::string&) override {}
  rx::Observable<Message> ObserveMessage() override { return {}; }
};

}  // namespace social
