/*
 * Leads from a chat user to an actor number and from there to a deck id. The two maps are separate
 * because their sources differ: the players in the room and the server's decks. Room events set
 * the deck's isAI through the second map, and chat messages pass through both to the balloon
 * callback. Decks are looked up on the field at each use, so an entry may exist before its deck
 * does.
 */
#include "features/battle/flow/members/actor_interactor.h"

#include "engine/log.h"
#include "engine/text/blank.h"
#include "engine/text/format.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "realtime/service/realtime_client.h"
#include "zuzoderaz/chat.pb.h"

namespace battle {

ActorInteractor::ActorInteractor(const realtime::messages::BattleEnterResponse& response, const BattleFieldData& field,
                                 social::IChatRepository& chatRepository, SetBalloonMessage setBalloonMessage)
    : field(field), setBalloonMessage(std::move(setBalloonMessage)) {
  // Fills the maps before the subscriptions start, so that the first events can find their actors.
  Follow(response);
  const auto& client = realtime::RealtimeClient::Current();
  subscriptions << client.roomEvent.playerLeftRoom.Subscribe([this](const auto& player) { OnLeft(player); });
  subscriptions << client.roomEvent.playerEnteredRoom.Subscribe([this](const auto& player) { OnEntered(player); });
  subscriptions << chatRepository.ObserveMessage().Subscribe([this](const auto& message) { OnMessage(*message); });
}

void ActorInteractor::Follow(const realtime::messages::BattleEnterResponse& response) {
  for (const auto& team : response.teams) {
    // The decks must be entered before the players are handled, because SetAI finds a deck only
    // through `actorAndCharacter`.
    for (const auto& deck : team) Intrude(deck);
  }
  const auto* const room = realtime::RealtimeClient::Current().CurrentRoom();
  if (!room) return;
  for (const auto& player : room->players) {
    playerAndActor[player.userId] = player.actorNr;
    SetAI(player.actorNr, player.isInactive);
  }
}

void ActorInteractor::Intrude(const realtime::messages::DeckResponse& deck) {
  // Actor 3 with deck 12 is stored as 3 to 12. A deck with actor number 0 gets no entry, so room
  // events and chat never reach it.
  if (deck.actorNr != 0) actorAndCharacter[deck.actorNr] = deck.id;
}

void ActorInteractor::OnEntered(const realtime::Player& player) {
  SetAI(player.actorNr, false);
  playerAndActor[player.userId] = player.actorNr;
}

void ActorInteractor::OnLeft(const realtime::Player& player) {
  // An inactive player keeps the entry, so OnEntered can end the AI play on their return. For
  // others the entry goes, and a later message from them stops at the warning about the actor.
  if (player.isInactive) return SetAI(player.actorNr, true);
  actorAndCharacter.erase(player.actorNr);
}

void ActorInteractor::SetAI(int32_t actorNr, bool isAI) const {
  if (!actorAndCharacter.contains(actorNr)) return;
  // Without the deck on the field the change is dropped here; a later Follow reads the player's
  // state again.
  if (const auto deck = field.FindDeck(actorAndCharacter.at(actorNr))) deck->isAI = isAI;
}

void ActorInteractor::OnMessage(const zuzoderaz::ChatMessage& message) const {
  using engine::Format;
  using engine::LogWarning;
  if (engine::IsBlank(message.message())) return;
  // The message carries a numeric id, but the map is keyed by the room's text ids.
  const std::string userId = std::to_string(message.uid());
  if (!playerAndActor.contains(userId)) return LogWarning(Format("Player not found. PlayerId:{0}.", userId));
  const int32_t actorNr = playerAndActor.at(userId);
  if (!actorAndCharacter.contains(actorNr)) {
    return LogWarning(Format("Actor not found. PlayerId:{0} ActorNr:{1}.", userId, actorNr));
  }
  const int16_t deckId = actorAndCharacter.at(actorNr);
  if (!field.FindDeck(deckId)) {
    return LogWarning(
        Format("Character not found. PlayerId:{0} ActorNr:{1} CharacterId:{2}.", userId, actorNr, deckId));
  }
  setBalloonMessage(deckId, message.message());
}

}  // namespace battle
