#include "features/guild/raid/raid_battle_time_remaining_view.h"

#include "engine/scene/scene_object.h"
#include "engine/text/format.h"

namespace guild {

void RaidBattleTimeRemainingView::SetStatus(const RaidBattlePtr& status) {
  times = status->ObserveTimeRemaining().Subscribe([this](engine::TimeSpan left) {
    Object().SetActive(left > engine::TimeSpan());
    timeText->SetText(left.ToString("hh\\:mm\\:ss"));
  });
}

}  // namespace guild
