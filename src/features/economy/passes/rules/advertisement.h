// A rewarded advertisement slot: so many videos in each reset period, each of which unlocks a benefit. The server
// counts the views; app/advertising/watch_video.h plays one.

#pragma once

#include <string>

#include "engine/rx/observable.h"
#include "engine/values/date_time.h"
#include "proto/enum_reward.pb.h"

namespace pmaster {
class Advertising;
}  // namespace pmaster

namespace economy {

struct AdvertisementHelper {
  // Whether a reset (04:00, for Am4pm4 also 16:00) lies between the two. Throws ArgumentError for an unknown type.
  static bool CanReset(uint32_t resetType, engine::DateTime last, engine::DateTime now);
  static bool IsResetHours(int hour);
};

// A cheap value: the view count is read from the stored data when asked.
class Advertisement {
 public:
  Advertisement() = default;  // no slot: all counts are 0
  explicit Advertisement(const pmaster::Advertising& master) : row(&master) {}

  static Advertisement None() { return {}; }

  const pmaster::Advertising& Master() const;
  uint32_t Id() const;
  proto::AdvertisingType::Enum Type() const;
  bool IsOpen() const;                                 // now is within its dates
  bool IsValid() const { return GetMaxCount() != 0; }  // screens hide the offer of an invalid one

  uint32_t GetMaxCount() const;      // 0 outside its dates
  uint32_t GetCurrentCount() const;  // views since the last reset
  uint32_t GetRemainingCount() const;
  std::string ToCountString() const;  // "2/5": used and allowed

  // The badge shows once in each period, while views remain. A screen that presents the offer calls ShowedBadge.
  bool IsShowBadge() const;
  void ShowedBadge() const;
  static rx::Observable<rx::Unit> ObserveBadgeShowed();  // emits for any slot

 private:
  const pmaster::Advertising* row = nullptr;
};

struct AdvertisementRepository {
  // Returns no slot for id 0. Throws ArgumentError for an id that the master data lacks.
  static Advertisement Create(uint32_t id);
  // The first slot of that type that is open now, or no slot.
  static Advertisement CreateByType(proto::AdvertisingType::Enum type);
  // Emits that slot now, and again after each change of the view counts.
  static rx::Observable<Advertisement> ObserveChanged(proto::AdvertisingType::Enum type);
};

}  // namespace economy
