// Holy beasts: raid bosses that a guild summons with tickets, one for each stage. All members can fight a beast until
// it leaves.

#pragma once

#include <functional>

#include "features/dungeons/stages/rules/bonuses/dungeon_ranking_bonus.h"
#include "features/dungeons/stages/rules/dungeon_base_finder.h"
#include "features/guild/raid/rules/raid_battle_status.h"
#include "features/items/inventory/rules/master_item.h"

namespace guild {

// The number of tickets of one kind that a beast costs. The tickets belong to the guild.
struct CostElement {
  engine::Checked<const items::MasterItem> ticket;
  uint32_t requiredQuantity;

  uint32_t Quantity() const;  // of the latest reply about the guild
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
  // The rewards for fighting the beast, for helping another guild, and for summoning it.
  std::vector<common::ReceiveBonus> CreateRewards() const override;
  std::vector<common::ReceiveBonus> CreateFirstClearRewards() const override { return {}; }

  RaidBattlePtr raid;
  std::vector<CostElement> summoningCost;
};

// All stages of the holy beasts have this type.
const DungeonHolyBeastStage& ToHolyBeastStage(const dungeons::StagePtr& stage);

class DungeonHolyBeastArea : public dungeons::DungeonArea {
 public:
  using DungeonArea::DungeonArea;

  bool ContainsActiveBattle() const;
  bool IsShowBadge() const override;                        // no beast is alive, and the player can summon one
  dungeons::StagePtr GetDefaultViewStage() const override;  // of the living beast, or else the first one
};

// An id of 0 is the content that is open now.
dungeons::Dungeon FindHolyBeasts(uint32_t contentsId, const std::function<RaidBattlePtr(uint32_t stageId)>& raidOf);

}  // namespace guild
