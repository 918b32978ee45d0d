// The scores of both guilds, shown in the lobby of a party that will enter the contest's dungeon.

#pragma once

#include "features/guild/gve/info_window/gve_battle_counter_view.h"
#include "features/guild/gve/rules/gve_schedule.h"

namespace guild {

class GvELobbyCounterView : public engine::Component {
 public:
  // Loads the contest's state and shows the scores during a round.
  void Follow(bool isInContest);

 private:
  engine::Task<> Load();
  void UpdateTimer();

  engine::Ref<GvETopInfoWindowBattleCounterView> battleCounter{this, "battleCounter"};
  GvESchedule schedule;
  rx::SerialDisposable loading, ticks;
};

}  // namespace guild
