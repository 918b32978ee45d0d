#include "features/economy/passes/portal/advertising_portal_dialog_view.h"

#include "app/clock/app_date_time.h"
#include "features/common/unlocks/content_transition.h"
#include "features/economy/passes/advertisement_links.h"

namespace economy {
namespace {

void Jump(proto::AdvertisingType::Enum type) {
  if (!common::ContentTransition::TellIfLocked(GetContent(type))) JumpForce(type);
}

}  // namespace

void AdvertisingPortalDialogView::Open() {
  AdvertisingPortalBadge::Showed(app::AppDateTime::Now());
  ui::OpenClosable<AdvertisingPortalDialogView>([offers = FindUnlockedOffers()](auto& view) {
    view.Setup(offers);
  }).Forget();
}

AdvertisingPortalDialogView::~AdvertisingPortalDialogView() = default;

void AdvertisingPortalDialogView::Setup(std::vector<AdvertisingPortalData> offers) {
  rows.emplace(*scrollView);
  rows->SetList(
      std::move(offers), [](auto& row, const AdvertisingPortalData& offer) { row.Show(offer); },
      [this](auto& row, auto&) { subscriptions << row.ObserveJump().Subscribe(Jump); });
}

}  // namespace economy
