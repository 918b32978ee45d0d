// Keeps the objects of the field like the model: whoever and whatever is in the war has one, and nothing else.

#pragma once

#include "features/gvg/field/objects/base_object.h"
#include "features/gvg/field/objects/battle_icon.h"
#include "features/gvg/field/objects/beast_object.h"
#include "features/gvg/field/objects/player_controller.h"

namespace gvg {

class MapObjBuilder : public engine::Component {
 public:
  // The labels appear below `plates`.
  engine::Task<> LoadAsync(engine::SceneObject& plates, const InfoPlate& plateTemplate);
  bool IsLoadCompleted() const { return isLoadCompleted; }

  // A building that isn't in the war yet.
  engine::SceneObject& MakePreview(eMapObjType type, int rotate);
  // Null while it has none.
  PlayerController* PlayerObj(int playerNo) const;
  GvGEffectController& Effects() const { return *effects; }
  // The action menu shows: nothing else asks to be touched, and the names of that battle's fighters stand out.
  void Highlight(std::optional<int> battleId) { highlighted = battleId; }
  // Facilities or beasts have come or gone.
  rx::Observable<rx::Unit> ObserveChanged() const { return changes; }

 private:
  void Update() override;
  void SyncPlayers(const War& war);
  void SyncFacilities(const War& war);
  void SyncBeasts(const War& war);
  void SyncBattles(const War& war);
  void MarkPlates(const War& war) const;
  void SpreadPlates() const;
  // Buildings let the figures behind them show through.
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
