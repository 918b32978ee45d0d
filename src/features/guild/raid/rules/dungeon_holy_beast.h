// Holy beasts: the raid bosses that a guild summons with tickets, one for each stage. Until a beast leaves, every
// member may fight it.

#pragma once

#include <functional>

#include "features/dungeons/stages/rules/bonuses/dungeon_ranking_bonus.h"
#include "features/dungeons/stages/rules/dungeon_base_finder.h"
#include "features/guild/raid/rules/raid_battle_status.h"
#include "features/items/inventory/rules/master_item.h"

namespace guild {

// Tickets of one kind. The guild keeps them.
struct CostElement {
  engine::Checked<const items::MasterItem> ticket;
  uint32_t requiredQuantity;

  uint32_t Quantity() const;  // as the last reply about the guild told it
  bool IsEnough() const { return Quantity() >= requiredQuantity; }
};

class DungeonHolyBeastStage : public dungeons::DungeonStage {
 public:
  DungeonHolyBeastStage(const pmaster::Stage& row, Parts parts, RaidBattlePtr raid);

  const RaidBattlePtr& RaidBattle() const { return raid; }
  const std::vector<CostElement>& SummoningCost() const { return summoningCost; }
  bool IsTicketShort() const;
  std::vector<dungeons::DungeonRankingBonus> RankingBonusList() const;  // by damage

 private:
  // For fighting it, helping another guild and summoning it.
  std::vector<common::ReceiveBonus> CreateRewards() const override;
  std::vector<common::ReceiveBonus> CreateFirstClearRewards() const override { return {}; }

  RaidBattlePtr raid;
  std::vector<CostElement> summoningCost;
};

// Every stage and area of the holy beasts is one of these.
const DungeonHolyBeastStage& ToHolyBeastStage(const dungeons::StagePtr& stage);

class DungeonHolyBeastArea : public dungeons::DungeonArea {
 public:
  using DungeonArea::DungeonArea;

  bool ContainsActiveBattle() const;
  bool IsShowBadge() const override;                        // none lives, and the guild could summon one
  dungeons::StagePtr GetDefaultViewStage() const override;  // that of the living beast, or else the first
};

// An id of 0 is the content that is open now.
dungeons::Dungeon FindHolyBeasts(uint32_t contentsId, const std::function<RaidBattlePtr(uint32_t stageId)>& raidOf);

}  // namespace guild
