#include "features/common/rewards/bonus_tooltip_launcher.h"

#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "features/common/feature_dialogs.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/common/rewards/popups/bonus_detail_popup.h"

namespace common {

void BonusTooltipLauncher::Created() {
  const BonusIconView* const icon = Object().Get<BonusIconView>();
  if (!icon) return engine::LogWarning("Component <BonusIconView> is missing.");
  subscriptions << icon->OnTap().Subscribe([this, icon](auto) {
    if (icon->GetBonus()) DisplayTooltip(*icon->GetBonus());
  });
}

void BonusTooltipLauncher::DisplayTooltip(const Bonus& bonus) {
  if (enableEquipmentDetailDialog && bonus.type == BonusType::Equipment)
    details = FeatureDialogs::Instance().openEquipmentAtMaxGrowth(bonus.id);
  else
    details = BonusDetailPopup::Create(Rectangle(), bonus, false, isShowRandomDetail);
}

}  // namespace common
