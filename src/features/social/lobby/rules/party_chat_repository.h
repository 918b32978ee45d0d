// Receives party lines from the party's chat channel and from events of its room.

#pragma once

#include "features/social/lobby/rules/chat_repository.h"

namespace social {

namespace party {
class PartySystem;
}

class ChatRepository final : public IChatRepository {
 public:
  explicit ChatRepository(party::PartySystem& client) : client(client) {}

  void SendMessage(const std::string& message) override;  // sends to all members, including the sender
  rx::Observable<Message> ObserveMessage() override;

 private:
  party::PartySystem& client;
};

}  // namespace social
