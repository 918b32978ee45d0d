// Parts of the risk dungeons' screens.

#pragma once

#include "features/dungeons/menu/area_list/dungeon_area_list_item_view.h"

namespace dungeons {

// An area's current risk, and when it next falls by itself.
class DungeonRiskView : public engine::Component {
 public:
  void SetArea(uint32_t areaId);

 private:
  void Refresh(uint32_t areaId) const;

  engine::Ref<engine::Text> riskText{this, "riskText"}, resetTimeText{this, "resetTimeText"};
  engine::Ref<engine::SceneObject> resetTimeRoot{this, "resetTimeRoot"};

  rx::SerialDisposable ticks;
};

// A risk area in the list of areas. A locked area hides its risk.
class DungeonRiskAreaListItemView : public DungeonAreaListItemView {
 public:
  void SetDungeonArea(AreaPtr value) override;

 private:
  engine::Ref<DungeonRiskView> riskView{this, "riskView"};
};

}  // namespace dungeons
