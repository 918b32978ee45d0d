// Connects the players in the room with their decks: the server plays for disconnected players, and chat messages
// appear above their sender.

#pragma once

#include <functional>
#include <map>
#include <string>

#include "features/social/lobby/rules/chat_repository.h"
#include "realtime/messages/battle_enter_response.h"
#include "realtime/service/room.h"

namespace battle {

class BattleFieldData;

class ActorInteractor {
 public:
  // Only called for decks on the field.
  using SetBalloonMessage = std::function<void(int16_t deckId, const std::string& text)>;

  ActorInteractor(const realtime::messages::BattleEnterResponse& response, const BattleFieldData& field,
                  social::IChatRepository& chatRepository, SetBalloonMessage setBalloonMessage);

  // Applies changes that the client has missed while it was disconnected or was loading the decks.
  void Follow(const realtime::messages::BattleEnterResponse& response);
  void Intrude(const realtime::messages::DeckResponse& deck);

 private:
  void OnEntered(const realtime::Player& player);
  void OnLeft(const realtime::Player& player);
  void OnMessage(const zuzoderaz::ChatMessage& message) const;
  void SetAI(int32_t actorNr, bool isAI) const;

  const BattleFieldData& field;
  SetBalloonMessage setBalloonMessage;
  std::map<int32_t, int16_t> actorAndCharacter;
  std::map<std::string, int32_t> playerAndActor;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
