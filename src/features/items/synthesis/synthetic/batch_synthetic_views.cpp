#include "features/items/synthesis/synthetic/batch_synthetic_views.h"

#include "engine/ui/theme.h"

namespace items {

void SynthesisGroupView::Show(const SynthesisGroup& group, bool isCurrent) {
  const auto fill = [](InventoryMaterialIconView& icon, const EquipmentPtr& piece) {
    icon.Object().SetActive(piece != nullptr);
    if (piece) icon.Setup(piece->User());
  };
  fill(*baseIcon, group.base);
  fill(*materialIcon, group.material);
  baseFocus->SetActive(isCurrent && !group.base);
  materialFocus->SetActive(isCurrent && group.base);
}

void BlacksmithBatchSyntheticView::Show(const SynthesisGroups& model) {
  for (size_t i = 0; i < model.kCount; ++i) groups[i]->Show(model.All()[i], i == model.CurrentIndex());
  removeAllButton->Object().SetActive(model.FirstBase() != nullptr);
}

void BlacksmithBatchSyntheticView::ShowHelp(std::string text, bool isShortage) {
  helpText->SetText(std::move(text));
  helpText->SetColor(engine::ThemeColor(isShortage ? "bad" : "muted"));
}

}  // namespace items
