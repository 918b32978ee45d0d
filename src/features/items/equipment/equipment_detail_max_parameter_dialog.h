// The details of a kind of equipment at its maximum growth.

#pragma once

#include <cstdint>

#include "engine/rx/disposable.h"

namespace items {

struct EquipmentDetailMaxParameterDialog {
  static rx::Disposable Open(uint32_t equipmentId);  // disposing the result closes it early
};

}  // namespace items
