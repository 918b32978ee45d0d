// The effects on the nodes of the skill board. Input and the back key are locked while one plays.

#pragma once

#include "features/character/jobs/board/skill_board_view.h"

namespace character {

enum class SkillBoardEffect { Learning, LevelUpSuccess, LevelUpFailed, Reset };

enum class AnimationEventNotify {
  AnimationStart,
  UnlockBlock,  // the burst covers the node: the moment to draw its new state
  AnimationComplete,
};

// The burst over one node. It plays when it is shown.
class CommonAnimation : public engine::Component {
 public:
  void Play(glm::vec3 worldPosition, float scale, const engine::Color& color);

 private:
  engine::Ref<engine::RawImage> rays{this, "rays"};
};

class SkillBoardEffectPlayer : public engine::Component {
 public:
  // Centres the board on the node first, unless it is a reset. `skills` must outlive the task.
  engine::Task<> Play(SkillBoardEffect effect, SkillBoardView& board, std::vector<const JobSkill*> skills);
  rx::Observable<AnimationEventNotify> ObserveEventNotify() const { return onEventNotify; }

 private:
  void ShowTelop(SkillBoardEffect effect, const JobSkill& skill);
  void Clear();

  engine::Nested<ui::RecyclePrefab<CommonAnimation>> animations{this, "animations"};
  engine::Ref<engine::Text> telop{this, "telop"};
  engine::Setting<float> targetCenteringDuration{this, "targetCenteringDuration", 0.25f};
  engine::Setting<float> effectDelay{this, "effectDelay", 0.1f};
  engine::Setting<float> riseDuration{this, "riseDuration", 0.35f}, holdDuration{this, "holdDuration", 0.6f};
  rx::Subject<AnimationEventNotify> onEventNotify;
};

}  // namespace character
