// The guilds' battle in the lobby of a party that is on its way into the contest's dungeon.

#pragma once

#include "features/guild/gve/info_window/gve_battle_counter_view.h"
#include "features/guild/gve/rules/gve_schedule.h"

namespace guild {

class GvELobbyCounterView : public engine::Component {
 public:
  // Asks the server how the contest stands, and shows it while there is a battle to show.
  void Follow(bool isInContest);

 private:
  engine::Task<> Load();
  void UpdateTimer();

  engine::Ref<GvETopInfoWindowBattleCounterView> battleCounter{this, "battleCounter"};
  GvESchedule schedule;
  rx::SerialDisposable loading, ticks;
};

}  // namespace guild
