#include "world/equipment_options.h"

#include "engine/random/random.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/skill.pb.h"
#include "world/refusal.h"

namespace world {

uint32_t DrawOption(Request& request, const puser::Equipment& piece) {
  const auto& row = Existing(master::Find<pmaster::Equipment>(piece.equipment_id()));
  const auto options = master::AllWith<&pmaster::TargetParamOption::group_id>(row.target_param_option_group_id());
  int total = 0;
  for (const auto* option : options) total += static_cast<int>(option->weight());
  if (total == 0) return 0;
  int lot = request.Random().Next(total);
  for (const auto* option : options) {
    lot -= static_cast<int>(option->weight());
    if (lot < 0) return option->id();
  }
  return options.back()->id();
}

void DrawOptions(Request& request, puser::Equipment& piece) {
  if (piece.rarity() >= 2) piece.set_param_option1(DrawOption(request, piece));
  if (piece.rarity() >= 4) piece.set_param_option2(DrawOption(request, piece));
  if (piece.rarity() >= 6) piece.set_param_option3(DrawOption(request, piece));
}

}  // namespace world
