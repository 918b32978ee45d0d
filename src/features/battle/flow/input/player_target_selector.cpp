/*
 * Keeps the player's ally and enemy targets and shows them through the presenter. A tap passes
 * through `tapped`, is checked and goes out as a deck id; the event that comes back reaches
 * Select, which writes the target. The observers set up in Bind then move the marker, so Select
 * and Resume make no presenter calls themselves. An id of 0 means no target.
 */
#include "features/battle/flow/input/player_target_selector.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/battle/flow/input/battle_sounds.h"
#include "features/battle/flow/input/input_interactable.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "features/battle/state/rules/server/battle_events.h"

namespace battle {

PlayerTargetSelector::PlayerTargetSelector(const BattleFieldData& field, const InputInteractable& inputInteractable,
                                           const rx::Observable<DeckPtr>& characterSupply,
                                           IPlayerTargetPresenter& presenter)
    : field(field), presenter(presenter) {
  subscriptions << characterSupply.First().Subscribe([this](const DeckPtr& deck) { Bind(deck); });
  // Holds `inputInteractable` by reference, so that object must outlive the subscription. When
  // commands are not accepted, the tap is dropped before CanSelect needs the player's deck.
  subscriptions << tapped.Subscribe([this, &inputInteractable](const DeckPtr& deck) {
    if (inputInteractable.IsEnabled() && CanSelect(*deck)) {
      realtime::RaiseEvent::SendSelf(realtime::EvCode::TargetInput, deck->id);
    }
  });
  subscriptions << ObserveBattleEvent<int16_t>(realtime::EvCode::TargetInput).Subscribe([this](int16_t id) {
    Select(id);
  });
}

rx::Disposable PlayerTargetSelector::SubscribeTargetTapped(const rx::Observable<DeckPtr>& taps) {
  // Captures the subject instead of `this`, so the lambda holds no pointer to the selector.
  return taps.Subscribe([to = tapped](const DeckPtr& deck) { to.OnNext(deck); });
}

void PlayerTargetSelector::Resume(int16_t allyTargetId, int16_t enemyTargetId) {
  auto& target = PlayerDeck().target;
  const auto enemy = field.FindDeck(enemyTargetId);
  // An ally only has to be on the field, while an enemy deck must also have a character who is
  // neither dead nor stone. A target that does not qualify becomes 0.
  target.allyId = field.FindDeck(allyTargetId) ? allyTargetId : int16_t{0};
  target.enemyId = enemy && !enemy->IsAllDeadOrStone() ? enemyTargetId : int16_t{0};
}

BattleDeckData& PlayerTargetSelector::PlayerDeck() const {
  if (!playerDeck) throw engine::InvalidOperation("Player not initialized.");
  return *playerDeck;
}

void PlayerTargetSelector::Bind(const DeckPtr& deck) {
  if (!deck) throw engine::ArgumentNull("data");
  playerDeck = deck;
  // Pairwise supplies the old and the new id. A change from 5 to 7 aims at 7, removes the marker
  // from 5 and sets it on 7.
  subscriptions << deck->target.enemyId.Observe().Pairwise().Subscribe([this](const auto& change) {
    presenter.Aim(playerDeck->id, change.second);
    MoveMarker(change.first, change.second);
  });
  subscriptions << deck->target.allyId.Observe().Pairwise().Subscribe(
      [this](const auto& change) { MoveMarker(change.first, change.second); });

  for (const auto& character : deck->characters) {
    // Death and both kinds of stone can put the last fighting character out of action, so each of
    // them triggers the check of the whole deck.
    const auto fallen = character->hp.ObserveDeath()
                            .Merge(character->ailment.ObserveAdd(proto::StatusAilment::Stone))
                            .Merge(character->ailment.ObserveAdd(proto::StatusAilment::TimedStone));
    subscriptions << fallen.Subscribe([this](rx::Unit) {
      if (playerDeck->IsAllDeadOrStone()) playerDeck->target.Reset();
    });
  }
}

bool PlayerTargetSelector::CanSelect(const BattleDeckData& target) const {
  const auto& own = PlayerDeck().ActiveCharacter();
  if (target.types.isGimick) return false;
  // Comes before the checks of HP and stone, so an ally can be chosen even if either side's active
  // character is dead. PlayerDeck above has already ruled out a null `playerDeck`.
  if (TeamData::IsSameTeam(playerDeck->id, target.id)) return true;
  return !target.ActiveCharacter().IsDead() && !own.hp.IsEmpty() && !own.ailment.IsStone();
}

void PlayerTargetSelector::Select(int16_t id) {
  auto& deck = PlayerDeck();
  if (!field.FindDeck(id)) return engine::LogWarning(engine::Format("Invalid target character id : {0}.", id));
  PlaySound(InputSound::Target);
  auto& chosen = TeamData::IsSameTeam(deck.id, id) ? deck.target.allyId : deck.target.enemyId;
  // With 5 chosen, an echo of 5 gives 0 and an echo of 7 gives 7. The target on the other side is
  // not touched.
  chosen = chosen.Value() == id ? int16_t{0} : id;
}

void PlayerTargetSelector::MoveMarker(int16_t previous, int16_t current) {
  if (previous != 0) presenter.Untarget(previous);
  if (current != 0) presenter.Target(current);
}

}  // namespace battle
