// The scene "character_detail_information", a tool for developers: any piece of equipment at its maximum growth. No
// menu leads here; open it with `./run --screen character_detail_information`.

#pragma once

#include "engine/ui/button.h"
#include "features/items/equipment/detail/equipment_detail_view.h"
#include "scene/navigation/root_behaviour.h"

namespace character {

class CharacterDetailInformationRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void OpenCatalogue(scene::Scene& scene);
  void SelectEquipment(const pmaster::Equipment& equipment);

  engine::Ref<engine::Button> buttonOpenDialog{this, "buttonOpenDialog"};
  engine::Ref<items::EquipmentDetailView> equipmentDetailView{this, "equipmentDetailView"};
  rx::SerialDisposable dialog, detail;
};

}  // namespace character
