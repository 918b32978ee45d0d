// The strip with a quest's stages. Free battles are on a lower track than the stages of the story.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/story/chapters/rules/dungeon_story.h"
#include "ui/lists/scroll_list_controller.h"

namespace story {

class StageTimelineScrollListNodeView : public engine::Component {
 public:
  // `next` is null for the quest's last stage.
  void Setup(const StoryStageData& stage, const StoryStageData* next);
  void Selected(const StoryStageData* stage) { selected->SetActive(stage == nodeData); }
  rx::Observable<const StoryStageData*> ObserveTapEvent() const;

 private:
  void ShowGlowLine(const StoryStageData& stage, const StoryStageData& next);

  engine::Ref<engine::Image> glowLine{this, "glowLine"};
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::SceneObject> selected{this, "selected"}, clearMark{this, "clearMark"};
  engine::Ref<engine::Text> name{this, "name"};
  const StoryStageData* nodeData = nullptr;
};

class StageTimelineScrollListView : public engine::Component {
 public:
  // The quest must outlive the view.
  void ResetList(const StoryQuestData& quest);
  void SelectStage(const StoryStageData& stage, bool scrolls);
  rx::Observable<const StoryStageData*> ObserveTapEvent() const { return tapped; }

 private:
  engine::Ref<ui::HorizontalScrollView> scrollView{this, "scrollView"};
  std::optional<ui::ScrollListController<StageTimelineScrollListNodeView, const StoryStageData*>> nodes;
  const StoryStageData* selectedStage = nullptr;
  rx::Subject<const StoryStageData*> tapped;
  rx::CompositeDisposable nodeTaps;
};

}  // namespace story
