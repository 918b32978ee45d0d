#include "features/social/party/rules/party_instance.h"

#include "engine/log.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/character/stats/rules/parameter_entity.h"
#include "features/character/stats/rules/parameter_factory.h"

namespace social::party {

PartyInstance::Outcome PartyInstance::InitializeAsync(uint64_t id, std::string nickname, uint32_t role,
                                                      uint64_t guildId) {
  InitLocalPlayer(id, nickname);
  LocalPlayer()->Property().SetRole(role);
  LocalPlayer()->Property().SetGuildId(guildId);
  if (!co_await ConnectUntilSuccess()) co_return false;
  playerStatusSync.emplace(*this);
  co_return true;
}

PartyInstance::Outcome PartyInstance::ConnectAndCreateRoomAsync(CustomProperty roomProperty, bool isForRaid) {
  if (!co_await ConnectAsync()) co_return false;
  co_return co_await CreateRoomAsync({}, roomProperty, isForRaid);
}

PartyInstance::Outcome PartyInstance::ConnectAndJoinRoomAsync(std::string roomId) {
  if (!co_await ConnectAsync()) co_return false;
  co_return co_await JoinRoomAsync(roomId);
}

PartyInstance::Outcome PartyInstance::ConnectAndIntrudeRoomAsync(std::string roomId) {
  if (!co_await ConnectAsync()) co_return false;
  co_return co_await IntrudeRoomAsync(roomId);
}

PartyInstance::Outcome PartyInstance::ConnectAndRescueRoomAsync(uint32_t raidId, CustomProperty roomProperty) {
  if (!co_await ConnectAsync()) co_return false;
  co_return co_await RescueRoomAsync(raidId, roomProperty);
}

engine::Task<> PartyInstance::RepairAsync() {
  if (!IsInRoom() || !CurrentRoom()->Property().IsAutoMatchCompleted()) co_return;
  engine::LogWarning("Repair party AutoMatch:True");
  co_await (PlayerCount() == 1 ? AutoMatchingRoomBreakAsync() : LeaveRoomAsync());
}

engine::Task<> PartyInstance::RescueRaidAsync(uint32_t stageId, uint32_t raidId, uint64_t guildId) {
  if (!IsLeader()) co_return;
  CurrentRoom()->SetStageId(stageId);
  CurrentRoom()->SetRaidId(raidId);
  CurrentRoom()->SetGuildId(guildId);
  co_await UpdateRoomPropertyAsync();
}

engine::Task<> PartyInstance::SetAutoBattleNum(uint32_t num) {
  if (!IsInRoom()) co_return;
  CurrentRoom()->SetAutoBattleCount(num);
  co_await UpdateRoomPropertyAsync();
}

bool PartyInstance::IsForRaid() const { return IsInRoom() && LocalPlayer()->Property().IsForRaid(); }

engine::Task<> PartyInstance::KeepAfterRaid() {
  LocalPlayer()->Property().SetIsForRaid(false);
  if (IsInRoom()) co_await UpdatePlayerPropertyAsync();
}

void PartyInstance::UpdateLocalPlayerStatus() {
  PlayerProperty& property = LocalPlayer()->Property();
  property.SetJobLevel(character::PlayerJob::CurrentJob().Level());
  property.SetPower(character::ParameterFactory::CreateByTotal({.useCache = true})->Power());
}

engine::Task<> PartyInstance::UpdatePlayerNameAsync(std::string nickname) {
  LocalPlayer()->Property().SetNickname(nickname);
  if (IsInRoom()) co_await UpdatePlayerPropertyAsync();
}

}  // namespace social::party
