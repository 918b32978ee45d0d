// A facility on the field: its model, its label, its side's flag, and the circle that its side sees from it.

#pragma once

#include "engine/graphics/renderer.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/gvg/field/effects/gvg_effect_controller.h"
#include "features/gvg/field/objects/info_plate.h"
#include "features/gvg/field/war_models.h"

namespace gvg {

class BaseObject : public engine::Component {
 public:
  void Initialize(const ConstFacilityPtr& shown, const WarModels& models, InfoPlate& plate,
                  GvGEffectController& effects);
  const ConstFacilityPtr& GetFacility() const { return facility; }
  InfoPlate& Plate() const { return *plate; }
  // A broken wall needs another model.
  bool IsUpToDate() const { return shownType == facility->mapObjType; }
  void SetTransparent(bool building, bool ownFlag);
  const engine::SceneObject& Flag() const;

 private:
  void Update() override;
  void LateUpdate() override;
  void Destroyed() override;
  // Shows the model for the fortress's remaining lives.
  void ShowVariant();
  void ShowSide();
  void ShowHolder();
  void ShowTimes(const War& war);

  engine::Ref<engine::MeshRenderer> flag{this, "flag"};
  engine::Ref<common::GuildSymbolIconViewForMesh> symbol{this, "symbol", engine::Under{"flag"}};
  ConstFacilityPtr facility;
  engine::Weak<InfoPlate> plate;
  engine::Weak<GvGEffectController> effects;
  std::vector<engine::Weak<engine::SceneObject>> facilityObjs;
  engine::Weak<engine::SceneObject> areaMesh;
  eMapObjType shownType{};
  std::optional<eTeam> shownHolder;
  bool isTransparent = false, isFlagTransparent = false;
};

}  // namespace gvg
