// For risk dungeons: the risk that each member has reached, and the risk of their common battle.

#pragma once

#include "engine/rx/subject.h"
#include "engine/task/task.h"
#include "features/social/lobby/rules/lobby_room.h"
#include "proto/dungeon.pb.h"

namespace social {

class PartyRisks {
 public:
  // Requests the risks if the area or the members have changed. Areas without risks are 0.
  void Follow(uint32_t areaId, const LobbyRoom& room);
  rx::Observable<rx::Unit> ObserveAnswer() const { return answered; }

  void AddTo(std::vector<LobbyMember>& members) const;
  uint32_t OfBattle(const LobbyRoom& room) const;

 private:
  engine::Task<> Load(std::vector<uint64_t> members);

  uint32_t areaId = 0, ticketId = 0;
  // The members of the last request, and whether they were in the lobby.
  std::vector<std::pair<uint64_t, bool>> members;
  proto::RiskDungeonGetRiskResponse known;
  rx::SerialDisposable asking;
  rx::Subject<rx::Unit> answered;
};

}  // namespace social
