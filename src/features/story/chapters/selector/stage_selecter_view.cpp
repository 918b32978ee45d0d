#include "features/story/chapters/selector/stage_selecter_view.h"

#include "audio/se_helper.h"
#include "features/common/unlocks/lock_view.h"
#include "features/story/chapters/selector/story_lists.h"

namespace story {

StageSelecterView::StageSelecterView() = default;
StageSelecterView::~StageSelecterView() = default;

rx::Disposable StageSelecterView::Open(const StoryPtr& story, const StoryStageData& shown, Pick pick) {
  return ui::OpenClosable<StageSelecterView>(
      [story, &shown, pick = std::move(pick)](StageSelecterView& view) { view.Show(story, shown, pick); });
}

void StageSelecterView::Show(const StoryPtr& story, const StoryStageData& shown, const Pick& pick) {
  engine::LayoutNow(Object());  // the lists need their size to scroll
  chapterListView->ResetList(story, shown.indexes.chapter);
  stageListView->SetStoryStageData(&shown);
  stageListView->ResetList(story, shown.indexes.chapter);

  subscriptions << chapterListView->ObserveSelected().Subscribe(
      [this, story](size_t chapter) { stageListView->ResetList(story, chapter); });
  subscriptions << stageListView->ObserveTapped().Subscribe([this, pick](const StoryStageData* stage) {
    if (!stage->IsChallenge()) return common::ShowLockCondition(stage->dungeonStage->Name(), stage->GetConditionText());
    audio::SeHelper::Select();
    stageListView->SetStoryStageData(stage);
    pick(*stage);
  });
}

}  // namespace story
