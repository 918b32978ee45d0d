// The places on a stage: its battle areas, the ways between them, and the parents of the characters' models. `area` is
// the positionNo of a wave. Functions throw ArgumentOutOfRange for an unknown area.

#pragma once

#include <optional>

#include "engine/scene/scene_object.h"
#include "features/battle/flow/stage/stage_effect_interactor.h"
#include "features/battle/stage/map/battle_wave_move_view.h"
#include "features/battle/stage/map/battle_wave_position_view.h"

namespace battle {

class BattleStageMapView : public engine::Component, public IStageLocator {
 public:
  void Initalize(bool isAlly8);
  void SetPlayerIdx(int index) { playerIdx = index; }
  void SetAllyPatternNo(int area, int pattern) { GetBattleArea(area).SetAllyPatternNo(pattern); }
  void SetAllyPatternGvg(int area, int monsterIndex);
  int GetAllyPatternNum(int area) const { return GetBattleArea(area).GetAllyPatternNum(); }
  void SetEnemyPosition(int area, WaveEnemyPositionData data) { GetBattleArea(area).SetEnemyPosition(std::move(data)); }
  void UpdateBattleAreaTransform(int area) { currentArea = &GetBattleArea(area); }

  BattleWavePositionView& GetBattleArea(int area) const;
  int GetModelPositionsCount() const { return static_cast<int>(battleAreaList.size()); }
  const engine::Transform& TransformBattleArea() const;  // the transform of the whole stage before the first wave

  // Returns the slot of the ally with that deck index. The player has the first slot, or the second if a guild's
  // monster takes part.
  int GetAllyIndex(int index) const;
  StageMarker GetModelMarker(int area, bool isAlly, int index) const;
  glm::vec3 GetModelPosition(int area, bool isAlly, int index) const {
    return GetModelMarker(area, isAlly, index).position;
  }
  StageMarker GetGimmickMarker(int area, int index) const { return GetBattleArea(area).GetGimmickMarker(0, index); }
  std::vector<glm::vec3> GetModelPositions(int area, bool isAlly) const {
    return GetBattleArea(area).GetPositions(isAlly);
  }
  std::vector<glm::vec3> GetAllyMeleePositions(int area) const { return GetBattleArea(area).GetAllyMeleePositions(); }
  std::optional<glm::vec3> GetAllyMeleePosition(int area, int index) const;
  const figures::BattleEntryCameraData* GetBattleEntryCameraData(int area) const;  // may be null

  // Creates the object in the first call.
  engine::SceneObject& GetParentTransform(bool isAlly, int index);
  engine::SceneObject& GetGimickParent(int index) { return ParentAt(gimickParents, "GimickParent", index); }

  // Areas count from 1 here. Returns null if there is no way between them.
  BattleWaveMoveView* GetWaveMoveView(int beforePosition, int position) const;

  // If there are no models on the side in question, returns the position of the current area.
  glm::vec3 GetStageLocation(figures::StageLocationType type, bool isGround) const override;
  float GetGroundHeight() const override { return TransformBattleArea().Position().y; }

 private:
  using Parents = std::vector<engine::Weak<engine::SceneObject>>;

  engine::SceneObject& ParentAt(Parents& parents, const char* name, int index);
  static std::vector<glm::vec3> OccupiedPositions(const Parents& parents);

  engine::RefList<BattleWavePositionView> battleAreaList{this, "battleAreaList", 0};
  engine::RefList<BattleWaveMoveView> waveMoveViewList{this, "waveMoveViewList", 0};

  Parents allyParents, enemyParents, gimickParents;
  engine::Weak<BattleWavePositionView> currentArea;
  int playerIdx = 0;
  std::optional<int> gvgIdx;  // the deck index of the guild's monster
};

glm::vec3 MeanOf(const std::vector<glm::vec3>& points);  // returns the origin if there are no points

}  // namespace battle
