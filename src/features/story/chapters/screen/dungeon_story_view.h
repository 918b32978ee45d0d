// The story screen. All of its parts show the selected stage.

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

  // The story must outlive the view. `scrolls` moves the timeline to the stage.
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

  engine::Ref<ui::AssetBundleImage> backgroundImageView{this, "backgroundImageView"};
  engine::Ref<ui::AssetBundleImage> stageCharacterView{this, "stageCharacterView"};
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<engine::Text> chapterNumberText{this, "chapterNumberText"};
  engine::Ref<engine::Text> chapterTitleText{this, "chapterTitleText"};
  engine::Ref<engine::Text> episodeText{this, "episodeText"};
  engine::Ref<engine::Text> stageText{this, "stageText"};
  engine::Ref<engine::Button> buttonStageSlecter{this, "buttonStageSlecter"};
  engine::Ref<engine::Image> stageTypeIcon{this, "stageTypeIcon"};
  engine::Ref<engine::SceneObject> clearBatch{this, "clearBatch"}, narrationView{this, "narrationView"};
  engine::Ref<engine::Text> narrationText{this, "narrationText"}, eventBattlePowerText{this, "eventBattlePowerText"};
  engine::Ref<dungeons::DungeonStageDetailView> battleDetailView{this, "battleDetailView"};
  engine::Ref<dungeons::DungeonBonusListScrollView> bonusListScrollView{this, "bonusListScrollView"};
  engine::Ref<dungeons::AroundButtonView> aroundButtonView{this, "aroundButtonView"};
  engine::Ref<StageTimelineScrollListView> stageTimelineScrollListView{this, "stageTimelineScrollListView"};
  engine::Ref<RoundButtonView> roundButtonView{this, "roundButtonView"};
  const StoryQuestData* shownQuest = nullptr;
  rx::SerialDisposable narrationFade;
};

}  // namespace story
