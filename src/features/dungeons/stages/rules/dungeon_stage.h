// One stage as screens show it. Whatever can change is read from the stored data when asked.

#pragma once

#include "features/common/rewards/rules/receive_bonus.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_boost.h"
#include "features/dungeons/stages/rules/dungeon_stage_appearance_monsters.h"
#include "features/dungeons/stages/rules/start/dungeon_skip_check.h"

namespace dungeons {

// The first values of proto::Difficulty; higher ones pass through.
enum class DungeonDifficultType : uint32_t { None, Easy, Normal, Hard, VeryHard, Expert };

enum class StageType : uint32_t { None, Battle, Adventure, FreeBattle };

class DungeonStage {
 public:
  struct Parts {
    LockPtr lock = {};                      // by default always open
    DungeonStageCleared stageCleared = {};  // by default MakeStageCleared
    DungeonStageCleared wasWon = {};        // the first-clear rewards were paid; by default like stageCleared
    StartCheckPtr battleStartCheck = {};
    SkipCheckPtr skipCheck = {};
    bool isMulti = true;
    bool hasMonsters = true;  // without them there are no drops to show either
    uint32_t bossMonsterId = 0;
    std::optional<DungeonEventContent> eventContent = {};
    DungeonBoostContent rewardBoost = {};  // the boost that multiplies its rewards
  };

  DungeonStage(const pmaster::Stage& row, Parts parts);
  virtual ~DungeonStage() = default;

  const pmaster::Stage& StageMaster() const { return row; }
  uint32_t Id() const;
  const std::string& Name() const;
  const std::string& ViewName() const;  // its difficulty, or its name when it has none
  DungeonDifficultType DifficultType() const;
  bool IsBattle() const;  // not just a scenario

  virtual uint32_t RecommendedBattlePower() const;
  virtual uint32_t FixedStageSequenceId() const { return 0; }  // fought in place of the stage's own waves
  static uint32_t CurrentBattlePower();

  const LockPtr& Lock() const { return parts.lock; }
  bool IsClear() const { return parts.stageCleared(); }
  bool WasWon() const { return parts.wasWon(); }
  bool IsMulti() const { return parts.isMulti; }                                    // may become the stage of a party
  virtual bool IsRepeatable() const { return IsBattle() && IsClear(); }             // can be fought again and again
  const StartCheckPtr& BattleStartCheck() const { return parts.battleStartCheck; }  // may be null
  const SkipCheckPtr& SkipCheck() const { return parts.skipCheck; }                 // may be null
  const DungeonStageAppearanceMonsters* AppearanceMonsters() const;                 // may be null

  // The reward groups: event rewards first; first-clear rewards before the others until the stage is cleared, then
  // last.
  std::vector<common::ReceiveBonus> ReceiveBonusList(bool isClear) const;
  // Emits at once, then whenever an event or a boost changes the rewards.
  rx::Observable<rx::Unit> ObserveRewardsChanged() const;

  // The stage whose popular equipment is shown here; none if no equipment is recorded.
  virtual std::optional<uint32_t> EquipmentRecordStageId() const;

 protected:
  virtual DungeonStageAppearanceMonsters CreateAppearanceMonsters() const;
  virtual std::vector<common::ReceiveBonus> CreateRewards() const;  // for each clear
  virtual std::vector<common::ReceiveBonus> CreateFirstClearRewards() const;
  virtual std::vector<common::ReceiveBonus> CreateEventRewards() const;
  common::Bonuses Boosted(common::Bonuses bonuses) const;

 private:
  const pmaster::Stage& row;
  Parts parts;
  mutable std::optional<DungeonStageAppearanceMonsters> appearanceMonsters;
};

using StagePtr = std::shared_ptr<const DungeonStage>;

}  // namespace dungeons
