#include "features/social/lobby/entry/lobby_battle_around_presenter.h"

#include "features/battle/entry/repeat/battle_around_setting_view.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/social/lobby/rules/lobby_dungeon.h"
#include "features/social/party/rules/party_instance.h"

namespace social {

using battle::RepeatRole;
using battle::RepeatRun;
using battle::RepeatSettings;

LobbyBattleAroundPresenter::LobbyBattleAroundPresenter(party::PartyInstance& party, dungeons::AroundButtonView& button)
    : party(party), button(button) {
  button.Object().SetActive(false);
  subscriptions << button.ObserveTrigger().Subscribe([this](auto) { OpenWindow(); });
}

void LobbyBattleAroundPresenter::EndRun() {
  window.Clear();
  setUp.reset();
  SetCount(0);
}

void LobbyBattleAroundPresenter::SetStage(const LobbyDungeon& dungeon) {
  window.Clear();
  setUp.reset();
  followedCount.reset();
  isRepeatable = dungeon.IsRepeatable();
  limit = dungeon.RepeatLimit();
  if (!RepeatRun::IsActive()) SetCount(0);
  FollowRoom();
}

void LobbyBattleAroundPresenter::FollowRoom() {
  const bool isLeader = party.IsLeader();
  const uint32_t count = party.IsInRoom() ? party.CurrentRoom()->AutoBattleCount() : 0;
  button.Object().SetActive(isRepeatable && (isLeader || count > 0));
  if (isLeader || count == followedCount) return;

  followedCount = count;
  window.Clear();
  setUp.reset();
  if (count == 0) return RepeatRun::End();
  if (!isRepeatable || RepeatRun::IsActive()) return;
  setUp = RepeatSettings::Load(limit);
  setUp->battles = static_cast<int32_t>(count);
}

void LobbyBattleAroundPresenter::OpenWindow() {
  using Window = battle::BattleAroundSettingView;
  if (RepeatRun::IsActive()) return RepeatRun::OpenSettings();
  if (!party.IsLeader()) {
    if (setUp) window = Window::Open(setUp, Window::Use::BeforeRun, RepeatRole::Member);
    return;
  }
  const auto offered = setUp ? setUp : RepeatSettings::Load(limit);
  window = Window::Open(offered, Window::Use::BeforeRun, RepeatRole::Leader, [this, offered](bool isWanted) {
    setUp = isWanted ? offered : nullptr;
    SetCount(isWanted ? offered->battles : 0);
  });
}

void LobbyBattleAroundPresenter::SetCount(int32_t count) {
  const auto value = static_cast<uint32_t>(count);
  if (party.IsLeader() && party.CurrentRoom()->AutoBattleCount() != value) Run(party.SetAutoBattleNum(value));
}

void LobbyBattleAroundPresenter::Begin(uint32_t stageId) {
  if (!setUp) return;
  RepeatRun::Start(std::exchange(setUp, nullptr), stageId, party.IsLeader() ? RepeatRole::Leader : RepeatRole::Member);
}

}  // namespace social
