#include "features/social/lobby/entry/lobby_battle_around_presenter.h"

#include "features/battle/entry/repeat/battle_around_presenter.h"
#include "features/battle/entry/repeat/battle_around_setting_view.h"
#include "features/social/lobby/rules/lobby_dungeon.h"
#include "features/social/party/rules/party_instance.h"

namespace social {

using battle::BattleAroundPresenter;
using battle::BattleAroundSettingView;

LobbyBattleAroundPresenter::LobbyBattleAroundPresenter(party::PartyInstance& party, dungeons::AroundButtonView& button)
    : party(party), button(button) {
  button.Object().SetActive(false);
  subscriptions << button.ObserveTrigger().Subscribe([this](auto) { OpenWindow(); });
}

bool LobbyBattleAroundPresenter::IsRunning() { return BattleAroundPresenter::IsActiveBattleAround(); }
void LobbyBattleAroundPresenter::AbandonRun() { BattleAroundPresenter::EndBattleAround(); }

bool LobbyBattleAroundPresenter::ContinueRun() {
  BattleAroundPresenter::ExecBattleAround();
  SetCount(BattleAroundPresenter::GetBattleAroundNum());
  return BattleAroundPresenter::IsActiveBattleAround();
}

void LobbyBattleAroundPresenter::EndRun() {
  window.Clear();
  model.reset();
  SetCount(0);
}

void LobbyBattleAroundPresenter::SetStage(const LobbyDungeon& dungeon) {
  window.Clear();
  model.reset();
  followedCount.reset();
  isRepeatable = dungeon.IsRepeatable();
  limit = dungeon.RepeatLimit();
  if (!BattleAroundPresenter::IsActiveBattleAround()) SetCount(0);
  FollowRoom();
}

void LobbyBattleAroundPresenter::FollowRoom() {
  const bool isLeader = party.IsLeader();
  const uint32_t count = party.IsInRoom() ? party.CurrentRoom()->AutoBattleCount() : 0;
  button.Object().SetActive(isRepeatable && (isLeader || count > 0));
  if (isLeader || count == followedCount) return;

  followedCount = count;
  window.Clear();
  model.reset();
  if (count == 0) return BattleAroundPresenter::EndBattleAround();
  if (!isRepeatable || BattleAroundPresenter::IsActiveBattleAround()) return;
  model = std::make_shared<battle::BattleAroundSettingModel>(limit);
  model->SetParty(false);
  model->aroundNum = static_cast<int32_t>(count);
  model->isActive = true;
}

void LobbyBattleAroundPresenter::OpenWindow() {
  constexpr auto kMode = BattleAroundSettingView::ViewMode::Full;
  if (!party.IsLeader()) {
    // Closing it doesn't take the member out of the run.
    if (model) window = BattleAroundSettingView::Open(model, false, kMode, [kept = model] { kept->isActive = true; });
    return;
  }
  if (!model) model = std::make_shared<battle::BattleAroundSettingModel>(limit);
  model->SetParty(true);
  window = BattleAroundSettingView::Open(model, false, kMode, [this] { SetCount(IsSetUp() ? model->aroundNum : 0); });
}

void LobbyBattleAroundPresenter::SetCount(int32_t count) {
  const auto value = static_cast<uint32_t>(count);
  if (party.IsLeader() && party.CurrentRoom()->AutoBattleCount() != value) Run(party.SetAutoBattleNum(value));
}

bool LobbyBattleAroundPresenter::IsSetUp() const {
  return !BattleAroundPresenter::IsActiveBattleAround() && model && model->isActive && model->aroundNum > 0;
}

void LobbyBattleAroundPresenter::Begin(uint32_t stageId) {
  if (IsSetUp()) BattleAroundPresenter::StartBattleAround(std::exchange(model, nullptr), stageId);
}

}  // namespace social
