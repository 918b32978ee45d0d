// Adds a player who joins the running battle: creates their deck, confirms it to the server, and shows it at the
// server's command.

#pragma once

#include <functional>
#include <set>
#include <vector>

#include "engine/task/task_owner.h"
#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {

class ActorInteractor;
class BrokerHolder;

class IIntrudePresenter {
 public:
  virtual ~IIntrudePresenter() = default;

  virtual void Join(int16_t id) = 0;
};

class IntrudeInteractor : private engine::TaskOwner {
 public:
  // Loads the figures of the deck and adds it to the field, hidden. The record outlives the task.
  using CreateAsync = std::function<engine::Task<>(DeckPtr, const realtime::messages::DeckResponse&, bool isAlly)>;

  IntrudeInteractor(int16_t playerCharacterId, CreateAsync create, const BrokerHolder& brokerHolder,
                    IIntrudePresenter& presenter, ActorInteractor& actorInteractor);
  ~IntrudeInteractor();

  const std::set<int16_t>& Requested() const { return requestCharacterIds; }  // decks that are being created
  // Returns when none of these decks is being created.
  engine::Task<> WaitForRequest(std::vector<int16_t> ids);

 private:
  engine::Task<> Accept(std::shared_ptr<const realtime::messages::DeckResponse> response);
  engine::Task<> Join(int16_t id);

  int16_t playerCharacterId;
  CreateAsync create;
  IIntrudePresenter& presenter;
  ActorInteractor& actorInteractor;
  std::set<int16_t> requestCharacterIds;
};

}  // namespace battle
