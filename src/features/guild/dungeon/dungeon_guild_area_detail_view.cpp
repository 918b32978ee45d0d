/*
 * Shows an area, keeps one of its boss groups selected and works out what the player can do with
 * it. SetDungeonArea fills the list and ends in SelectBossGroup, where taps on the list's buttons
 * also arrive. SelectBossGroup updates the views of the selection, stores it and ends in Refresh.
 * Refresh also runs whenever the start conditions change, so whatever depends on them without a
 * new selection belongs there.
 */
#include "features/guild/dungeon/dungeon_guild_area_detail_view.h"

#include "engine/rx/sources.h"
#include "features/dungeons/stages/detail/dungeon_ranking_bonus_popup.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "features/guild/dungeon/rules/dungeon_guild_stage.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "pmaster/area.pb.h"

namespace guild {

using app::Term;

void DungeonGuildAreaDetailView::Created() {
  buttons.emplace(*bossGroupButtons);
  subscriptions << rankingBonusDialogButton->ObserveClick().Subscribe([this](auto) { OpenRankingRewards(); })
                << dungeons::ObserveStartConditions().Subscribe([this](auto) { Refresh(); });
}

void DungeonGuildAreaDetailView::SetDungeonArea(const GuildAreaPtr& value, const BossGroupPtr& selected) {
  area = value;
  areaImage->SetAssetPath(area->LargeImageAssetPath());
  areaImage->Object().SetActive(area->Area().resource_id_1() != 0);
  areaNameText->SetText(area->Name());
  areaDescriptionText->SetText(area->Description());
  playableTimeListView->SetDungeonPlayableTimeList(area->PlayableTimeList());

  const auto show = [this](DungeonGuildBossGroupButtonView& button, const BossGroupPtr& shown) {
    button.SetBossGroup(shown);
    // Still compares with the previous selection. SelectBossGroup corrects the marks at the end of
    // SetDungeonArea.
    button.SetSelected(shown == group.Value());
  };
  const auto listen = [this](DungeonGuildBossGroupButtonView& button, const BossGroupPtr&) {
    taps << button.OnTapButton().Subscribe([this](const BossGroupPtr& tapped) { SelectBossGroup(tapped); });
  };
  // Drops the subscriptions for the previous list before SetList adds new ones, so that they don't
  // pile up.
  taps.Clear();
  buttons->SetList(area->BossGroupList(), show, listen);
  SelectBossGroup(selected);
}

void DungeonGuildAreaDetailView::SelectBossGroup(const BossGroupPtr& value) {
  using Status = DungeonGuildBossGroupStatus;
  // Without a group the status is None, which also keeps the timer's line below from dereferencing
  // null.
  const Status status = value ? value->GetBossGroupStatus() : Status::None;
  for (const auto& pair : buttons->GetPairs()) pair.view->SetSelected(pair.model == value);
  progressView->SetBossGroup(status != Status::None ? value : nullptr);
  timerView->SetDungeonTimer(status == Status::Challenging ? value->Timer() : dungeons::DungeonTimer());
  rankingBonuses.clear();
  if (value) rankingBonuses = DungeonGuildStage::RankingBonusList(value->ViewDungeonStage()->Id());
  rankingBonusDialogButton->Object().SetActive(!rankingBonuses.empty());
  stageDetailView->Object().SetActive(value != nullptr);
  startButtonView->Object().SetActive(value != nullptr);
  if (value) {
    stageDetailView->SetDungeonStage(value->ViewDungeonStage());
    ShowStartButton(*value);
  }
  // Stored before Refresh, which reads the selection from here, and after the views, so that
  // observers of the property find them up to date.
  group = value;
  Refresh();
}

void DungeonGuildAreaDetailView::ShowStartButton(const DungeonGuildBossGroup& selected) {
  const bool isRunning = selected.GetBossGroupStatus() == DungeonGuildBossGroupStatus::Challenging;
  startButtonView->SetButtonTextObservable(
      rx::Return(isRunning ? Term("Dungeon/BattleReady") : Term("Dungeon/StageRelease")));
  startButtonView->SetBattleStartCheck(selected.BattleStartCheck());
  startButtonView->ShowBadge(selected.IsShowBadge());
}

// Called when the time, the party or the player's role has changed.
void DungeonGuildAreaDetailView::Refresh() {
  // The start conditions can change before the first area is set.
  if (!area) return;
  const auto& selected = group.Value();
  const bool isRunning = selected && selected->IsRaidRunning();
  areaDescriptionText->Object().SetActive(!isRunning);
  giveupButton->Object().SetActive(isRunning);
  giveupButton->SetInteractable(GuildUtils::May(GuildRight::GiveUpDungeons));
  // One resettable group anywhere in the area is enough, even if it isn't the selected one.
  resetButton->SetInteractable(std::ranges::any_of(area->BossGroupList(), &DungeonGuildBossGroup::IsEnableResetButton));

  // Without a selection there is no obstacle, but SelectBossGroup has hidden the start button
  // then.
  const char* const obstacle = selected ? FindStartObstacle(*area, *selected) : nullptr;
  startButtonView->SetInteractable(!obstacle);
  noticeText->SetText(obstacle ? Term(obstacle).ToString() : "");
}

void DungeonGuildAreaDetailView::OpenRankingRewards() {
  rankingRewards = dungeons::DungeonRankingBonusPopup::Create(rankingBonusDialogButton->Rectangle(),
                                                              Term("Dungeon/RankingRewardTitleDamage"), rankingBonuses);
}

}  // namespace guild
