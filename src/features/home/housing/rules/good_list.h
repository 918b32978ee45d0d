// Likes for rooms, which players send each other.

#pragma once

#include <string_view>

#include "engine/rx/property.h"
#include "engine/values/date_time.h"

namespace app {
class StoredContext;
}  // namespace app

namespace home {

// Decides whether the badge for new likes shows: if the last one has arrived after the list was opened.
class RorizGoodListRepository {
 public:
  // `date` is a server date; empty if there are no likes.
  void SetLastReceiveGoodTime(std::string_view date);
  void UpdateDialogOpenDate();
  rx::Observable<bool> ObserveIsShowBadge() const { return isShowBadge; }

 private:
  rx::ReactiveProperty<bool> isShowBadge;
};

// The likes that the player has sent on this game day.
struct SentGoods {
  static SentGoods Today(const app::StoredContext& stored, uint64_t ownerId, engine::DateTime now);

  uint32_t count = 0;
  bool includesOwner = false;
};

}  // namespace home
