// A gacha draw that is sold in the shop. A step-up draw changes its content and price from purchase to purchase.

#pragma once

#include <optional>
#include <string>

#include "features/common/rewards/rules/receive_bonus.h"
#include "master/master_data.h"

namespace pmaster {
class ShopItem;
class SpecialItemConfig;
}  // namespace pmaster

namespace economy {

// The step that follows once a step is drawn.
enum class ShopGachaStepType : uint32_t { None, End, Reset, Repeat };

class ShopItemGacha {
 public:
  // Returns none for an item that is no gacha. For a step-up draw the purchase count is the last step drawn. Throws
  // ArgumentError for one without steps, or with a step whose type is unknown.
  static std::optional<ShopItemGacha> Create(const pmaster::ShopItem& item, uint32_t purchaseCount,
                                             master::Rows<pmaster::SpecialItemConfig> steps);

  // The step that is drawn next; null for a draw without steps.
  const pmaster::SpecialItemConfig* CurrentGachaConfig() const { return step; }
  bool CanPurchase() const { return canPurchase; }  // false once the last step is drawn

  std::string CountText() const;  // the number of draws; may be empty
  // The special offer of the step: a text, a bonus, or neither.
  std::string DescriptionText() const;
  std::optional<common::ReceiveBonus> ReceiveBonus() const;

 private:
  ShopItemGacha() = default;
  void ChooseStep(uint32_t lastDrawn, master::Rows<pmaster::SpecialItemConfig> steps);

  const char* fixedCount = "";
  const pmaster::SpecialItemConfig* step = nullptr;
  bool canPurchase = true;
};

}  // namespace economy
