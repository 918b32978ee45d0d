// The story screen: everything on it follows one stage.

#pragma once

#include "engine/scene/component.h"
#include "features/story/chapters/rules/dungeon_story.h"

namespace common {
class HeaderMenuView;
}
namespace dungeons {
class AroundButtonView;
class DungeonBonusListScrollView;
class DungeonStageDetailView;
}  // namespace dungeons
namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine
namespace ui {
class AssetBundleImage;
}

namespace story {

class RoundButtonView;
class StageTimelineScrollListView;

class DungeonStoryView : public engine::Component {
 public:
  DungeonStoryView();
  ~DungeonStoryView() override;

  // The story must outlive the view. Without `scrolls` the timeline stays where it is.
  void Show(const DungeonStory& story, const StoryStageData& stage, bool scrolls);

  common::HeaderMenuView& Header() const;
  RoundButtonView& RoundButton() const;
  rx::Observable<const StoryStageData*> ObserveTimelineTap() const;
  rx::Observable<rx::Unit> ObserveSelectorTap() const;
  rx::Observable<rx::Unit> ObserveAroundTap() const;

 private:
  void ShowTitles(const DungeonStory& story, const StoryStageData& stage);
  void ShowNarration(const StoryStageData& stage);
  void ShowDetails(const StoryStageData& stage);

  engine::Ref<ui::AssetBundleImage> backgroundImageView, stageCharacterView;
  engine::Ref<common::HeaderMenuView> header;
  engine::Ref<engine::Text> chapterNumberText, chapterTitleText, episodeText, stageText;
  engine::Ref<engine::Button> buttonStageSlecter;
  engine::Ref<engine::Image> stageTypeIcon;
  engine::Ref<engine::SceneObject> clearBatch, narrationView;
  engine::Ref<engine::Text> narrationText, eventBattlePowerText;
  engine::Ref<dungeons::DungeonStageDetailView> battleDetailView;
  engine::Ref<dungeons::DungeonBonusListScrollView> bonusListScrollView;
  engine::Ref<dungeons::AroundButtonView> aroundButtonView;
  engine::Ref<StageTimelineScrollListView> stageTimelineScrollListView;
  engine::Ref<RoundButtonView> roundButtonView;
  const StoryQuestData* shownQuest = nullptr;
  rx::SerialDisposable narrationFade;
};

}  // namespace story
