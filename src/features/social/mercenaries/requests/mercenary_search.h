// The decks that the player can hire. Lives as long as a visit of the market, so that opening the search again asks the
// server for nothing.

#pragma once

#include "features/social/mercenaries/rules/mercenaries.h"

namespace social {

struct DispatchCorpsSearchResult {
  uint64_t id;     // of the mercenary
  uint32_t hired;  // how often already
  DispatchCorpsPlayer player;
};
using SearchResultPtr = std::shared_ptr<const DispatchCorpsSearchResult>;

class DispatchCorpsSearch {
 public:
  engine::Task<> List();
  engine::Task<> Reload();  // locks reloading for a while
  // In seconds; 0 when the player can.
  uint32_t TimeToReload(engine::DateTime now) const;

  bool IsLoaded() const { return isLoaded; }
  const std::vector<SearchResultPtr>& Results() const { return results; }  // in the server's order
  void Remove(uint64_t id);                                                // once it is hired

 private:
  std::vector<SearchResultPtr> results;
  bool isLoaded = false;
  std::optional<engine::DateTime> lastReloadDate;
};

// The hours of the latest hire are offered first the next time. They are kept on the device.
struct HireTime {
  static size_t PreselectedOffer(const std::vector<HireOffer>& offers);
  static void Save(uint32_t hours);
};

}  // namespace social
