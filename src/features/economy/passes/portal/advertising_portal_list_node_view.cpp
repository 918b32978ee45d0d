#include "features/economy/passes/portal/advertising_portal_list_node_view.h"

#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace economy {

AdvertisingPortalListNodeView::AdvertisingPortalListNodeView() = default;
AdvertisingPortalListNodeView::~AdvertisingPortalListNodeView() = default;

void AdvertisingPortalListNodeView::Show(const AdvertisingPortalData& ads) {
  titleText->SetText(ads.name);
  descriptionText->SetText(ads.description);
  jumpButton->SetInteractable(ads.availableToWatch);
  type = ads.type;
}

rx::Observable<proto::AdvertisingType::Enum> AdvertisingPortalListNodeView::ObserveJump() const {
  return jumpButton->ObserveClick().Select([this](auto) { return type; });
}

}  // namespace economy
