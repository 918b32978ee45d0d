// The evolution to LR, the dialog of one of its stages, and the effect before its result.

#pragma once

#include "features/character/stats/parameter_element_view.h"
#include "features/items/blacksmith/operation_presenter.h"
#include "features/items/blacksmith/parts/material_view.h"
#include "features/items/synthesis/rules/liberation.h"
#include "ui/dialogs/open_closable.h"
#include "ui/touch/screen_tap.h"

namespace items {

class BlacksmithLREvolutionView : public SingleBaseView {
 public:
  static constexpr size_t kStageCount = 5;

  void ShowStages(const std::vector<LiberationStage>& stages);
  rx::Observable<rx::Unit> ObserveStageClicked(size_t index) const { return materials[index]->OnClickObservable(); }
  rx::Observable<rx::Unit> ObserveCancelClicked() const { return cancelButton->ObserveClick(); }

 private:
  engine::RefList<MaterialView> materials{this, "materials", kStageCount};
  engine::Ref<engine::Button> cancelButton{this, "cancelButton"};
};

// Its result is empty unless the player wants to deliver the items.
class BlacksmithLREvolutionAddMaterialDialogView : public ui::ClosableDialogView<std::optional<rx::Unit>> {
 public:
  void Setup(const LiberationStage& stage);

 private:
  void Created() override;

  engine::Ref<MaterialView> material{this, "material"};
  engine::Nested<ui::RecyclePrefab<character::ParameterElementView>> parameterViews{this, "parameterViews"};
  engine::Ref<engine::Button> buttonAddMaterial{this, "buttonAddMaterial"};
  engine::Ref<engine::Text> buttonLabel{this, "buttonLabel"};
};

// Its layout has the animations, which end in white.
class LREvolutionEffectView : public engine::Component {
 public:
  // A tap skips it.
  engine::Task<> Play(const puser::Equipment& base);

 private:
  engine::Ref<InventoryMaterialIconView> equipmentIcon{this, "equipmentIcon"};
  engine::Ref<ui::ScreenTap> screenTap{this, "screenTap"};
};

}  // namespace items
