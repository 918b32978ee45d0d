/*
 * Handles a newcomer in two tasks that server events start independently: Accept creates the deck
 * and Join shows it. They meet in `requestCharacterIds`, which holds an id while Accept is working
 * on it. Join waits until the id is gone, so the order in which the events arrive does not matter
 * once the request is known.
 */
#include "features/battle/flow/members/intrude_interactor.h"

#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "features/battle/flow/members/actor_interactor.h"
#include "features/battle/flow/routine/broker_holder.h"
#include "features/battle/state/rules/server/battle_events.h"
#include "features/battle/state/rules/server/deck_data_creator.h"
#include "features/battle/state/rules/team_data.h"

namespace battle {

IntrudeInteractor::IntrudeInteractor(int16_t playerCharacterId, CreateAsync create, const BrokerHolder& brokerHolder,
                                     IIntrudePresenter& presenter, ActorInteractor& actorInteractor)
    : playerCharacterId(playerCharacterId),
      create(std::move(create)),
      presenter(presenter),
      actorInteractor(actorInteractor) {
  subscriptions << brokerHolder.ObserveIntrudeRequest().Subscribe([this](const auto& deck) { Run(Accept(deck)); });
  subscriptions << ObserveBattleEvent<int16_t>(realtime::EvCode::IntrudeJoin).Subscribe([this](int16_t id) {
    Run(Join(id));
  });
}

// Cancels the tasks first, because their guards use other members.
IntrudeInteractor::~IntrudeInteractor() { subscriptions.Dispose(); }

engine::Task<> IntrudeInteractor::Accept(std::shared_ptr<const realtime::messages::DeckResponse> response) {
  const int16_t id = response->id;
  // The insertion fails if the deck is already being created. This return stands before the guard,
  // so a repeated request cannot erase the entry of the first one.
  if (!requestCharacterIds.insert(id).second) {
    engine::LogWarning(engine::Format("Deck {0} asked to join twice.", id));
    co_return;
  }
  // Erases the id on every way out, also after an exception or a cancellation. Otherwise Join
  // would wait for it without end.
  const rx::Guard pending([this, id] { requestCharacterIds.erase(id); });
  actorInteractor.Intrude(*response);
  const bool isAlly = TeamData::IsSameTeam(id, playerCharacterId);
  co_await create(DeckDataCreator::Create(*response, isAlly, id == playerCharacterId, false), *response, isAlly);
  // Reached only if `create` ended without an exception, so a client that could not load the deck
  // does not confirm it.
  if (!realtime::RaiseEvent::SendOthers(realtime::EvCode::IntrudeAccept, id)) {
    engine::LogError(engine::Format("Failed to accept ID:{0}", id));
  }
}

// The server may let the newcomer join before this client has loaded their deck.
engine::Task<> IntrudeInteractor::Join(int16_t id) {
  // An id that is not in the set, whether finished or not requested, passes without a wait.
  co_await WaitForRequest({id});
  presenter.Join(id);
}

engine::Task<> IntrudeInteractor::WaitForRequest(std::vector<int16_t> ids) {
  // Waits in turn: for {3, 7} first until 3 is gone, then 7. If 7 finished earlier, its wait ends
  // at once.
  for (const int16_t id : ids) co_await engine::Until([this, id] { return !requestCharacterIds.contains(id); });
}

}  // namespace battle
