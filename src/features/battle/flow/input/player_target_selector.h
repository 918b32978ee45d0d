// The ally and the enemy that the player targets. A tap is sent to the server. Its echo sets the target, or clears it
// if it is the current one.

#pragma once

#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {

class BattleFieldData;
class InputInteractable;

class IPlayerTargetPresenter {
 public:
  virtual ~IPlayerTargetPresenter() = default;

  virtual void Aim(int16_t from, int16_t to) = 0;  // `to` is 0 for no target
  virtual void Target(int16_t id) = 0;
  virtual void Untarget(int16_t id) = 0;
};

class PlayerTargetSelector {
 public:
  // Uses the first deck of the stream. Before that, all functions throw InvalidOperation.
  PlayerTargetSelector(const BattleFieldData& field, const InputInteractable& inputInteractable,
                       const rx::Observable<DeckPtr>& characterSupply, IPlayerTargetPresenter& presenter);

  rx::Disposable SubscribeTargetTapped(const rx::Observable<DeckPtr>& taps);
  // Sets the server's targets after a midway join or a resume.
  void Resume(int16_t allyTargetId, int16_t enemyTargetId);

 private:
  BattleDeckData& PlayerDeck() const;
  void Bind(const DeckPtr& deck);
  bool CanSelect(const BattleDeckData& target) const;
  void Select(int16_t id);
  void MoveMarker(int16_t previous, int16_t current);

  const BattleFieldData& field;
  IPlayerTargetPresenter& presenter;
  DeckPtr playerDeck;
  rx::Subject<DeckPtr> tapped;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
