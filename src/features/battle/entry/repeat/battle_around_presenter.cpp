#include "features/battle/entry/repeat/battle_around_presenter.h"

#include "app/settings/screen_sleep.h"
#include "app/stored_data/player_queries.h"
#include "engine/rx/sources.h"
#include "engine/rx/time.h"
#include "engine/task/waits.h"
#include "features/battle/entry/repeat/battle_around_setting_view.h"
#include "features/battle/entry/room/entry_party.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/jobs.h"
#include "pmaster/job.pb.h"
#include "proto/stored_data.pb.h"
#include "scene/action_logs/action_log.h"
#include "scene/navigation/transition.h"
#include "ui/device_status/low_battery_mode_view.h"
#include "ui/marquee/general_marquee.h"
#include "ui/sounds/mute.h"

namespace battle {
namespace {

using Presenter = BattleAroundPresenter;
using scene::ActionLog;

struct AroundRun {
  explicit AroundRun(AroundModelPtr model) : model(std::move(model)) {}

  bool IsJobLevelMax() const {
    return app::FindRecord(stored.Get<proto::StoredJob>(), jobId)->level() >=
           master::JobMaster::MaxLevel(*master::Find<pmaster::Job>(jobId));
  }

  const AroundModelPtr model;
  const app::StoredContext& stored = app::StoredContext::Instance();
  const uint32_t jobId = app::CurrentJob(stored)->job_id();
  const items::LightweightInventory inventory{stored};
  const rx::Guard awake = app::KeepScreenAwake();
  bool isEndReserve = false;
  std::unique_ptr<rx::CompositeDisposable> lowBattery;
  rx::CompositeDisposable subscriptions;
};

struct CurrentRun : app::Singleton<CurrentRun> {
  std::unique_ptr<AroundRun> run;
};

AroundRun* FindRun() { return CurrentRun::Exists() ? CurrentRun::Instance().run.get() : nullptr; }

void StopRun(FinishReason reason) {
  if (!FindRun()) return;
  const auto run = std::move(CurrentRun::Instance().run);
  auto& model = *run->model;
  ActionLog::Send(
      ActionLog::CreateBattleAroundFinish(model.stageId, false, static_cast<int32_t>(reason), model.digestedAroundNum));
  model.digestedAroundNum = 0;
  model.isActive = false;
}

FinishReason CountBattle(AroundRun& run) {
  using enum FinishReason;
  auto& model = *run.model;
  if (model.aroundNum > 0) {
    ++model.digestedAroundNum;
    if (--model.aroundNum == 0) return Complete;
    // A boost pack may have expired.
    model.aroundNum = std::min(model.aroundNum, model.aroundNumMax + GetAroundNumMax());
  }
  if (model.isLevelMaxEnd && run.IsJobLevelMax()) return LvMax;
  if (model.isCharacterMaxEnd && run.inventory.Character().IsMax()) return CharaMax;
  if (model.isAccessoryMaxEnd && run.inventory.Accessory().IsMax()) return AccessoryMax;
  if (model.isBagMaxEnd && run.inventory.Bag().IsMax()) return BagMax;
  return run.isEndReserve ? Lose : None;
}

void ConnectOverlay(AroundRun& run, ui::LowBatteryModeView& overlay) {
  auto& connections = *run.lowBattery;
  const engine::Weak<ui::LowBatteryModeView> view = overlay;
  const auto showAlert = [&](const rx::Observable<bool>& isFull, void (ui::LowBatteryModeView::*enable)(bool)) {
    connections << isFull.Subscribe([view, enable](bool isOn) {
      if (view) (*view.*enable)(isOn);
    });
  };
  showAlert(
      run.stored.ObserveStoredData<proto::StoredJob>().Select([&run](const auto&) { return run.IsJobLevelMax(); }),
      &ui::LowBatteryModeView::EnableAlertLevelMax);
  showAlert(run.inventory.Character().ObserveMax(), &ui::LowBatteryModeView::EnableAlertCharacterMax);
  showAlert(run.inventory.Accessory().ObserveMax(), &ui::LowBatteryModeView::EnableAlertAccessoryMax);
  showAlert(run.inventory.Bag().ObserveMax(), &ui::LowBatteryModeView::EnableAlertBagMax);
  connections << overlay.ObserveInputEndRequest().Subscribe([](rx::Unit) { Presenter::SetLowBatteryMode(false); });
  connections << overlay.ObserveInputOpenDialog().Subscribe(
      [](rx::Unit) { Presenter::CreateBattleAroundDialog(true); });
  connections << ui::GeneralMarquee::Instance().Suspend();
  connections << ui::Mute();
  connections << overlay.ContinueMode();
}

rx::Observable<bool> ObserveDuringRun(bool (*read)()) {
  return FindRun() ? rx::EveryValueChanged<bool>([read] { return read(); }) : rx::Never<bool>();
}

}  // namespace

void Presenter::StartBattleAround(const AroundModelPtr& model, uint32_t stageId) {
  if (FindRun()) return;
  auto& run = CurrentRun::Instance().run;
  run = std::make_unique<AroundRun>(model);
  model->isActive = true;
  model->stageId = stageId;
  run->subscriptions << scene::SoftReset::ObserveSoftReset().Subscribe([](rx::Unit) { EndBattleAround(); });
  run->subscriptions << rx::EveryValueChanged<bool>([model] {
                          return model->IsLowBatteryMode();
                        }).Subscribe(&SetLowBatteryMode);
  if (model->IsParty()) {
    run->subscriptions << EntryParty::ObserveLeaderChanged().Subscribe(&OnRoomLeaderChanged);
    run->subscriptions << EntryParty::ObserveAutoBattleNum().Subscribe(&OnRoomAutoBattleNum);
  }
  ActionLog::Send(ActionLog::CreateBattleAroundStart(stageId, false, model->aroundNum));
}

void Presenter::StartBattleBackground(BattleAroundSettingModel& model, uint32_t stageId) {
  model.stageId = stageId;
  ActionLog::Send(ActionLog::CreateBattleAroundStart(stageId, true, model.aroundNum));
}

FinishReason Presenter::ExecBattleAround() {
  const auto reason = FindRun() ? CountBattle(*FindRun()) : FinishReason::None;
  if (reason != FinishReason::None) StopRun(reason);
  return reason;
}

void Presenter::EndBattleAround() { StopRun(FinishReason::Abort); }

void Presenter::EndBattleAroundReserve() {
  if (auto* run = FindRun()) run->isEndReserve = true;
}

bool Presenter::IsActiveBattleAround() { return GetBattleAroundNum() != 0 && FindRun()->model->isActive; }
bool Presenter::IsActiveLowBatteryMode() { return IsActiveBattleAround() && FindRun()->model->IsLowBatteryMode(); }
bool Presenter::IsAroundBattleIDeadEnd() { return FindRun() && FindRun()->model->isDeadEnd; }
int32_t Presenter::GetBattleAroundNum() { return FindRun() ? FindRun()->model->aroundNum : 0; }

rx::Observable<bool> Presenter::ObserveActiveBattleAround() { return ObserveDuringRun(&IsActiveBattleAround); }
rx::Observable<bool> Presenter::ObserveActiveLowBatteryMode() { return ObserveDuringRun(&IsActiveLowBatteryMode); }

void Presenter::AddRewardsBattleAround(const proto::BattleClear& clear) {
  if (auto* run = FindRun()) run->model->AddRewards(clear);
}

void Presenter::CreateBattleAroundDialog(bool isBattle) {
  auto* const run = FindRun();
  if (!run) return;
  run->subscriptions << BattleAroundSettingView::Open(run->model, isBattle, BattleAroundSettingView::ViewMode::Full,
                                                      [] {
                                                        if (!IsActiveBattleAround()) EndBattleAround();
                                                      });
}

void Presenter::SetLowBatteryMode(bool isActive) {
  auto* const run = FindRun();
  if (!run) return;
  run->model->SetLowBatteryMode(isActive);
  if (!isActive) return run->lowBattery.reset();
  if (run->lowBattery) return;
  auto* const overlay = ui::OpenLowBatteryMode();
  if (!overlay) return run->model->SetLowBatteryMode(false);
  run->lowBattery = std::make_unique<rx::CompositeDisposable>();
  ConnectOverlay(*run, *overlay);
}

engine::Task<> Presenter::WaitResult() {
  const auto& time = engine::FrameLoop::Current().Time();
  const double end =
      time.unscaled + master::MasterUtil::TryGetConstantValue<float>("battle_lowbattery_result_interval").value_or(5);
  co_await engine::Until([&] { return time.unscaled >= end || !IsActiveLowBatteryMode(); });
}

void Presenter::UpdateAutoBattleNum() {
  if (FindRun() && FindRun()->model->isPartyLeader) EntryParty::SetAutoBattleNum(GetBattleAroundNum());
}

void Presenter::OnRoomLeaderChanged(bool isLeaderNow) {
  if (!FindRun() || !FindRun()->model->IsParty()) return;
  if (isLeaderNow) {
    FindRun()->model->aroundNum = 0;
    UpdateAutoBattleNum();
  }
  EndBattleAround();
}

void Presenter::OnRoomAutoBattleNum(int32_t count) {
  if (!FindRun() || !FindRun()->model->isPartyMember) return;
  FindRun()->model->aroundNum = count;
  if (count == 0) EndBattleAround();
}

}  // namespace battle
