// In a risk dungeon: the risk that each member has reached, and the one of the battle that they fight together.

#pragma once

#include "engine/rx/subject.h"
#include "engine/task/task.h"
#include "features/social/lobby/rules/lobby_room.h"
#include "proto/dungeon.pb.h"

namespace social {

class PartyRisks {
 public:
  // Asks for them when the dungeon or the members have changed. An area of 0 has no risks.
  void Follow(uint32_t areaId, const LobbyRoom& room);
  rx::Observable<rx::Unit> ObserveAnswer() const { return answered; }

  void AddTo(std::vector<LobbyMember>& members) const;
  uint32_t OfBattle(const LobbyRoom& room) const;

 private:
  engine::Task<> Load(std::vector<uint64_t> members);

  uint32_t areaId = 0, ticketId = 0;
  std::vector<std::pair<uint64_t, bool>> members;  // as it was asked last: who, and whether they were in the lobby
  proto::RiskDungeonGetRiskResponse known;
  rx::SerialDisposable asking;
  rx::Subject<rx::Unit> answered;
};

}  // namespace social
