#include "features/story/chapters/selector/story_lists.h"

#include "app/text/localized_format_string.h"
#include "audio/se_helper.h"
#include "engine/ui/canvas.h"
#include "engine/ui/theme.h"
#include "features/common/unlocks/lock_view.h"
#include "features/story/chapters/stage_marks.h"

namespace story {

using app::Term;
using audio::SeHelper;

void StoryListNodeView::Created() {
  subscriptions << button->ObserveClick().Subscribe([this](auto) {
    if (const auto action = tap) action();  // a copy, because the action may refill this row
  });
}

void StoryListNodeView::Show(const StoryListRow& row) {
  tap = row.tap;
  indent->SetActive(row.isIndented);
  icon->SetSprite(engine::Glyph(row.isChallenge ? row.glyph : "lock"));
  title->SetText(row.title);
  timerView->SetDungeonTimer(row.timer);
  clearSymbol->SetActive(row.isClear);
  selectFrame->SetActive(row.isSelected);
  Object().GetOrAdd<engine::CanvasGroup>().SetAlpha(row.isChallenge ? 1 : lockAlpha.Get());
}

void StoryListView::ShowRows(std::vector<StoryListRow> rows) {
  if (!controller) controller.emplace(*scrollView);
  controller->SetList(std::move(rows), &StoryListNodeView::Show);
}

// ---- Chapters

void StoryChapterListView::ResetList(StoryPtr value, size_t chapterIndex) {
  story = std::move(value);
  ScrollTo(ShowChapters(chapterIndex));
}

int StoryChapterListView::ShowChapters(size_t chapterIndex) {
  std::vector<StoryListRow> rows;
  int selectedRow = -1;
  for (size_t index = 0; index < story->chapters.size(); ++index) {
    const StoryChapterData& chapter = story->chapters[index];
    if (chapter.stageCount == 0) continue;
    if (index == chapterIndex) selectedRow = static_cast<int>(rows.size());
    rows.push_back({.title = Term("StoryMode/Heading", Term("StoryMode/Chapter", chapter.index), chapter.name),
                    .glyph = "map",
                    .isChallenge = chapter.isChallenge,
                    .isClear = chapter.IsClear(),
                    .isSelected = index == chapterIndex,
                    .tap = [this, index] { Choose(index); }});
  }
  ShowRows(std::move(rows));
  return selectedRow;
}

void StoryChapterListView::Choose(size_t chapterIndex) {
  const StoryChapterData& chapter = story->chapters[chapterIndex];
  if (!chapter.isChallenge) return common::ShowLockCondition(chapter.name, chapter.GetConditionText());
  SeHelper::Select();
  ShowChapters(chapterIndex);
  selected.OnNext(chapterIndex);
}

// ---- Stages

void StoryStageListView::ResetList(StoryPtr value, size_t chapterIndex, bool isPartyMode) {
  story = std::move(value);
  chapter = &story->chapters.at(chapterIndex);
  partyMode = isPartyMode;
  openQuests = {SelectedQuest()};
  ScrollTo(UpdateList());
}

void StoryStageListView::SetStoryStageData(const StoryStageData* stage) {
  selectedStage = stage;
  if (chapter) UpdateList();
}

const StoryQuestData* StoryStageListView::SelectedQuest() const {
  return selectedStage ? &story->GetQuestData(selectedStage->indexes) : nullptr;
}

int StoryStageListView::UpdateList() {
  std::vector<StoryListRow> rows;
  int selectedRow = -1;
  for (const StoryEpisodeData& episode : chapter->episodes) {
    for (size_t index = 0; index < episode.quests.size(); ++index) {
      rows.push_back(HeaderRow(episode, index));
      if (!openQuests.contains(&episode.quests[index])) continue;
      for (const StoryStageData& stage : episode.quests[index].stages) {
        if ((stage.isEventStage && stage.IsClear()) || (partyMode && !stage.IsBattle())) continue;
        if (&stage == selectedStage) selectedRow = static_cast<int>(rows.size());
        rows.push_back(StageRow(stage));
      }
    }
  }
  ShowRows(std::move(rows));
  return selectedRow;
}

StoryListRow StoryStageListView::HeaderRow(const StoryEpisodeData& episode, size_t questIndex) {
  const StoryQuestData& quest = episode.quests[questIndex];
  std::string title = Term("StoryMode/Heading", Term("StoryMode/Episode", episode.index), episode.name);
  if (episode.quests.size() > 1) title = engine::Format("{0}-{1}", title, questIndex + 1);
  return {.title = title,
          .glyph = openQuests.contains(&quest) ? "chevron_up" : "chevron_down",
          .isChallenge = quest.isChallenge,
          .isClear = quest.IsClear(),
          .isSelected = &quest == SelectedQuest(),
          .tap = [this, &quest, title] { Toggle(quest, title); }};
}

StoryListRow StoryStageListView::StageRow(const StoryStageData& stage) {
  return {.title = stage.dungeonStage->ViewName(),
          .glyph = StageGlyph(stage),
          .isChallenge = stage.IsChallenge(),
          .isClear = stage.IsClear(),
          .isSelected = &stage == selectedStage,
          .isIndented = true,
          .tap = [this, &stage] { tapped.OnNext(&stage); }};
}

void StoryStageListView::Toggle(const StoryQuestData& quest, const std::string& title) {
  if (!quest.isChallenge) return common::ShowLockCondition(title, quest.GetConditionText());
  if (openQuests.erase(&quest) > 0) {
    SeHelper::SubMenuClose();
  } else {
    SeHelper::SubMenuOpen();
    openQuests.insert(&quest);
  }
  UpdateList();
}

}  // namespace story
