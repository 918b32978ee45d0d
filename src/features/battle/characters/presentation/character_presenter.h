// Connects each new character to the screen and the camera, and handles its deaths and revivals. Create it before the
// first character.

#pragma once

#include <functional>

#include "engine/rx/disposable.h"
#include "engine/scene/weak.h"
#include "features/battle/stage/variations/battle_variation_presenter.h"

namespace battle {

class BattleCamera;
class BattleCharacterData;
class BattleDeckData;
class BattleFieldData;
class CharacterSupplier;
class DropItemPresenter;

// Callbacks to other parts of the battle. Each may be empty.
struct CharacterReactions {
  std::function<void(const ControllerPtr&)> bindStatusViews =
      {};  // binds an ally or enemy for which the variation has no view
  std::function<void(const BattleCharacterData&)> bossDead = {};
  std::function<void(bool enter)> playMenuAnimation = {};              // hides the menus during the close-up of a death
  std::function<void(uint32_t stageSequenceId)> stanbyBattleEnd = {};  // called when the last enemy of a wave has died
  std::function<void()> playerDead = {};                               // called when the player's whole deck has died
};

class CharacterPresenter {
 public:
  CharacterPresenter(CharacterSupplier& supplier, BattleFieldData& field, BattleCamera& camera,
                     DropItemPresenter& drops, IBattleVariationPresenter& variation, BattleVariationOption option,
                     CharacterReactions reactions);
  ~CharacterPresenter();  // releases the characters, because their subscriptions refer to this object

 private:
  void OnAdded(const ControllerPtr& controller);
  void BindViews(const ControllerPtr& controller);
  void WatchLife(BattleCharacterController& controller, BattleCharacterData& data);
  void OnRemoved(const BattleCharacterController& controller);
  void OnDeath(BattleCharacterController& controller, BattleCharacterData& data);
  void OnRevival(BattleCharacterController& controller, BattleCharacterData& data);
  void SlowEverybody();
  void ReleaseTargetsOn(int16_t id) const;
  void ShowVanishCamera(const ControllerPtr& controller);
  void SetInformationVisible(bool visible) const;
  bool WinsWave(const BattleDeckData& dead);
  bool IsOnPlayersTeam(int16_t id) const;
  bool AreAllEnemiesDead() const;

  CharacterSupplier& supplier;
  BattleFieldData& field;
  engine::Weak<BattleCamera> camera;
  DropItemPresenter& drops;
  IBattleVariationPresenter& variation;
  BattleVariationOption option;
  CharacterReactions reactions;
  int lastWonWave = 0;
  std::shared_ptr<const void> alive = std::make_shared<int>();  // camera callbacks check whether it expired
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
