/*
 * Reads the price from a constant whose key ends in the piece's rarity number, so each rarity
 * offered for a redraw needs its own constant.
 */
#include "features/items/synthesis/rules/option_redraw.h"

#include "master/master_util.h"
#include "puser/equipment.pb.h"

namespace items {

uint32_t OptionRedrawPrice(const puser::Equipment& piece) {
  return master::MasterUtil::GetConstantValue<uint32_t>("equipment_option_skill_redraw_orb_rarity_" +
                                                        std::to_string(piece.rarity()));
}

}  // namespace items
