#include "features/character/jobs/board/skill_board_view.h"

#include <glm/common.hpp>

#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_pass.h"
#include "features/character/jobs/rules/job_skill_repository.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace character {

void SkillBoardView::Setup(std::shared_ptr<const GuideStatus> guide) {
  guideStatus = std::move(guide);
  scaleSlider->Setup(JobSkillUtil::GetLocalSaveBoardScale());
  subscriptions << scaleSlider->ObserveScale().Subscribe([this](float scale) { Zoom(scale); });
  subscriptions << scaleSlider->ObserveScale().Skip(1).Subscribe(JobSkillUtil::SetLocalSaveBoardScale);
  subscriptions << [this] { nodeBindings.Clear(); };
}

void SkillBoardView::ChangeJob(const JobSkills& board, const PlayerJob& job, uint32_t centerSkillId) {
  constexpr glm::vec2 kElementSize{200, 150};  // room around each node
  UpdateSkills(board, job);

  glm::vec2 low{0}, high{0};
  for (const JobSkill* skill : board.Values()) {
    low = glm::min(low, skill->TreePos() - kElementSize);
    high = glm::max(high, skill->TreePos() + kElementSize);
  }
  boardSize = high - low;
  nodesOffset->SetPlace({.anchoredPosition = -(low + high) / 2.f, .sizeDelta = boardSize});
  engine::UpdateCanvases();  // the viewport's size decides how far the board can move
  FitContent();

  const JobSkill* center = board.TryGetValue(centerSkillId);
  if (!center) center = board.TryGetValue(board.BeginId());
  if (center) ScrollTo(PositionThatCenters(*center));
}

void SkillBoardView::UpdateSkills(const JobSkills& board, const PlayerJob& job) {
  nodeBindings.Clear();
  std::vector<std::pair<const JobSkill*, const JobSkill*>> links;
  nodes->ForEach(board.Values(), [&](SkillBoardIconNodeView& node, const JobSkill* skill) {
    node.Set(*skill, job, guideStatus);
    nodeBindings << node.Button().ObserveClick().Subscribe([this, skill](auto) { iconClicked.OnNext(skill); });
    if (skill->Id() == board.BeginId()) {
      nodeBindings << ui::TutorialEventMaker::BindToButton(node.Button(),
                                                           ui::TutorialEvCode::CharacterJob_AcquisitionSkillIcon);
    }
    for (const JobSkill* prerequisite : skill->Prev()) links.emplace_back(skill, prerequisite);
  });
  lines->ForEach(links, [&](SkillBoardLineView& line, const auto& link) { line.Set(*link.first, *link.second, job); });
}

engine::Task<> SkillBoardView::CenterOnSkillView(const JobSkill& skill, double seconds) {
  auto move = engine::Tween::FromTo(scrollRect->Content()->AnchoredPosition(), PositionThatCenters(skill), seconds,
                                    [this](glm::vec2 position) { ScrollTo(position); });
  const rx::Guard moving(move.SetTarget(*this).Play().Owned());
  co_await move;
}

rx::Guard SkillBoardView::HoldStill() {
  auto& group = Object().GetOrAdd<engine::CanvasGroup>();
  group.SetBlocksRaycasts(false);
  return rx::Guard([weak = engine::Weak(group)] {
    if (weak) weak->SetBlocksRaycasts(true);
  });
}

glm::vec3 SkillBoardView::WorldPositionOf(const JobSkill& skill) const {
  return nodesOffset->Object().Transform().TransformPoint(glm::vec3(skill.TreePos(), 0));
}

// Zooms around the middle of the view.
void SkillBoardView::Zoom(float scale) {
  const glm::vec2 position = scrollRect->Content()->AnchoredPosition() * (scale / zoomScale);
  zoomScale = scale;
  scrollRect->Content()->Object().Transform().SetLocalScale({scale, scale, 1});
  FitContent();
  ScrollTo(position);
}

// The content is never smaller than the viewport, so a small board stays in the middle.
void SkillBoardView::FitContent() {
  engine::RectTransform& content = *scrollRect->Content();
  const engine::RectPlace place{.anchoredPosition = content.AnchoredPosition(),
                                .sizeDelta = glm::max(boardSize, scrollRect->Viewport()->Size() / zoomScale)};
  if (place != content.Place()) content.SetPlace(place);
}

void SkillBoardView::ScrollTo(glm::vec2 position) {
  const glm::vec2 reach = glm::max((boardSize * zoomScale - scrollRect->Viewport()->Size()) / 2.f, 0.f);
  scrollRect->Content()->SetAnchoredPosition(glm::clamp(position, -reach, reach));
  scrollRect->SetVelocity({0, 0});
}

glm::vec2 SkillBoardView::PositionThatCenters(const JobSkill& skill) const {
  return -(skill.TreePos() + nodesOffset->AnchoredPosition()) * zoomScale;
}

}  // namespace character
