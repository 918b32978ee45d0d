#include "world/first_play.h"

#include <algorithm>

#include "app/stored_data/player_queries.h"
#include "world/request.h"

namespace world {

void PassFirstPlayStep(Request& request, proto::Tutorial::Enum step) {
  puser::Player& player = request.Player();
  if (app::IsInit(player) || app::IsTutorialDone(player)) return;
  player.set_tutorial_step(std::max<uint32_t>(player.tutorial_step(), step));
}

}  // namespace world
