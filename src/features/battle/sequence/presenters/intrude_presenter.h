// Shows a player who has joined the running battle, with a banner.

#pragma once

#include <memory>
#include <set>

#include "features/battle/flow/members/intrude_interactor.h"

namespace battle {

class BattleCamera;
class BattleCharacterController;
class BattleWaveTransitionEffect;
class CharacterSupplier;
class IntrudeMessageView;

class IntrudePresenter final : public IIntrudePresenter {
 public:
  // Stores references only, so all four objects must outlive the presenter.
  IntrudePresenter(const CharacterSupplier& supplier, const BattleWaveTransitionEffect& transition,
                   BattleCamera& camera, IntrudeMessageView& messageView)
      : supplier(supplier), transition(transition), camera(camera), messageView(messageView) {}

  void Join(int16_t id) override;

 private:
  const CharacterSupplier& supplier;
  const BattleWaveTransitionEffect& transition;
  BattleCamera& camera;
  IntrudeMessageView& messageView;
  // Ordered by control block instead of address, so the entry of a destroyed character stays a
  // valid key and can't match a new controller at the same address. Entries aren't removed.
  std::set<std::weak_ptr<BattleCharacterController>, std::owner_less<>> announced;
};

}  // namespace battle
