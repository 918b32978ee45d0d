// The icon of a piece of equipment.

#pragma once

#include "engine/rx/property.h"
#include "features/common/icons/equipment_icon_data.h"
#include "features/common/icons/icon_view.h"
#include "features/items/equipment/rules/equipment_state.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace common {

class AwakeningFrameView;
class RaceMarkView;

class EquipmentIconView : public IconView {
 public:
  EquipmentIconView();

  void SetEquipmentIconData(const EquipmentIconData& data);
  void SetEquipment(const items::LightweightEquipment& equipment, bool isDispEquipmentBoost = false);
  uint64_t EquipmentId() const { return shownId.Value(); }  // of the owned piece that it shows

  // Shows the label that says where the piece is worn.
  void SetEquipmentState(items::EquipmentState state);
  void SetOtherJob(uint32_t jobId);  // beside that label: the other job that wears it, or 0
  // Updates that label for each piece shown, and replaces an earlier provider. Dispose the result before the
  // provider is destroyed.
  rx::Disposable SetEquipmentSetRepository(const items::IEquipmentStateProvider& provider);

  // Marks the piece as one that a tap takes off.
  void SetActiveRemove(bool isActive);

 private:
  engine::Ref<AwakeningFrameView> awakeningFrame{this, "awakeningFrame"};
  engine::Ref<engine::SceneObject> jobIconRoot{this, "jobIconRoot"};
  engine::Ref<engine::SceneObject> raceRoot{this, "raceRoot"};
  engine::Ref<engine::SceneObject> levelRoot{this, "levelRoot"};
  engine::Ref<engine::Image> jobIconImage{this, "jobIconImage"}, otherJobImage{this, "otherJobImage"};
  engine::Ref<RaceMarkView> raceMarkView{this, "raceMarkView"};
  engine::Ref<engine::Text> levelText{this, "levelText"};
  engine::Ref<engine::Text> enhancementText{this, "enhancementText"};
  engine::Ref<engine::Text> equipmentStateLabel{this, "equipmentStateLabel"};
  engine::Ref<engine::Plate> equipmentStateRoot{this, "equipmentStateRoot"};
  engine::Ref<engine::SceneObject> protectionMarkImage{this, "protectionMarkImage"};
  engine::Ref<engine::SceneObject> skinIcon{this, "skinIcon"};
  engine::Ref<engine::SceneObject> equipmentBoost{this, "equipmentBoost"};
  engine::Ref<engine::SceneObject> removeObject{this, "removeObject"};

  rx::ReactiveProperty<uint64_t> shownId;
  rx::SerialDisposable equipmentDisposable;
};

}  // namespace common
