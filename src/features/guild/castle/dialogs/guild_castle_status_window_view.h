// The effects of all facilities at their present levels.

#pragma once

#include "features/guild/castle/facility/facility_status_view.h"
#include "ui/dialogs/open_closable.h"

namespace guild {

class GuildCastleStatusWindowView : public ui::InformationDialogView {
 public:
  static rx::Disposable Open(std::shared_ptr<const GuildCastle> castle);

 private:
  void ShowLevels(const GuildCastle& castle) const;

  engine::RefList<GuildCastleFacilityStatusNodeView> facilityStatusViews{this, "facilityStatusViews", kFacilityCount};
};

}  // namespace guild
