// The decks that the player can hire. It lives as long as the market's scene, so that reopening the search needs no
// request.

#pragma once

#include "features/social/mercenaries/rules/mercenaries.h"

namespace social {

struct DispatchCorpsSearchResult {
  uint64_t id;     // the mercenary's id
  uint32_t hired;  // how often this player has hired the mercenary
  DispatchCorpsPlayer player;
};
using SearchResultPtr = std::shared_ptr<const DispatchCorpsSearchResult>;

class DispatchCorpsSearch {
 public:
  engine::Task<> List();
  engine::Task<> Reload();  // reloading is locked for a while afterwards
  // Seconds until the player can reload; 0 if it is possible now.
  uint32_t TimeToReload(engine::DateTime now) const;

  bool IsLoaded() const { return isLoaded; }
  const std::vector<SearchResultPtr>& Results() const { return results; }  // in the server's order
  void Remove(uint64_t id);                                                // call it once the deck is hired

 private:
  std::vector<SearchResultPtr> results;
  bool isLoaded = false;
  std::optional<engine::DateTime> lastReloadDate;
};

// Remembers the hours of the last hire on this device, as the default for the next.
struct HireTime {
  static size_t PreselectedOffer(const std::vector<HireOffer>& offers);
  static void Save(uint32_t hours);
};

}  // namespace social
