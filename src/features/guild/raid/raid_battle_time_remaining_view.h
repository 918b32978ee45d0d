// The remaining time of a raid. Hidden without a raid.

#pragma once

#include "engine/ui/text.h"
#include "features/guild/raid/rules/raid_battle_status.h"

namespace guild {

class RaidBattleTimeRemainingView : public engine::Component {
 public:
  void SetStatus(const RaidBattlePtr& status);

 private:
  engine::Ref<engine::Text> timeText{this, "timeText"};
  rx::SerialDisposable times;
};

}  // namespace guild
