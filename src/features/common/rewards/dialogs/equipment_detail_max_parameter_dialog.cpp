#include "features/common/rewards/dialogs/equipment_detail_max_parameter_dialog.h"

#include "ui/messages/not_built.h"

namespace common {

rx::Disposable EquipmentDetailMaxParameterDialog::Open(uint32_t) {
  ui::NotBuilt("equipment detail dialog");
  return {};
}

}  // namespace common
