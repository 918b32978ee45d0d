// Marks the player's targets on the characters.

#pragma once

#include <functional>

#include "features/battle/flow/input/player_target_selector.h"

namespace battle {

// A character that can be targeted.
class ITargetableCharacter {
 public:
  virtual ~ITargetableCharacter() = default;

  virtual void AimAt(ITargetableCharacter* target) = 0;  // null: looks straight ahead
  virtual void OnTargetedFromUser() = 0;
  virtual void OnUnTargetedFromUser() = 0;
};

// Returns null for a character that has left the stage.
using FindTargetable = std::function<ITargetableCharacter*(int16_t id)>;

class PlayerTargetPresenter final : public IPlayerTargetPresenter {
 public:
  explicit PlayerTargetPresenter(FindTargetable find) : find(std::move(find)) {}

  void Aim(int16_t from, int16_t to) override;
  void Target(int16_t id) override;
  void Untarget(int16_t id) override;

 private:
  FindTargetable find;
};

}  // namespace battle
