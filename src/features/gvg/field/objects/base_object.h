// A facility of the field: its model, its label, and how far its side sees from it.

#pragma once

#include "features/gvg/field/objects/info_plate.h"
#include "features/gvg/field/war_models.h"

namespace gvg {

class BaseObject : public engine::Component {
 public:
  void Initialize(const FacilityPtr& shown, const WarModels& models, InfoPlate& plate);
  const FacilityPtr& GetFacility() const { return facility; }
  // A wall that breaks looks different.
  bool IsUpToDate() const { return shownType == facility->mapObjType; }

 private:
  void Update() override;
  void LateUpdate() override;
  void Destroyed() override;
  // A fortress changes with each life that it loses.
  void ShowVariant();
  void ShowRange();

  FacilityPtr facility;
  engine::Weak<InfoPlate> plate;
  std::vector<engine::Weak<engine::SceneObject>> facilityObjs;
  engine::Weak<engine::SceneObject> areaMesh;
  eMapObjType shownType{};
};

}  // namespace gvg
