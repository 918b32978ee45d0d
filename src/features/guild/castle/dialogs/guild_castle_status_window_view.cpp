#include "features/guild/castle/dialogs/guild_castle_status_window_view.h"

namespace guild {

rx::Disposable GuildCastleStatusWindowView::Open(std::shared_ptr<const GuildCastle> castle) {
  return ui::OpenClosable<GuildCastleStatusWindowView>([castle = std::move(castle)](GuildCastleStatusWindowView& view) {
    for (size_t i = 0; i < kFacilityCount; ++i) {
      const Facility facility = FacilityAt(i);
      view.facilityStatusViews[i]->Object().SetActive(castle->GetFacilityState(facility) !=
                                                      nullptr);  // hidden until it is open
      view.facilityStatusViews[i]->ShowLevel(facility, castle->GetFacilityLv(facility));
    }
  });
}

}  // namespace guild
