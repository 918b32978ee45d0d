// The war's texts in the master data.

#pragma once

#include <optional>
#include <string>

#include "features/gvg/war/rules/enums.h"

namespace gvg {

// The enumerator's name if it has no text.
std::string FacilityName(eMapObjType type);
// For the number of a proto::GvgGeneralMessage.
std::optional<std::string> GeneralMessageText(int32_t number);

}  // namespace gvg
