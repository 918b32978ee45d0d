// Repeat battles of a party. Its leader sets them up, and the members' clients follow the count in the party's room.

#pragma once

#include "engine/task/task_owner.h"
#include "features/battle/entry/rules/repeat_settings.h"
#include "features/dungeons/stages/start/around_button_view.h"

namespace social {

class LobbyDungeon;

namespace party {
class PartyInstance;
}

class LobbyBattleAroundPresenter : public engine::TaskOwner {
 public:
  LobbyBattleAroundPresenter(party::PartyInstance& party, dungeons::AroundButtonView& button);

  // Forgets what was set up, too.
  void EndRun();
  // A new stage needs new settings: the leader takes the room's count back, and members follow it anew.
  void SetStage(const LobbyDungeon& dungeon);
  void FollowRoom();
  // The battle begins, and with it the run that was set up.
  void Begin(uint32_t stageId);

 private:
  void OpenWindow();
  void SetCount(int32_t count);

  party::PartyInstance& party;
  dungeons::AroundButtonView& button;
  battle::RepeatSettingsPtr setUp;        // for the next battle
  std::optional<int32_t> limit;           // the tries left, where they count
  std::optional<uint32_t> followedCount;  // of the room; none while a new stage hasn't looked at it
  bool isRepeatable = false;
  rx::SerialDisposable window;
};

}  // namespace social
