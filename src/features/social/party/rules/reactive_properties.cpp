#include "features/social/party/rules/reactive_properties.h"

namespace social::party {

void ReactiveRoomProperty::UpdateProperty(const RoomProperty& property) {
  name = property.Name();
  state = property.State();
  maxPlayers = property.MaxPlayers();
  leaderHope = property.LeaderHope();
  approval = property.Approval();
  visibility = property.Visibility();
  power = property.Power();
  jobLevel = property.JobLevel();
  stageId = property.StageId();
  raidId = property.RaidId();
  autoBattleCount = property.AutoBattleCount();
}

void ReactiveRoomProperty::Reset() {
  leaderPlayerId = 0;
  UpdateProperty({});
}

void ReactivePlayerProperty::UpdateProperty(const PartyPlayer& player) {
  stageId = player.Property().StageId();
  inactive = player.IsInactive();
  inLobby = player.Property().IsInLobby();
  playable = player.Property().IsPlayable();
  ready = player.Property().IsReady();
}

}  // namespace social::party
