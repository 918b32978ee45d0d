// The market for mercenaries: players hire the decks of others for some hours, and earn dodo when somebody hires
// theirs.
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

// A deck as it was when it was offered or hired, and its player as they are now.
struct DispatchCorpsPlayer {
  DispatchCorpsPlayer(const proto::BattlePlayer& player, std::shared_ptr<master::PlayerSummaryData> summary,
                      uint32_t totalJobLevel = 0);

  character::MainDeck MainDeck() const;

  std::shared_ptr<const proto::BattlePlayer> player;
  std::shared_ptr<master::PlayerSummaryData> summary;  // what the deck's record says when the server has none
  character::FindEquipment find;
  uint32_t totalJobLevel;
  uint32_t power;
};

struct DispatchCorpsHireResult {
  uint64_t id;  // of the mercenary
  engine::DateTime expiredAt;
  DispatchCorpsPlayer player;
};
// The contracts that still run, in stored order. Asks for the players' summaries.
engine::Task<std::vector<DispatchCorpsHireResult>> LoadHires(const app::StoredContext& stored);

// For how long a mercenary can be hired.
struct HireOffer {
  static std::vector<HireOffer> All();

  uint32_t hours, cost;  // in dodo
};

struct Mercenary {
  static uint32_t MaxHireCount();
  static bool IsRegistered(const app::StoredContext& stored);
  static bool CanReceiveReward(const app::StoredContext& stored);
  static bool CanHire(const app::StoredContext& stored);
  // Whether any of it wants the player's attention.
  static bool HasBadge(const app::StoredContext& stored);
};

}  // namespace social
