#include "features/common/rewards/dialogs/equipment_detail_max_parameter_dialog.h"

#include "features/items/equipment/equipment_detail_dialog.h"
#include "master/master_cache.h"
#include "ui/dialogs/show_on_window.h"

namespace common {

rx::Disposable EquipmentDetailMaxParameterDialog::Open(uint32_t equipmentId) {
  return ui::Owned(items::EquipmentDetailDialog::OpenMaxGrowth(*master::MasterCache::GetEquipment(equipmentId)));
}

}  // namespace common
