#include "features/battle/flow/endings/battle_party.h"

#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "scene/args/field_args.h"

namespace battle {

using social::party::GrpcManager;

bool BattleParty::IsInRoom() { return GrpcManager::IsInRoom(); }

bool BattleParty::IsForRaid() { return social::party::CurrentParty::Get().IsForRaid(); }

engine::Task<> BattleParty::TryLeaveAsync() { co_await social::party::CurrentParty::Get().TryLeaveAsync(); }

void BattleParty::SetStage(uint32_t stageId) {
  if (!IsInRoom()) return;
  auto& party = GrpcManager::Instance().Party();
  if (!party.IsLeader()) return;
  party.CurrentRoom()->SetStageId(stageId);
  party.UpdateRoomPropertyAsync().Forget();
}

void BattleParty::GoToHeroLobby(uint32_t stageId) {
  const int playerCount = IsInRoom() ? GrpcManager::Instance().Party().PlayerCount() : 0;
  scene::Transition::Next("field_lobby_hero", scene::FieldLobbyArgs::ForHero(stageId, playerCount));
}

}  // namespace battle
