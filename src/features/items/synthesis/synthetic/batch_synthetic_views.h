// The groups of a batch synthesis, each a base and a material.

#pragma once

#include "features/items/blacksmith/operation_presenter.h"
#include "features/items/synthesis/rules/synthesis.h"

namespace items {

class SynthesisGroupView : public engine::Component {
 public:
  void Show(const SynthesisGroup& group, bool isCurrent);
  rx::Observable<rx::Unit> ObserveClicked() const {
    return baseIcon->ObserveClicked().Merge(materialIcon->ObserveClicked());
  }
  rx::Observable<rx::Unit> ObserveBaseLongPressed() const { return baseIcon->ObserveLongPressed(); }
  rx::Observable<rx::Unit> ObserveMaterialLongPressed() const { return materialIcon->ObserveLongPressed(); }

 private:
  engine::Ref<InventoryMaterialIconView> baseIcon{this, "baseIcon"}, materialIcon{this, "materialIcon"};
  engine::Ref<engine::SceneObject> baseFocus{this, "baseFocus"}, materialFocus{this, "materialFocus"};
};

class BlacksmithBatchSyntheticView : public engine::Component {
 public:
  void Show(const SynthesisGroups& model);
  void ShowHelp(std::string text, bool isShortage = false);

  SynthesisGroupView& Group(size_t index) const { return *groups[index]; }
  DecisionButton& Decision() const { return *decision; }
  rx::Observable<rx::Unit> ObserveAutoChoiceClicked() const { return autoChoiceButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveRemoveAllClicked() const { return removeAllButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveCancelClicked() const { return cancelButton->ObserveClick(); }

 private:
  engine::RefList<SynthesisGroupView> groups{this, "groups", SynthesisGroups::kCount};
  engine::Ref<engine::Text> helpText{this, "helpText"};
  engine::Ref<engine::Button> autoChoiceButton{this, "autoChoiceButton"}, removeAllButton{this, "removeAllButton"};
  engine::Ref<engine::Button> cancelButton{this, "cancelButton"};
  engine::Ref<DecisionButton> decision{this, "decision"};
};

}  // namespace items
