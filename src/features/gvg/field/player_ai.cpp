#include "features/gvg/field/player_ai.h"

#include <algorithm>

#include "engine/random/random.h"
#include "features/gvg/field/rules/field_actions.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"

namespace gvg {

// Acts once the player has stood still for half a second, and again every half second while it still does.
void PlayerAI::Update() {
  constexpr double kThinkingSeconds = 0.5;
  const auto& own = WarSgl::Instance();
  const auto player = own.GetPlayer();
  const double now = engine::FrameLoop::Current().Time().game;
  if (!player || own.myState != eWarState::War || player->state != ePlayerState::Field || !player->isStopped) {
    nextRun = now + kThinkingSeconds;
    return;
  }
  if (now < nextRun) return;
  nextRun = now + kThinkingSeconds;
  const War& war = *own.GetWar();
  if (!FightBeast(war, *player) && !WalkToBeast(war, *player)) WalkSomewhere(*player);
}

bool PlayerAI::FightBeast(const War& war, const Player& own) {
  for (const auto& [id, beast] : war.beasts) {
    if (!CanAction(war, own, GetPosFromCellId(beast->cellId))) continue;
    const auto battle = war.FindBattle(beast->battleId);
    if (battle && battle->CanJoin(own) != BattleErr::None) continue;
    auto& server = WebuSocketManager::Instance();
    battle ? server.Send(to_server::BattleJoin{.battleId = battle->battleId})
           : server.Send(to_server::BeastBattleStart{id});
    return true;
  }
  return false;
}

bool PlayerAI::WalkToBeast(const War& war, const Player& own) {
  const auto distance = [&own](const auto& entry) {
    return PosUtil::Distance(own.nowPos, GetPosFromCellId(entry.second->cellId));
  };
  const auto nearest = std::ranges::min_element(war.beasts, {}, distance);
  return nearest != war.beasts.end() &&
         Object().Get<PlayerMove>()->OnTap(MapUtil::GetPositionFromCell(nearest->second->cellId));
}

// A player without a way out tries again later.
void PlayerAI::WalkSomewhere(const Player& own) {
  constexpr int kTries = 20;
  auto& random = engine::SharedRandom();
  const auto step = [&random] {
    const float length = random.Range(10.f, 100.f);
    return random.Next(2) == 0 ? length : -length;
  };
  for (int i = 0; i < kTries; ++i) {
    const Pos aside{step(), step()};
    if (Object().Get<PlayerMove>()->OnTap(MapUtil::PosToVector3(own.nowPos + aside))) return;
  }
}

}  // namespace gvg
