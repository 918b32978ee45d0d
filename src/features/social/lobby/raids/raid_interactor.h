// Keeps a party at a raid, which is a boss that many parties fight for a limited time. The party's room contains the
// raid's id. The leader moves the party on when the boss is defeated or the time is up.

#pragma once

#include "engine/task/task_owner.h"
#include "features/social/lobby/raids/raid_presenter.h"
#include "features/social/lobby/rules/lobby_dungeon.h"

namespace proto {
class GuildDungeon;
class HolyBeastInfo;
}  // namespace proto

namespace social {

namespace party {
class PartyInstance;
}

class RaidInteractor : public engine::TaskOwner {
 public:
  RaidInteractor(party::PartyInstance& party, const RaidPresenter::Views& views);

  // Returns the raid for a newly chosen stage; 0 if it has none. `raidId` is the room's current one.
  static engine::Task<uint32_t> AvailableRaidId(uint32_t stageId, uint32_t raidId);

  void Setup(const LobbyDungeon& stage);  // call it when the party has chosen another stage
  void FollowRoom();
  // Call it when a battle is being entered, during which the party isn't moved on.
  void Entering(bool isOnWay) { isEntering = isOnWay; }

 private:
  engine::Task<> Present();
  void FollowRaid();
  engine::Task<> FindGodsRaid();
  engine::Task<> FollowGods();
  engine::Task<> FollowGuildDungeon();
  engine::Task<> FollowHolyBeast();
  bool ShowGuildDungeon(const proto::GuildDungeon& dungeon);  // returns whether the dungeon's boss is being fought
  engine::Task<> WaitBetweenAnswers(dungeons::DungeonTimer timer);
  // Returns true if the error ends the raid for this party.
  bool LeaveIfOver(int64_t errorCode, bool hasWaited);

  void LoseBoss();
  engine::Task<> OpenNextGodsRaid();
  void MoveParty(uint32_t stageId, uint32_t raidId);

  party::PartyInstance& party;
  RaidPresenter presenter;
  RaidStats stats;
  LobbyDungeon stage;
  std::optional<uint32_t> raidId;  // none until the party has joined its realtime room
  bool isEntering = false, isBossLost = false;
  rx::SerialDisposable presentation, statistics, following;
};

}  // namespace social
