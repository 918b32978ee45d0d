// The limit break: copies of the base or limit-break items raise its level cap.

#pragma once

#include "features/items/enhancement/limit_break/limit_break_views.h"

namespace items {

class LimitBreakPresenter : public SingleBasePresenter {
 public:
  LimitBreakPresenter(BlacksmithRootBehaviour& root, BlacksmithLimitExceededView& view);

 private:
  using ItemType = proto::ItemCategory::Enum;

  void SetupMaterialItem(Record base) override;
  void ShowPreview(const puser::Equipment& base) override;
  engine::Task<> Decide() override;

  void ClickSingleItem(const MasterItem& item);
  void ReleaseItems(ItemType type);

  // Both return how many materials of the slot the player owns.
  uint32_t ShowItemSlot(MaterialView& slot, ItemType type, const puser::Equipment& base);
  uint32_t ShowEquipmentSlot(const puser::Equipment& base);
  void ShowSlotState(MaterialView& slot, uint32_t chosen, uint32_t owned) const;
  void OpenEventBoosts();

  BlacksmithLimitExceededView& view;
  rx::SerialDisposable dialog;
};

}  // namespace items
