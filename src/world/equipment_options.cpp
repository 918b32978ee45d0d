#include "world/equipment_options.h"

#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/skill.pb.h"
#include "world/draw_by_weight.h"
#include "world/refusal.h"

namespace world {

uint32_t DrawOption(Request& request, const puser::Equipment& piece) {
  const auto& row = Existing(master::Find<pmaster::Equipment>(piece.equipment_id()));
  const auto options = master::AllWith<&pmaster::TargetParamOption::group_id>(row.target_param_option_group_id());
  const auto drawn = DrawByWeight(request.Random(), options, &pmaster::TargetParamOption::weight);
  return drawn == options.end() ? 0 : (*drawn)->id();
}

void DrawOptions(Request& request, puser::Equipment& piece) {
  if (piece.rarity() >= 2) piece.set_param_option1(DrawOption(request, piece));
  if (piece.rarity() >= 4) piece.set_param_option2(DrawOption(request, piece));
  if (piece.rarity() >= 6) piece.set_param_option3(DrawOption(request, piece));
}

}  // namespace world
