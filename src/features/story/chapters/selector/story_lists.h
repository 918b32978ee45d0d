// The lists of chapters and stages in the stage selector. A tap on a locked chapter or quest shows what opens it.

#pragma once

#include <set>

#include "engine/rx/subject.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/dungeons/stages/time/dungeon_timer_view.h"
#include "features/story/chapters/rules/dungeon_story.h"
#include "ui/lists/scroll_list_controller.h"

namespace story {

// A row of either list: a chapter, the header of a quest, or a stage.
struct StoryListRow {
  std::string title;
  const char* glyph = nullptr;
  bool isChallenge = false, isClear = false, isSelected = false, isIndented = false;
  std::function<void()> tap = {};
  dungeons::DungeonTimer timer = {};  // shown unless it is always open
};

class StoryListNodeView : public engine::Component {
 public:
  void Show(const StoryListRow& row);

 private:
  void Created() override;

  engine::Ref<engine::SceneObject> indent{this, "indent"};
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> title{this, "title"};
  engine::Ref<dungeons::DungeonTimerView> timerView{this, "timerView"};
  engine::Ref<engine::SceneObject> clearSymbol{this, "clearSymbol"};
  engine::Ref<engine::SceneObject> selectFrame{this, "selectFrame"};
  engine::Setting<float> lockAlpha{this, "lockAlpha", 0.5f};
  std::function<void()> tap;
};

class StoryListView : public engine::Component {
 protected:
  // Replaces the rows and keeps the scroll position.
  void ShowRows(std::vector<StoryListRow> rows);
  void ScrollTo(int index) { scrollView->MoveToTargetIndex(index); }

 private:
  engine::Ref<ui::VerticalScrollView> scrollView{
      this, "scrollView", engine::LaidOut{R"({ "@style": "list", "@at": "Fill", "cellHeight": 88 })"}};
  std::optional<ui::ScrollListController<StoryListNodeView, StoryListRow>> controller;
};

class StoryChapterListView : public StoryListView {
 public:
  // Chapters without stages are left out.
  void ResetList(StoryPtr value, size_t chapterIndex);
  // Emits the index of each open chapter that is tapped.
  rx::Observable<size_t> ObserveSelected() const { return selected; }

 private:
  // Returns the row of the chapter.
  int ShowChapters(size_t chapterIndex);
  void Choose(size_t chapterIndex);

  StoryPtr story;
  rx::Subject<size_t> selected;
};

// Lists the stages of a chapter below a header for each quest, which a tap unfolds.
class StoryStageListView : public StoryListView {
 public:
  // Unfolds the quest of the selected stage. Parties aren't offered scenarios.
  void ResetList(StoryPtr value, size_t chapterIndex, bool isPartyMode = false);
  void SetStoryStageData(const StoryStageData* stage);
  // Emits each tapped stage, locked ones too.
  rx::Observable<const StoryStageData*> ObserveTapped() const { return tapped; }

 private:
  // Returns the row of the selected stage, or -1.
  int UpdateList();
  StoryListRow HeaderRow(const StoryEpisodeData& episode, size_t questIndex);
  StoryListRow StageRow(const StoryStageData& stage);
  void Toggle(const StoryQuestData& quest, const std::string& title);
  const StoryQuestData* SelectedQuest() const;

  StoryPtr story;
  const StoryChapterData* chapter = nullptr;
  const StoryStageData* selectedStage = nullptr;
  std::set<const StoryQuestData*> openQuests;
  bool partyMode = false;
  rx::Subject<const StoryStageData*> tapped;
};

}  // namespace story
