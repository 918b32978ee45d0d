#include "features/battle/flow/endings/battle_party.h"

#include "features/social/party/grpc_manager.h"
#include "scene/args/field_args.h"
#include "ui/messages/not_built.h"

namespace battle {

bool BattleParty::IsInRoom() { return social::party::GrpcManager::Instance().IsInRoom(); }

engine::Task<> BattleParty::TryLeaveAsync() {
  if (IsInRoom()) ui::NotBuilt("leaving the party room");
  return engine::Finished();
}

void BattleParty::SetStage(uint32_t /*stageId*/) {
  if (IsInRoom()) ui::NotBuilt("the party room's stage");
}

void BattleParty::GoToHeroLobby(uint32_t stageId) {
  if (IsInRoom()) ui::NotBuilt("the party room's player count");
  scene::Transition::Next("field_lobby_hero", scene::FieldLobbyArgs::ForHero(stageId, 0));
}

}  // namespace battle
