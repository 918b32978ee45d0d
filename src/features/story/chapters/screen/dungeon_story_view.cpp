#include "features/story/chapters/screen/dungeon_story_view.h"

#include "app/text/localized_format_string.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/theme.h"
#include "features/common/header/header_menu_view.h"
#include "features/dungeons/stages/detail/dungeon_stage_detail_view.h"
#include "features/dungeons/stages/start/around_button_view.h"
#include "features/story/chapters/screen/round_button_view.h"
#include "features/story/chapters/screen/stage_timeline.h"
#include "features/story/chapters/stage_marks.h"
#include "pmaster/stage.pb.h"
#include "ui/images/asset_bundle_image.h"

namespace story {
namespace {

void ShowStagePicture(ui::AssetBundleImage& image, uint32_t resourceId) {
  image.Object().SetActive(resourceId != 0);
  if (resourceId != 0) image.SetAssetPath(assets::AssetPath(std::to_string(resourceId)));
}

}  // namespace

DungeonStoryView::DungeonStoryView() = default;
DungeonStoryView::~DungeonStoryView() = default;

common::HeaderMenuView& DungeonStoryView::Header() const { return *header; }
RoundButtonView& DungeonStoryView::RoundButton() const { return *roundButtonView; }
rx::Observable<rx::Unit> DungeonStoryView::ObserveSelectorTap() const { return buttonStageSlecter->ObserveClick(); }
rx::Observable<rx::Unit> DungeonStoryView::ObserveAroundTap() const { return aroundButtonView->ObserveTrigger(); }
rx::Observable<const StoryStageData*> DungeonStoryView::ObserveTimelineTap() const {
  return stageTimelineScrollListView->ObserveTapEvent();
}

void DungeonStoryView::Show(const DungeonStory& story, const StoryStageData& stage, bool scrolls) {
  ShowStagePicture(*backgroundImageView, stage.StageMaster().background_resource_id());
  ShowTitles(story, stage);
  ShowNarration(stage);
  ShowDetails(stage);

  engine::UpdateCanvases();  // the timeline needs its size to scroll
  const StoryQuestData& quest = story.GetQuestData(stage.indexes);
  if (std::exchange(shownQuest, &quest) != &quest) stageTimelineScrollListView->ResetList(quest);
  stageTimelineScrollListView->SelectStage(stage, scrolls);
}

void DungeonStoryView::ShowTitles(const DungeonStory& story, const StoryStageData& stage) {
  using app::Term;
  const StoryChapterData& chapter = story.GetChapterData(stage.indexes);
  const StoryEpisodeData& episode = story.GetEpisodeData(stage.indexes);
  chapterNumberText->SetText(Term("StoryMode/Chapter", chapter.index));
  chapterTitleText->SetText(chapter.name);
  episodeText->SetText(Term("StoryMode/Heading", Term("StoryMode/Episode", episode.index), episode.name));
  stageText->SetText(stage.dungeonStage->Name());
  stageTypeIcon->SetSprite(engine::Glyph(StageGlyph(stage)));
  clearBatch->SetActive(stage.IsClear());
}

// A character's line is shown with the character's picture, the narrator's in italics.
void DungeonStoryView::ShowNarration(const StoryStageData& stage) {
  const bool isNarrated = stage.Narration() == NarrationType::Narration;
  ShowStagePicture(*stageCharacterView, isNarrated ? 0 : stage.StageMaster().character_resource_id());
  narrationView->SetActive(stage.Narration() != NarrationType::None);
  if (!narrationView->IsActive()) return;
  narrationText->SetRichText(isNarrated ? "<i>" + stage.NarrationText() + "</i>" : stage.NarrationText());
  auto& group = narrationView->GetOrAdd<engine::CanvasGroup>();
  const auto fade = [&group](float alpha) { group.SetAlpha(alpha); };
  narrationFade = engine::Tween::FromTo(0.f, 1.f, 0.3, fade).SetTarget(group).Play().Owned();
}

void DungeonStoryView::ShowDetails(const StoryStageData& stage) {
  battleDetailView->Object().SetActive(stage.IsBattle());
  eventBattlePowerText->Object().SetActive(stage.IsBattle() && stage.isEventStage);
  battleDetailView->SetRecommendsPower(!stage.isEventStage);
  aroundButtonView->SetDungeonStage(stage.dungeonStage);
  engine::UpdateCanvases();  // the lists take their size from the layout
  if (stage.IsBattle()) battleDetailView->SetDungeonStage(stage.dungeonStage);
  bonusListScrollView->SetDungeonStage(stage.dungeonStage);
}

}  // namespace story
