// The rarity-up of a rune, once or in bulk. The base is the root's BaseRuneId.

#pragma once

#include "features/items/runes/rarity_up/rune_rarity_up_views.h"
#include "features/items/runes/rules/rune_actions.h"

namespace items {

class RuneRarityUpPresenter : public OperationPresenter {
 public:
  RuneRarityUpPresenter(BlacksmithRootBehaviour& root, BlacksmithRuneRarityUpView& view);

  void Start() override;

 private:
  using RuneKinds = master::List<pmaster::Rune>;

  RunePtr Base() const;
  RuneKinds SameKind() const;  // like MaterialKinds(), empty without a base
  RuneKinds MaterialKinds() const;
  BulkRarityUpModel Bulk(const RunePtr& base) const;

  void SetupBaseSelect();
  void SetupMaterialSelect(const LightweightRune& base);
  void PickBase(const StackedRune& stack);
  void OpenInformation(RuneInfomationType type, const StackedRune& stack);
  void ClickSlot(const RuneKinds& kinds);
  void OpenBulkDialog();

  void Refresh();
  uint32_t ShowSlot(MaterialView& slot, const RuneKinds& kinds);  // returns how many runes it could give
  engine::Task<> RarityUp(RuneRarityUpData data, bool isBulk);

  BlacksmithRuneRarityUpView& view;
};

}  // namespace items
