// One battle area of a stage: where allies, enemies and gimmicks stand. Points are local to its object; allies and
// gimmicks face along its z axis, enemies against it.

#pragma once

#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "features/battle/state/rules/stage/wave_enemy_position.h"
#include "figures/presets/battle_camera_data.h"

namespace battle {

// A place in the world, and the way that its character faces.
struct StageMarker {
  glm::vec3 position{0};
  glm::quat rotation{1, 0, 0, 0};

  glm::vec3 Direction() const { return rotation * glm::vec3(0, 0, 1); }
  glm::vec3 Angles() const;
};

// Slots and patterns that it doesn't have are an ArgumentOutOfRange.
class BattleWavePositionView : public engine::Component {
 public:
  // An area without such patterns logs an error and keeps those in force.
  void SetCurrentAllyPositionPatterns(bool isAlly8);
  bool SetCurrentAllyGvgMonsterPositionPatterns();
  void SetAllyPatternNo(int no) { allyPattern = no; }
  int GetAllyPatternNum() const { return static_cast<int>(AllyPatterns().size()); }
  void SetEnemyPosition(WaveEnemyPositionData data) { enemyPositionData = std::move(data); }

  StageMarker GetAllyMarker(int slot) const;
  StageMarker GetEnemyMarker(int index) const;  // of the wave's enemy with that index
  StageMarker GetGimmickMarker(int pattern, int index) const;
  glm::vec3 GetEnemyPosition(int pattern, int slot) const;
  std::vector<glm::vec3> GetPositions(bool isAlly) const;  // the whole pattern in use
  std::vector<glm::vec3> GetAllyMeleePositions() const;
  const figures::BattleEntryCameraData* GetBattleEntryCameraData() const;  // or null

 private:
  using CharacterPositions = std::vector<glm::vec3>;  // by slot
  using Patterns = engine::Setting<std::vector<CharacterPositions>>;

  const std::vector<CharacterPositions>& AllyPatterns() const { return (this->*currentAllyPositionPatterns).Get(); }
  int EnemyPattern() const { return enemyPositionData.EnemyNum() % 2; }
  StageMarker MarkerAt(const glm::vec3& local) const;
  std::vector<glm::vec3> ToWorld(CharacterPositions points, float depth = 0) const;

  Patterns allyPositionPatterns{this, "allyPositionPatterns"};
  Patterns ally8PositionPatterns{this, "ally8PositionPatterns"};
  Patterns allyMonsterPositionPatterns{this, "allyMonsterPositionPatterns"};  // a guild's monster takes slot 0
  Patterns enemyPositionPatterns{this, "enemyPositionPatterns"};              // for an even and an odd number
  Patterns gimickPositionPatterns{this, "gimickPositionPatterns"};
  engine::Setting<CharacterPositions> allyMeleePositions{this, "allyMeleePositions"};
  engine::Setting<figures::BattleEntryCameraData> battleEntryCameraData{this, "battleEntryCameraData"};

  Patterns BattleWavePositionView::* currentAllyPositionPatterns = &BattleWavePositionView::allyPositionPatterns;
  int allyPattern = 0;
  WaveEnemyPositionData enemyPositionData;
};

}  // namespace battle
