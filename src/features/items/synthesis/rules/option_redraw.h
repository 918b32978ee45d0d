// Drawing the options of a piece anew.

#pragma once

#include <cstdint>

namespace puser {
class Equipment;
}  // namespace puser

namespace items {

uint32_t OptionRedrawPrice(const puser::Equipment& piece);  // in orbs, before campaigns

}  // namespace items
