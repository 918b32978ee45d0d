// The dialog in which the player picks a stage of any chapter. It stays open after a pick.

#pragma once

#include "features/story/chapters/rules/dungeon_story.h"
#include "ui/dialogs/open_closable.h"

namespace story {

class StoryChapterListView;
class StoryStageListView;

class StageSelecterView : public ui::InformationDialogView {
 public:
  using Pick = std::function<void(const StoryStageData&)>;

  StageSelecterView();
  ~StageSelecterView() override;

  // `pick` is called for open stages only. Disposing the result closes the dialog.
  static rx::Disposable Open(const StoryPtr& story, const StoryStageData& shown, Pick pick);

 private:
  void Show(const StoryPtr& story, const StoryStageData& shown, const Pick& pick);

  engine::Ref<StoryChapterListView> chapterListView{this, "chapterListView"};
  engine::Ref<StoryStageListView> stageListView{this, "stageListView"};
};

}  // namespace story
