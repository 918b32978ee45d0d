/*
 * Fills a dialog from one RaidHistory and shows several histories one after another.
 * SetRaidHistory sets the stage, the result, the ranks and the rewards in turn, and the lists get
 * new controllers each time. The view comes from ui::ResidentView and can still hold the previous
 * raid, so each part must be overwritten or cleared. ShowLatest fetches the histories,
 * ShowSequential walks through them and Show waits for each dialog to be answered.
 */
#include "features/battle/hud/ranking/damage_ranking_dialog.h"

#include "app/asset_names/asset_names.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/enumeration_texts.h"
#include "master/look_up.h"
#include "master/queries/contents.h"
#include "master/queries/monsters.h"
#include "master/queries/stages.h"
#include "net/api/battle_api.h"
#include "pmaster/all.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_system.pb.h"
#include "schema/each_row.h"
#include "ui/dialogs/until_closed.h"
#include "ui/resident_view.h"

namespace battle {
namespace {

// Searches the stage's sequences in order and returns the first monster with boss type 1. Returns
// null if the stage has none.
master::RowPtr<pmaster::Monster> FindRaidBoss(const pmaster::Stage& stage) {
  for (const auto* sequence : master::StageSequences(stage)) {
    for (const auto* monster : master::WaveMonsterList(*sequence)) {
      if (monster->boss_type() == 1) return master::Find<pmaster::Monster>(monster->monster_id());
    }
  }
  return nullptr;
}

}  // namespace

void DamageRankingDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
}

void DamageRankingDialogView::SetRaidHistory(const proto::RaidHistory& history) {
  ShowStage(history.stage_id());
  successObject->SetActive(history.result());
  failureObject->SetActive(!history.result());
  partyNameText->SetText(app::Term("Party/Name", history.party_name()));
  // A raid without a party name hides the whole text, because the term around the name would
  // otherwise remain.
  partyNameText->Object().SetActive(!history.party_name().empty());
  ShowRanks(history);
  ShowRewards(history);
}

void DamageRankingDialogView::ShowStage(uint32_t stageId) {
  // Clears the texts of the previous raid.
  for (engine::Text* const text : {titleText.Get(), bossNameText.Get(), difficultyText.Get()}) text->SetText("");
  // The image is cleared before the lookups, since the early returns below would leave the old
  // boss on display.
  bossIconImage->ClearImage();

  const auto stage = master::Find<pmaster::Stage>(stageId);
  if (!stage) return engine::LogError(engine::Format("Master stage(id={0}) not found.", stageId));
  const auto boss = FindRaidBoss(*stage);
  // Without a boss the title stays empty too, because it is set only after this check.
  if (!boss) return;

  if (const auto contents = master::FindContents(*stage)) titleText->SetText(master::Name(*contents));
  bossNameText->SetText(master::Name(*boss));
  bossIconImage->SetAssetPath(std::to_string(app::ToMonsterIconId(static_cast<int>(boss->model_id()))));
  // Difficulty 0 has no label here, so the text stays cleared.
  if (stage->difficulty() == 0) return;
  difficultyText->SetText(master::Localize(proto::EnumGroup::Difficulty, stage->difficulty()));
}

void DamageRankingDialogView::ShowRanks(const proto::RaidHistory& history) {
  using realtime::messages::RankingRow;
  std::vector<RankingRow> rows;
  for (const auto& [rank, entry] : history.damage_ranking()) {
    rows.push_back({entry.name(), static_cast<int32_t>(rank), static_cast<int64_t>(entry.score()), entry.party()});
  }
  // The ranks are the keys of a protobuf map, which has no defined iteration order. Ranks read as
  // 3, 1, 2 are listed as 1, 2, 3.
  std::ranges::sort(rows, {}, &RankingRow::rank);
  // Replaces the controller of the previous raid, if there is one, with a new one on the same
  // scroll view.
  entries.emplace(*entryScrollView);
  entries->SetList(std::move(rows), [](DamageRankRow& view, const RankingRow& row) { view.SetRanking(row); }, {}, true);
}

void DamageRankingDialogView::ShowRewards(const proto::RaidHistory& history) {
  std::vector<Reward> list;
  for (const auto& [type, received] : history.rewards()) {
    // A group of rewards can hold several kinds of reward. Each becomes its own entry, with the
    // map key as its flag, so one key can yield many icons.
    schema::UseEach(received.ok(), [&, flag = static_cast<common::RewardFlagType>(type)](const auto& reward) {
      list.emplace_back(flag, common::BonusFactory::Create(reward));
    });
  }
  // Groups the rewards by flag. The stable sort keeps the rewards of one flag in the order in
  // which they were added.
  std::ranges::stable_sort(list, {}, &Reward::first);
  rewards.emplace(*rewardScrollView);
  rewards->SetList(
      std::move(list), [](RewardGroupIcon& view, const Reward& reward) { view.Setup(reward.first, reward.second); }, {},
      true);
  // A lost raid still lists its rewards, but thinned and without interaction, and the note says
  // that they were missed.
  rewardThinner->SetThin(!history.result());
  rewardThinner->Object().GetOrAdd<engine::CanvasGroup>().SetInteractable(history.result());
  rewardNote->SetText(history.result() ? app::Term("Battle/RaidRewardsReceived")
                                       : app::Term("Battle/RaidRewardsMissed"));
}

engine::Task<> DamageRankingDialogUtil::Show(proto::RaidHistory history) {
  using View = DamageRankingDialogView;
  // The callback owns a copy of the history, so it doesn't depend on the lifetime of the caller's
  // object.
  const auto setUp = [history](View& view) { view.SetRaidHistory(history); };
  co_await ui::AnswerOf(ui::ClosableDialog<View>::Builder(ui::ResidentView<View>(), setUp).BuildOnWindow());
}

engine::Task<> DamageRankingDialogUtil::ShowSequential(std::vector<proto::RaidHistory> histories) {
  // Waits for each dialog before opening the next, so they never overlap. An empty list opens
  // none. `histories` is taken by value and so stays alive in the coroutine across the waits.
  for (const auto& history : histories) co_await Show(history);
}

engine::Task<> DamageRankingDialogUtil::ShowLatest() {
  const auto latest = co_await net::BattleApi::RaidHistory().InBackground();
  co_await ShowSequential({latest->list().begin(), latest->list().end()});
}

}  // namespace battle
