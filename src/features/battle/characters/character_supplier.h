// The registry of the characters on the field by deck id. Adding a character also adds its deck to its team.

#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/checked.h"
#include "engine/rx/subject.h"
#include "features/battle/flow/stage/stage_effect_interactor.h"

namespace battle {

class BattleCharacterController;
class TeamData;
using ControllerPtr = std::shared_ptr<BattleCharacterController>;

class CharacterSupplier final : public ICutinModels {
 public:
  CharacterSupplier(BattleFieldData& field, int16_t playerCharacterId)
      : field(field), playerCharacterId(playerCharacterId) {}
  ~CharacterSupplier() override { ReleaseAll(); }

  // Throws without a change if the id is taken, if there is a player already, or if the player has another id.
  void Add(const ControllerPtr& controller);
  bool Remove(int16_t id);  // throws ArgumentError for an unknown id
  // Destroys all models. Call it at the battle's end, while the stage and the views that they use still exist.
  void ReleaseAll();

  int16_t PlayerCharacterId() const { return playerCharacterId; }
  const ControllerPtr& PlayerController() const { return playerController; }       // null until it is added
  std::vector<ControllerPtr> CharacterControllers() const { return controllers; }  // in the order of their creation
  ControllerPtr GetCharacterController(int16_t id, bool throwIfNotExist = false) const;
  bool ExistsCharacterController(int16_t id) const { return GetCharacterController(id) != nullptr; }
  std::vector<ControllerPtr> GetControllersOf(const TeamData& team) const;  // in deck order
  std::vector<ControllerPtr> GetGimickCharacters() const;
  TeamData& GetTeam(int number) const;
  std::string GetLog(int16_t id) const;  // tells for an error report whether the id was ever added

  // These streams don't replay earlier events.
  rx::Observable<ControllerPtr> ObserveCharacterAdd() const { return added; }
  rx::Observable<ControllerPtr> ObserveCharacterRemove() const { return removed; }
  rx::Observable<ControllerPtr> ObservePlayer() const { return playerAdded; }

  void HideForCutin(int16_t deckId) override;
  void ShowAllAfterCutin() override;

 private:
  void CheckCanAdd(const BattleCharacterController& controller) const;

  BattleFieldData& field;
  const int16_t playerCharacterId;
  std::vector<ControllerPtr> controllers;
  ControllerPtr playerController;
  std::map<int16_t, bool> isRemovedById;
  rx::Subject<ControllerPtr> added, removed, playerAdded;
};

}  // namespace battle
