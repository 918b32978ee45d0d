// The war's texts in the master data.

#pragma once

#include <optional>
#include <string>

#include "features/gvg/war/rules/enums.h"

namespace gvg {

// Returns the enumerator's name if there is no text.
std::string FacilityName(eMapObjType type);
// `number` is a proto::GvgGeneralMessage.
std::optional<std::string> GeneralMessageText(int32_t number);

}  // namespace gvg
