#include "features/guild/castle/dialogs/guild_castle_status_window_view.h"

#include "engine/rx/time.h"

namespace guild {

rx::Disposable GuildCastleStatusWindowView::Open(std::shared_ptr<const GuildCastle> castle) {
  return ui::OpenClosable<GuildCastleStatusWindowView>([castle = std::move(castle)](GuildCastleStatusWindowView& view) {
    view.ShowLevels(*castle);
    view.subscriptions << rx::Interval(0.2).Subscribe([&view, castle](auto) { view.ShowLevels(*castle); });
  });
}

void GuildCastleStatusWindowView::ShowLevels(const GuildCastle& castle) const {
  for (size_t i = 0; i < kFacilityCount; ++i) {
    const Facility facility = FacilityAt(i);
    facilityStatusViews[i]->Object().SetActive(castle.GetFacilityState(facility) !=
                                               nullptr);  // hidden until it is open
    facilityStatusViews[i]->ShowLevel(facility, castle.GetFacilityLv(facility));
  }
}

}  // namespace guild
