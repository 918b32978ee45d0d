// Party lines, whichever way they come: through the party's chat channel or as events of its room.

#pragma once

#include "features/social/lobby/rules/chat_repository.h"

namespace social {

namespace party {
class PartySystem;
}

class ChatRepository final : public IChatRepository {
 public:
  explicit ChatRepository(party::PartySystem& client) : client(client) {}

  void SendMessage(const std::string& message) override;  // to all members, the sender too
  rx::Observable<Message> ObserveMessage() override;

 private:
  party::PartySystem& client;
};

}  // namespace social
