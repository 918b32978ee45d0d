// Party lines, whichever way they come: through the party's chat channel or as events of its room.

#pragma once

#include "engine/rx/observable.h"
#include "features/social/lobby/rules/chat_repository.h"

namespace LumoParty {
class PartyResponse;
class RaiseEvent;
}  // namespace LumoParty

namespace social {

// What chatting needs of the party client.
class IPartyEvents {
 public:
  using Notice = std::shared_ptr<const LumoParty::PartyResponse>;

  virtual ~IPartyEvents() = default;
  virtual bool IsInRoom() const = 0;
  virtual void RaiseEvent(const LumoParty::RaiseEvent& event) = 0;  // nobody waits for the answer
  virtual rx::Observable<Notice> ObserveRaiseEvent() const = 0;
};

class ChatRepository final : public IChatRepository {
 public:
  static constexpr int kChatEventCode = 2;

  explicit ChatRepository(IPartyEvents& party) : party(party) {}

  void SendMessage(const std::string& message) override;  // to all members, the sender too
  rx::Observable<Message> ObserveMessage() override;

 private:
  IPartyEvents& party;
};

}  // namespace social
