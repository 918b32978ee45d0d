/*
 * Finds the rows for the player's room by item or equipment id. Most lookups match a single
 * column, but a voice is reached through its visitor's row.
 */
#include "master/queries/housing.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "pmaster/roriz.pb.h"

namespace master {

using namespace pmaster;

RowPtr<RorizApItem> RorizApItemMaster::FindById(uint32_t id) { return FirstWith<&RorizApItem::item_id>(id); }
RowPtr<RorizFurniture> RorizFurnitureMaster::FindById(uint32_t id) { return FirstWith<&RorizFurniture::item_id>(id); }
RowPtr<RorizItem> RorizItemMaster::FindById(uint32_t id) { return FirstWith<&RorizItem::item_id>(id); }
RowPtr<RorizVisitor> RorizVisitorMaster::FindById(uint32_t equipmentId) {
  return FirstWith<&RorizVisitor::equipment_id>(equipmentId);
}

RowPtr<RorizVisitorVoice> RorizVisitorVoiceMaster::FindByEquipmentId(uint32_t equipmentId) {
  const auto visitor = RorizVisitorMaster::FindById(equipmentId);
  if (!visitor) engine::LogError(engine::Format("Not Found. RorizVisitorMaster (id:{0})", equipmentId));
  // A missing visitor has been logged but not returned early, so the null test must stay in front
  // of the read of the voice id. An id of 0 means no voice and gives null without a log entry.
  return visitor && visitor->roriz_visitor_voice_id() != 0
             ? Find<pmaster::RorizVisitorVoice>(visitor->roriz_visitor_voice_id())
             : nullptr;
}

}  // namespace master
