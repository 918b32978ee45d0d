// Repeats battles for a party. The leader chooses the number, and the members' clients read it from the party's room.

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

  // Ends the repeat battles and discards the settings.
  void EndRun();
  // Resets the settings for a new stage: the leader clears the count in the party's room, and members read it again.
  void SetStage(const LobbyDungeon& dungeon);
  void FollowRoom();
  // Called when the battle begins. Starts the repeat battles if they were set up.
  void Begin(uint32_t stageId);

 private:
  void OpenWindow();
  void SetCount(int32_t count);

  party::PartyInstance& party;
  dungeons::AroundButtonView& button;
  battle::RepeatSettingsPtr setUp;        // settings for the next battle
  std::optional<int32_t> limit;           // remaining tries, in dungeons that count them
  std::optional<uint32_t> followedCount;  // the room's count that was applied last; none after a new stage was chosen
  bool isRepeatable = false;
  rx::SerialDisposable window;
};

}  // namespace social
