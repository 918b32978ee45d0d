#include "features/story/chapters/screen/stage_timeline.h"

#include <glm/trigonometric.hpp>

#include "engine/ui/rect_transform.h"
#include "engine/ui/theme.h"
#include "features/story/chapters/stage_marks.h"

namespace story {
namespace {

constexpr float kNodeWidth = 190;  // the layout's cellWidth

float TrackHeight(const StoryStageData& stage) { return stage.Type() == StageType::FreeBattle ? 14 : 32; }

}  // namespace

void StageTimelineScrollListNodeView::Setup(const StoryStageData& stage, const StoryStageData* next) {
  nodeData = &stage;
  button->Rectangle().SetAnchoredPosition({0, TrackHeight(stage)});
  icon->SetSprite(engine::Glyph(StageGlyph(stage)));
  icon->SetColor(engine::ThemeColor(stage.IsChallenge() ? "heading" : "muted"));
  clearMark->SetActive(stage.IsClear());
  name->SetText(stage.dungeonStage->Name());
  name->SetColor(engine::ThemeColor(stage.IsChallenge() ? "text" : "muted"));
  glowLine->Object().SetActive(next != nullptr);
  if (next) ShowGlowLine(stage, *next);
}

// The line reaches halfway to the next node, and slopes if that node is on the other track.
void StageTimelineScrollListNodeView::ShowGlowLine(const StoryStageData& stage, const StoryStageData& next) {
  const float from = TrackHeight(stage), to = TrackHeight(next);
  glowLine->Rectangle().SetAnchoredPosition({kNodeWidth / 2, (from + to) / 2});
  glowLine->Object().Transform().SetLocalAngles({0, 0, glm::degrees(std::atan2(to - from, kNodeWidth))});
  glowLine->SetColor(engine::ThemeColor(next.IsChallenge() ? "warning" : "control"));
}

rx::Observable<const StoryStageData*> StageTimelineScrollListNodeView::ObserveTapEvent() const {
  return button->ObserveClick().Select([this](auto) { return nodeData; });
}

void StageTimelineScrollListView::ResetList(const StoryQuestData& quest) {
  if (!nodes) nodes.emplace(*scrollView);
  nodeTaps.Clear();
  std::vector<const StoryStageData*> stages;
  for (const StoryStageData& stage : quest.stages) stages.push_back(&stage);
  const auto show = [this, &quest](StageTimelineScrollListNodeView& node, const StoryStageData* stage) {
    const size_t next = stage->indexes.stage + 1;
    node.Setup(*stage, next < quest.stages.size() ? &quest.stages[next] : nullptr);
    node.Selected(selectedStage);
  };
  const auto listen = [this](StageTimelineScrollListNodeView& node, auto) {
    nodeTaps << node.ObserveTapEvent().Subscribe([this](const StoryStageData* stage) { tapped.OnNext(stage); });
  };
  nodes->SetList(std::move(stages), show, listen, true);
}

void StageTimelineScrollListView::SelectStage(const StoryStageData& stage, bool scrolls) {
  selectedStage = &stage;
  for (const auto& node : nodes->GetPairs()) {
    if (node.view) node.view->Selected(&stage);
  }
  if (scrolls) nodes->MoveToTargetIndex(static_cast<int>(stage.indexes.stage));
}

}  // namespace story
