/*
 * Looks up the master row of an equipment id and opens its full-growth preview, tying the dialog
 * to the returned Disposable.
 */
#include "features/items/equipment/equipment_detail_max_parameter_dialog.h"

#include "features/items/equipment/equipment_detail_dialog.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "ui/dialogs/show_on_window.h"

namespace items {

rx::Disposable EquipmentDetailMaxParameterDialog::Open(uint32_t equipmentId) {
  return ui::Owned(EquipmentDetailDialog::OpenMaxGrowth(*master::Find<pmaster::Equipment>(equipmentId)));
}

}  // namespace items
