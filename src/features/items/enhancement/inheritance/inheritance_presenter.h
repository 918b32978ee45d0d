// A piece takes over the enhancement of another one, which is used up.

#pragma once

#include "features/items/enhancement/inheritance/inheritance_view.h"

namespace items {

class InheritancePresenter : public SingleBasePresenter {
 public:
  InheritancePresenter(BlacksmithRootBehaviour& root, BlacksmithInheritanceView& view);

 private:
  void PickBase(const LightweightEquipment& piece) override;  // a new base opens the enhancement
  void SetupMaterialItem(Record base) override;
  void ShowPreview(const puser::Equipment& base) override;
  engine::Task<> Decide() override;

  BlacksmithInheritanceView& view;
};

}  // namespace items
