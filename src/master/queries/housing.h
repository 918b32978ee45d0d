// The player's room: what can be put into it and who comes to visit.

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

// The first three by the id of their item, a visitor by that of their equipment.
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
  // Null for a silent visitor; one that doesn't exist is logged.
  static RowPtr<pmaster::RorizVisitorVoice> FindByEquipmentId(uint32_t equipmentId);
};

}  // namespace master
