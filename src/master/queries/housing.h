// Queries on the player's room: furniture and visitors.

#pragma once

#include "master/master_data.h"

namespace pmaster {
class RorizApItem;
class RorizFurniture;
class RorizItem;
class RorizVisitor;
class RorizVisitorVoice;
}  // namespace pmaster

namespace master {

// The first three are found by item id, a visitor by equipment id.
struct RorizApItemMaster {
  static RowPtr<pmaster::RorizApItem> FindById(uint32_t id);
};
struct RorizFurnitureMaster {
  static RowPtr<pmaster::RorizFurniture> FindById(uint32_t id);
};
struct RorizItemMaster {
  static RowPtr<pmaster::RorizItem> FindById(uint32_t id);
};
struct RorizVisitorMaster {
  static RowPtr<pmaster::RorizVisitor> FindById(uint32_t equipmentId);
};
struct RorizVisitorVoiceMaster {
  // Null for a visitor without a voice; a missing visitor is logged.
  static RowPtr<pmaster::RorizVisitorVoice> FindByEquipmentId(uint32_t equipmentId);
};

}  // namespace master
