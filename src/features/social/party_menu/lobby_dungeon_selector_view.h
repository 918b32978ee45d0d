// The dialog that selects the stage of a party: the story's chapters and the contents at the left, their stages beside
// them, and the details of the selected stage.
//
//   selector = LobbyDungeonSelectorView::Open(DungeonSelectMode::Search, [this](uint32_t stageId) { Search(stageId);
//   });

#pragma once

#include <set>

#include "features/dungeons/stages/detail/dungeon_stage_detail_view.h"
#include "features/social/party_menu/rules/party_contents.h"
#include "features/story/chapters/selector/story_lists.h"
#include "ui/dialogs/open_closable.h"

namespace social {

// A list whose owner creates the rows.
struct DungeonStageListView : story::StoryListView {
  using StoryListView::ShowRows;
};

// Returns the stage's id, or 0 for any stage; none if the dialog was closed.
class LobbyDungeonSelectorView : public ui::ClosableDialogView<std::optional<uint32_t>> {
 public:
  static rx::Disposable Open(DungeonSelectMode mode, std::function<void(uint32_t stageId)> pick);

 private:
  void Created() override;
  void SetUp(DungeonSelectMode value);

  void ShowContents();
  void ShowAreas();
  story::StoryListRow ChapterRow(size_t index);
  story::StoryListRow ContentsRow(const pmaster::Contents& row);
  story::StoryListRow AreaRow(const dungeons::DungeonArea& area);
  story::StoryListRow StageRow(const dungeons::StagePtr& row);

  void PickAnyStage();
  void ToggleStory();
  void PickChapter(size_t index);
  void PickContents(const pmaster::Contents& picked);
  void ToggleArea(const dungeons::DungeonArea& area);
  void PickStage(const dungeons::StagePtr& picked);
  void Decide();

  engine::Ref<DungeonStageListView> contentsView{this, "contentsView"}, dungeonView{this, "dungeonView"};
  engine::Ref<story::StoryStageListView> storyView{this, "storyView"};
  engine::Ref<engine::SceneObject> emptyTexts{this, "emptyTexts"}, detailPanel{this, "detailPanel"};
  engine::Ref<engine::Text> dungeonName{this, "dungeonName"};
  engine::Ref<dungeons::DungeonStageDetailView> detail{this, "detail"};
  engine::Ref<engine::Button> selectButton{this, "selectButton"};

  DungeonSelectMode mode = DungeonSelectMode::Search;
  story::StoryPtr story;
  master::List<pmaster::Contents> allContents;
  std::map<uint32_t, std::vector<dungeons::AreaPtr>> areas;  // areas by contents id

  bool isAnyStage = false, isStoryOpen = false;
  std::optional<size_t> chapter;
  const pmaster::Contents* contents = nullptr;
  std::set<uint32_t> openAreas;
  dungeons::StagePtr stage;
};

}  // namespace social
