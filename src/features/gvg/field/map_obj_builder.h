// Creates and removes the field's objects, so that each player, facility, beast and battle in the war has one.

#pragma once

#include "features/gvg/field/objects/base_object.h"
#include "features/gvg/field/objects/battle_icon.h"
#include "features/gvg/field/objects/beast_object.h"
#include "features/gvg/field/objects/player_controller.h"

namespace gvg {

class MapObjBuilder : public engine::Component {
 public:
  // The labels become children of `plates`.
  engine::Task<> LoadAsync(engine::SceneObject& plates, const InfoPlate& plateTemplate);
  bool IsLoadCompleted() const { return isLoadCompleted; }

  // Creates a building that isn't in the war yet.
  engine::SceneObject& MakePreview(eMapObjType type, int rotate);
  // Null if the player has no figure yet.
  PlayerController* PlayerObj(int playerNo) const;
  GvGEffectController& Effects() const { return *effects; }
  // Call it with the battle that the action menu is about: its fighters' names are highlighted, and the other objects
  // hide their selection icons. None ends that.
  void Highlight(std::optional<int> battleId) { highlighted = battleId; }
  // Emits when facilities or beasts have been added or removed.
  rx::Observable<rx::Unit> ObserveChanged() const { return changes; }

 private:
  void Update() override;
  void SyncPlayers(const War& war);
  void SyncFacilities(const War& war);
  void SyncBeasts(const War& war);
  void SyncBattles(const War& war);
  void MarkPlates(const War& war) const;
  void SpreadPlates() const;
  // Makes buildings translucent while they hide a figure.
  void RevealFigures() const;
  InfoPlate& NewPlate() const;

  engine::Ref<GvGEffectController> effects{this, "effects"};
  WarModels models;
  engine::Weak<engine::SceneObject> plates;
  engine::Weak<const InfoPlate> plateTemplate;
  std::map<int, engine::Weak<PlayerController>> players;
  std::map<int, engine::Weak<BaseObject>> facilities;
  std::map<int, engine::Weak<BeastObject>> beasts;
  std::map<int, engine::Weak<BattleIcon>> battles;
  rx::Subject<rx::Unit> changes;
  std::optional<int> highlighted;  // the battle that the action menu is about; none while it is hidden
  bool isLoadCompleted = false;
};

}  // namespace gvg
