// Additional views for the arena: the time limit, and the opponent's panel, which looks like a player's.

#pragma once

#include "features/battle/hud/status/player_status_view.h"
#include "features/battle/hud/sub_status/sub_status_player_view.h"
#include "features/battle/stage/clock/battle_time_views.h"

namespace battle {

class BattleArenaUIView : public HudWidget {
 public:
  BattleBasicTimeLimitView& GetTimeLimitView() const { return *timeLimitView; }
  PlayerStatusView& EnemyStatusView() const { return *enemyPlayerStatusView; }
  SubStatusArenaView& EnemySubStatusView() const { return *enemyPlayerSubStatusView; }

 private:
  engine::Ref<BattleBasicTimeLimitView> timeLimitView{this, "timeLimitView"};
  engine::Ref<PlayerStatusView> enemyPlayerStatusView{this, "enemyPlayerStatusView"};
  engine::Ref<SubStatusArenaView> enemyPlayerSubStatusView{this, "enemyPlayerSubStatusView"};
};

}  // namespace battle
