// The inheritance: the base, the piece that is used up for it, and the item that it takes.

#pragma once

#include "features/items/blacksmith/operation_presenter.h"
#include "features/items/blacksmith/parts/material_view.h"

namespace items {

class BlacksmithInheritanceView : public SingleBaseView {
 public:
  // `source` is null until the player has chosen one.
  void Show(const puser::Equipment* source, const pmaster::Item* item, uint32_t ownedItems);
  void SetHasBase(bool hasBase) override;
  rx::Observable<rx::Unit> ObserveSourceClicked() const { return sourceSlot->OnClickObservable(); }

 private:
  engine::Ref<MaterialView> sourceSlot{this, "sourceSlot"}, inheritItemSlot{this, "inheritItemSlot"};
};

}  // namespace items
