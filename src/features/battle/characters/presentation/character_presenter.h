// Connects each character that joins the field to the screen and the camera, and reacts to its deaths and revivals.
// Make it before the first character is created.

#pragma once

#include <functional>

#include "engine/rx/disposable.h"
#include "engine/scene/weak.h"
#include "features/battle/stage/variations/battle_variation_presenter.h"

namespace battle {

class BattleCamera;
class BattleCharacterData;
class BattleFieldData;
class CharacterSupplier;
class DropItemPresenter;

// What the rest of the battle does about a character. Any may be left empty.
struct CharacterReactions {
  std::function<void(const ControllerPtr&)> bindStatusViews =
      {};  // an ally's or an enemy's, unless the mode has its own
  std::function<void(const BattleCharacterData&)> bossDead = {};
  std::function<void(bool enter)> playMenuAnimation = {};              // the menus make way for a death's close-up
  std::function<void(uint32_t stageSequenceId)> stanbyBattleEnd = {};  // the wave's last enemy has died
  std::function<void()> playerDead = {};                               // the player's whole deck
};

class CharacterPresenter {
 public:
  CharacterPresenter(CharacterSupplier& supplier, BattleFieldData& field, BattleCamera& camera,
                     DropItemPresenter& drops, IBattleVariationPresenter& variation, BattleVariationOption option,
                     CharacterReactions reactions);
  ~CharacterPresenter();  // releases the characters, whose subscriptions call it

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
  std::shared_ptr<const void> alive = std::make_shared<int>();  // the camera may call back later
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
