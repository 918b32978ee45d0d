/*
 * Passes milestones on to the attribution service and notes in the save data what was reported.
 * Power and equipment share TrackHighest, which works for the first player only, so
 * SavePlayerIdIfNeeded must have stored an id before. Story chapters are noted one by one instead,
 * without regard to the player.
 */
#include "app/advertising/ads.h"

#include <algorithm>

#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "engine/device/services.h"
#include "puser/player.pb.h"

namespace app {
namespace {

bool IsFirstPlayer() {
  const auto player = StoredContext::Instance().Get<puser::Player>();
  // While no player is loaded, nobody counts as the first.
  return player && player->id() == SaveData::Instance().GetData(SaveDataKey::AdTargetPlayerId, uint64_t(0));
}

// If the player reaches several targets at once, only the highest is reported.
void TrackHighest(const std::vector<TrackingEvent>& events, uint32_t value, SaveDataKey reported) {
  auto& saved = SaveData::Instance();
  // Needs the events in ascending order of their targets. With targets 100, 200 and 300, a value
  // of 250 finds 300, and the one before it, 200, is the target reached.
  const auto beyond = std::ranges::upper_bound(events, value, {}, &TrackingEvent::target);
  if (beyond == events.begin() || !IsFirstPlayer()) return;
  const auto& reached = *std::prev(beyond);
  // Lower targets that were skipped aren't reported later, either.
  if (reached.target <= saved.GetData(reported, 0u)) return;
  engine::AppServices().attribution->Track(reached.token);
  saved.SetData(reported, reached.target);
}

}  // namespace

void Ads::Start() { engine::AppServices().attribution->Start(config.partner); }

void Ads::SavePlayerIdIfNeeded(uint64_t playerId) {
  auto& saved = SaveData::Instance();
  // An id once stored is never replaced here, so later players don't take over.
  if (!saved.IsExistData(SaveDataKey::AdTargetPlayerId)) saved.SetData(SaveDataKey::AdTargetPlayerId, playerId);
}

void Ads::TrackTutorialEvent() { engine::AppServices().attribution->Track(config.tutorialToken); }
void Ads::TrackSalesEvent(double price, const std::string& currency) {
  engine::AppServices().attribution->Track(config.salesToken, engine::Revenue{price, currency});
}
void Ads::TrackPowerEventIfNeeded(uint32_t currentPower) {
  TrackHighest(config.trackingEventPowers, currentPower, SaveDataKey::AdMaxTrackingPower);
}
void Ads::TrackEquipmentEnhancementIfNeeded(uint32_t maxEquipmentEnhancement) {
  TrackHighest(config.trackingEventEquipmentEnhancement, maxEquipmentEnhancement,
               SaveDataKey::AdMaxTrackingEquipmentEnhancement);
}

void Ads::TrackClearStoryIfNeeded(uint32_t stageId, uint32_t chapterId) {
  auto& saved = SaveData::Instance();
  // Each chapter has a key of its own, so chapters can be reported in any order.
  const auto reported = SaveDataKey::AdMaxTrackingClearStory + chapterId;
  const auto& events = config.trackingEventClearStory;
  const auto event = std::ranges::find(events, stageId, &TrackingEvent::target);
  if (event == events.end() || saved.IsExistData(reported)) return;
  engine::AppServices().attribution->Track(event->token);
  // Only the key's existence is checked, so the value has no meaning.
  saved.SetData(reported, "");
}

}  // namespace app
