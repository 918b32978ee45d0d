// Keeps a party at a raid: a boss that many parties fight for a limited time. Which raid it is stands in the party's
// room. The leader moves the party on when the boss has fallen or the time is up.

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

  // The raid that goes with a newly chosen stage; 0 for none. `raidId` is the room's so far.
  static engine::Task<uint32_t> AvailableRaidId(uint32_t stageId, uint32_t raidId);

  void Setup(const LobbyDungeon& stage);  // the party has chosen another one
  void FollowRoom();
  void Entering(bool isOnWay) { isEntering = isOnWay; }  // into a battle; the party stays where it is meanwhile

 private:
  engine::Task<> Present();
  void FollowRaid();
  engine::Task<> FindGodsRaid();
  engine::Task<> FollowGods();
  engine::Task<> FollowGuildDungeon();
  engine::Task<> FollowHolyBeast();
  bool ShowGuildDungeon(const proto::GuildDungeon& dungeon);  // whether it is being fought
  engine::Task<> WaitBetweenAnswers(dungeons::DungeonTimer timer);
  bool LeaveIfOver(int64_t errorCode);  // whether the refusal ends the raid for this party

  void LoseBoss();
  engine::Task<> OpenNextGodsRaid();
  void MoveParty(uint32_t stageId, uint32_t raidId);

  party::PartyInstance& party;
  RaidPresenter presenter;
  RaidStats stats;
  LobbyDungeon stage;
  std::optional<uint32_t> raidId;  // none until the party's realtime room is there
  bool isEntering = false, isBossLost = false;
  rx::SerialDisposable presentation, statistics, following;
};

}  // namespace social
