// One job's skill board, which the player scrolls and zooms.

#pragma once

#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "features/character/jobs/board/scale_slider.h"
#include "features/character/jobs/board/skill_board_nodes.h"
#include "ui/lists/recycle_prefab.h"

namespace character {

class JobSkills;

class SkillBoardView : public engine::Component {
 public:
  void Setup(std::shared_ptr<const GuideStatus> guide);

  // Draws the board and centres it on a node; on the first one if the board has no such node.
  void ChangeJob(const JobSkills& board, const PlayerJob& job, uint32_t centerSkillId);
  // Draws it again where it is.
  void UpdateSkills(const JobSkills& board, const PlayerJob& job);
  engine::Task<> CenterOnSkillView(const JobSkill& skill, double seconds);
  // Until the guard ends, the player can neither move nor zoom it.
  rx::Guard HoldStill();

  glm::vec3 WorldPositionOf(const JobSkill& skill) const;
  float ZoomScale() const { return zoomScale; }
  rx::Observable<const JobSkill*> ObserveIconClicked() const { return iconClicked; }

 private:
  void LateUpdate() override { FitContent(); }
  void Zoom(float scale);
  void FitContent();
  void ScrollTo(glm::vec2 position);
  glm::vec2 PositionThatCenters(const JobSkill& skill) const;

  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};
  engine::Ref<engine::RectTransform> nodesOffset{this, "nodesOffset"};  // carries the lines and the nodes
  engine::Nested<ui::RecyclePrefab<SkillBoardLineView>> lines{this, "lines"};
  engine::Nested<ui::RecyclePrefab<SkillBoardIconNodeView>> nodes{this, "nodes"};
  engine::Ref<ScaleSlider> scaleSlider{this, "scaleSlider"};

  std::shared_ptr<const GuideStatus> guideStatus;
  glm::vec2 boardSize{0};
  float zoomScale = 1;
  rx::Subject<const JobSkill*> iconClicked;
  rx::CompositeDisposable nodeBindings;
};

}  // namespace character
