// The badge of the deck menu: positions that opened since the player last looked. What they saw is kept on the device,
// for each player.

#pragma once

#include "app/singleton.h"
#include "engine/rx/subject.h"

namespace character {

class DeckBadge : public app::Singleton<DeckBadge> {
 public:
  // Now, then each change.
  rx::Observable<bool> ObserveBadge() const;

  // The total job level at which the last main position that the player saw opened; 0 before the first visit.
  uint32_t GetLastTotalJobLevel() const;
  // The job's level when the player last saw its sub deck; 1 before the first visit.
  uint32_t GetLastJobLevel(uint32_t jobId) const;

  // The player has seen the main deck, or that job's sub deck.
  void SyncMainDeckLastSlotNumber();
  void SyncSubDeckLastLevel(uint32_t jobId);

 private:
  bool HasUnread() const;

  rx::Subject<rx::Unit> seen;
};

}  // namespace character
