// The rules for mercenaries: players hire the decks of others for some hours, and earn dodo when somebody hires theirs.
//
// The player's own offer is the stored proto::StoredMercenary, the running contracts are proto::StoredMercenaryHire.

#pragma once

#include "engine/values/date_time.h"
#include "features/character/decks/rules/main_deck.h"
#include "master/summaries/player_summaries.h"

namespace app {
class StoredContext;
}
namespace proto {
class BattlePlayer;
}

namespace social {

// A deck as it was when it was offered or hired, with the current data of its player.
struct DispatchCorpsPlayer {
  DispatchCorpsPlayer(const proto::BattlePlayer& player, std::shared_ptr<master::PlayerSummaryData> summary,
                      uint32_t totalJobLevel = 0);

  character::MainDeck MainDeck() const;

  std::shared_ptr<const proto::BattlePlayer> player;
  // Taken from the deck's record if the server doesn't know the player.
  std::shared_ptr<master::PlayerSummaryData> summary;
  character::FindEquipment find;
  uint32_t totalJobLevel;
  uint32_t power;
};

struct DispatchCorpsHireResult {
  uint64_t id;  // the mercenary's id
  engine::DateTime expiredAt;
  DispatchCorpsPlayer player;
};
// The running contracts, in stored order. Requests the players' summaries.
engine::Task<std::vector<DispatchCorpsHireResult>> LoadHires(const app::StoredContext& stored);

// A duration for which a mercenary can be hired.
struct HireOffer {
  static std::vector<HireOffer> All();

  uint32_t hours, cost;  // the cost is in dodo
};

struct Mercenary {
  static uint32_t MaxHireCount();
  static bool IsRegistered(const app::StoredContext& stored);
  static bool CanReceiveReward(const app::StoredContext& stored);
  static bool CanHire(const app::StoredContext& stored);
  // Tells whether the menu shows a badge: a place is free, the own deck isn't offered, or earnings can be received.
  static bool HasBadge(const app::StoredContext& stored);
};

}  // namespace social
