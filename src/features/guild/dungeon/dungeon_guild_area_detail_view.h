// An area of the guild dungeon with its dungeons, one of which is selected. Members open, reset or give up the selected
// dungeon here.

#pragma once

#include "engine/rx/property.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/dungeons/stages/detail/dungeon_stage_detail_view.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_ranking_bonus.h"
#include "features/dungeons/stages/start/dungeon_battle_start_button_view.h"
#include "features/dungeons/stages/time/dungeon_playable_time_list_view.h"
#include "features/guild/dungeon/dungeon_guild_area_list_item_view.h"
#include "features/guild/dungeon/dungeon_guild_boss_group_button_view.h"
#include "features/guild/dungeon/dungeon_guild_progress_view.h"
#include "features/guild/dungeon/rules/dungeon_guild_area.h"
#include "ui/images/asset_bundle_image.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/lists/scroll_view.h"

namespace guild {

// Displays the area that its owner passes in and holds the selection itself, which the owner can
// read or observe. Clicks on start, reset and give up are only passed on as observables; the owner
// carries them out, using Area() and SelectedBossGroup() to learn what they apply to. The
// selection changes both through SetDungeonArea and through taps on the list.
class DungeonGuildAreaDetailView : public engine::Component {
 public:
  // The area must not be null, as it is dereferenced at once. The selection may be null.
  void SetDungeonArea(const GuildAreaPtr& value, const BossGroupPtr& selected);
  const GuildAreaPtr& Area() const { return area; }
  const BossGroupPtr& SelectedBossGroup() const { return group.Value(); }  // null for an area without dungeons
  rx::Observable<BossGroupPtr> ObserveBossGroup() const { return group; }

  rx::Observable<rx::Unit> OnClickStartObservable() const { return startButtonView->OnClickStartObservable(); }
  rx::Observable<rx::Unit> OnClickResetObservable() const { return resetButton->ObserveClick(); }
  rx::Observable<rx::Unit> OnClickGiveupObservable() const { return giveupButton->ObserveClick(); }

 private:
  void Created() override;
  void SelectBossGroup(const BossGroupPtr& value);
  void ShowStartButton(const DungeonGuildBossGroup& selected);
  void Refresh();
  void OpenRankingRewards();

  engine::Ref<ui::AssetBundleImage> areaImage{this, "areaImage"};
  engine::Ref<engine::Text> areaNameText{this, "areaNameText"}, areaDescriptionText{this, "areaDescriptionText"};
  engine::Ref<DungeonGuildProgressView> progressView{this, "progressView"};
  engine::Ref<DungeonGuildTimerView> timerView{this, "timerView"};
  engine::Ref<dungeons::DungeonPlayableTimeListView> playableTimeListView{this, "playableTimeListView"};
  engine::Ref<ui::HorizontalScrollView> bossGroupButtons{this, "bossGroupButtons"};
  engine::Ref<dungeons::DungeonStageDetailView> stageDetailView{this, "stageDetailView"};
  engine::Ref<engine::Button> rankingBonusDialogButton{this, "rankingBonusDialogButton"};
  engine::Ref<engine::Button> resetButton{this, "resetButton"}, giveupButton{this, "giveupButton"};
  engine::Ref<dungeons::DungeonBattleStartButtonView> startButtonView{this, "startButtonView"};
  engine::Ref<engine::Text> noticeText{this, "noticeText"};  // the reason why the dungeon can't be started

  // Null until the first SetDungeonArea; Refresh does nothing until then.
  GuildAreaPtr area;
  // Written only by SelectBossGroup, so that the selection and its views change together.
  rx::ReactiveProperty<BossGroupPtr> group;
  std::vector<dungeons::DungeonRankingBonus> rankingBonuses;  // of the selected dungeon's next boss
  // Optional because it needs the bound scroll view. Created() fills it and has to run before
  // SetDungeonArea.
  std::optional<ui::ScrollListController<DungeonGuildBossGroupButtonView, BossGroupPtr>> buttons;
  // The taps on the list's buttons, apart from the other subscriptions because they are replaced
  // with each area.
  rx::CompositeDisposable taps;
  // Holds the open popup; assigning another disposes of the previous one.
  rx::SerialDisposable rankingRewards;
};

}  // namespace guild
