#include "features/battle/entry/repeat/repeat_run.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/settings/screen_sleep.h"
#include "app/singleton.h"
#include "app/stored_data/player_queries.h"
#include "engine/rx/property.h"
#include "engine/rx/sources.h"
#include "engine/rx/time.h"
#include "engine/task/waits.h"
#include "features/battle/entry/repeat/battle_around_setting_view.h"
#include "features/battle/entry/repeat/low_battery_overlay.h"
#include "features/battle/entry/room/entry_party.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/master_util.h"
#include "proto/battle_result.pb.h"
#include "proto/stored_data.pb.h"
#include "scene/action_logs/action_log.h"
#include "scene/navigation/scene.h"
#include "schema/each_row.h"
#include "ui/alerts/alert_dialog.h"

namespace battle {
namespace {

using engine::Task;
using scene::ActionLog;
using Mode = RepeatSettings::Mode;

enum class Phase {
  Entering,  // the entry into a battle was requested
  Fighting,  // from the battle's start until its result screen closes
  Returned,  // the next screen is open, and the battle isn't counted yet
  Pausing,
};

struct CurrentRun {
  const RepeatSettingsPtr settings;
  const uint32_t stageId;
  const RepeatRole role;

  Phase phase = Phase::Entering;
  int32_t battlesDone = 0;
  bool isLost = false;  // whether the last battle was lost
  rx::ReactiveProperty<common::Bonuses> rewards{};

  const uint32_t jobId = app::CurrentJob(app::StoredContext::Instance())->job_id();
  const rx::Guard awake = app::KeepScreenAwake();
  rx::Guard lowBattery{};
  rx::CompositeDisposable subscriptions{};
};

struct Runs : app::Singleton<Runs> {
  std::unique_ptr<CurrentRun> current;
  std::weak_ptr<ui::AlertDialog> reasonOfLast;  // while it is open
};

CurrentRun* FindRun() { return Runs::Exists() ? Runs::Instance().current.get() : nullptr; }

// Names the stop condition that was met, as the player may have been away for hours. Other ends need no message.
void TellWhyStopped(FinishReason reason, int32_t battlesDone) {
  constexpr std::pair<FinishReason, const char*> kConditions[] = {
      {FinishReason::LvMax, "Battle/AroundLevelIsMax"},
      {FinishReason::Lose, "Battle/AroundDeadEnd"},
      {FinishReason::CharaMax, "Battle/AroundCharacterMaxEnd"},
      {FinishReason::AccessoryMax, "Battle/AroundAccessoryMaxEnd"},
      {FinishReason::BagMax, "Battle/AroundBagMaxEnd"}};
  for (const auto& [condition, term] : kConditions)
    if (condition == reason)
      Runs::Instance().reasonOfLast =
          ui::OpenOk(app::Term("Battle/AroundEnded", battlesDone, app::Term(term).ToString()));
}

void Stop(FinishReason reason) {
  if (!FindRun()) return;
  const auto run = std::move(Runs::Instance().current);
  if (run->role == RepeatRole::Leader) EntryParty::SetAutoBattleNum(0);
  ActionLog::Send(
      ActionLog::CreateBattleAroundFinish(run->stageId, false, static_cast<int32_t>(reason), run->battlesDone));
  TellWhyStopped(reason, run->battlesDone);
}

FinishReason CountBattle(CurrentRun& run) {
  RepeatSettings& settings = *run.settings;
  const bool isLost = std::exchange(run.isLost, false);
  if (--settings.battles <= 0) return FinishReason::Complete;
  // A boost pack that allowed more battles may have expired.
  settings.battles = std::min(settings.battles, BaseRepeatBattles() + ExtraRepeatBattles());
  if (run.role == RepeatRole::Leader) EntryParty::SetAutoBattleNum(settings.battles);
  const auto full = FindReasonToStop(settings, run.jobId);
  return full == FinishReason::None && isLost && settings.isDeadEnd ? FinishReason::Lose : full;
}

void FollowScene(const scene::Scene& scene) {
  CurrentRun& run = *FindRun();
  if (scene.LoadName() == "battle") {
    run.phase = Phase::Fighting;
  } else if (run.phase != Phase::Fighting) {
    RepeatRun::End();
  } else if (scene.LoadName() != "battle_result") {
    run.phase = Phase::Returned;
    ++run.battlesDone;
    // In another scene than the lobby, the player has left the party.
    if (run.role != RepeatRole::Alone && scene.LoadName() != "field_lobby") RepeatRun::End();
  }
}

void FollowParty(CurrentRun& run) {
  // A new leader has to start a new run.
  run.subscriptions << EntryParty::ObserveLeaderChanged().Subscribe([](bool) { RepeatRun::End(); });
  if (run.role != RepeatRole::Member) return;
  run.subscriptions << EntryParty::ObserveAutoBattleNum().Subscribe([&settings = *run.settings](int32_t count) {
    settings.battles = count;
    if (count == 0) RepeatRun::End();
  });
}

Task<> Pause() {
  constexpr double kSeconds = 1;
  const auto isInputFree = [] { return app::SharedInteractableMask::Instance().Mask() == app::InteractableMask::None; };
  co_await engine::Until(isInputFree);  // the new screen is ready
  co_await engine::Frames(2);           // notices wait for free input, and a run may take hours
  {
    const auto lock = app::LockInput();
    co_await engine::Seconds(kSeconds);
  }
  co_await engine::Until(isInputFree);  // in those frames, the player may have started the battle or left the screen
}

rx::Observable<bool> ObserveDuringRun(bool (*read)()) {
  return FindRun() ? rx::EveryValueChanged<bool>([read] { return read(); }) : rx::Never<bool>();
}

void AddUp(common::Bonuses& sums, const common::Bonus& bonus) {
  const auto same = std::ranges::find_if(sums, [&bonus](const auto& sum) {
    return sum.type == bonus.type && sum.id == bonus.id && sum.rarity == bonus.rarity;
  });
  if (same == sums.end()) return sums.push_back(bonus);
  same->quantity += bonus.quantity;
}

}  // namespace

void RepeatRun::Start(const RepeatSettingsPtr& settings, uint32_t stageId, RepeatRole role) {
  if (FindRun() || settings->battles <= 0) return;
  Runs::Instance().current.reset(new CurrentRun{.settings = settings, .stageId = stageId, .role = role});
  CurrentRun& run = *FindRun();
  run.subscriptions << scene::LifeCycle::ObserveBind().Subscribe([](const scene::Scene* next) { FollowScene(*next); });
  run.subscriptions << scene::SoftReset::ObserveSoftReset().Subscribe([](rx::Unit) { End(); });
  if (role != RepeatRole::Alone) FollowParty(run);
  run.subscriptions << rx::EveryValueChanged<bool>([settings] {
                         return settings->mode == Mode::LowBattery;
                       }).Subscribe(&SetLowBatteryMode);
  ActionLog::Send(ActionLog::CreateBattleAroundStart(stageId, false, settings->battles));
}

void RepeatRun::LogBackgroundRun(const RepeatSettings& settings, uint32_t stageId) {
  ActionLog::Send(ActionLog::CreateBattleAroundStart(stageId, true, settings.battles));
}

Task<bool> RepeatRun::Next(Screen screen) {
  if (FindRun() && FindRun()->phase == Phase::Returned) {
    const auto reason = CountBattle(*FindRun());
    if (reason != FinishReason::None) {
      Stop(reason);
      co_return false;
    }
    FindRun()->phase = Phase::Pausing;
    co_await Pause();
  }
  // During the pause, the player may have ended the run or joined a party, and the stage may have closed.
  while (FindRun()) {
    if (!screen.canEnter(FindRun()->stageId)) {
      End();
      break;
    }
    FindRun()->phase = Phase::Entering;
    if (screen.enter()) co_return true;
    co_await engine::NextFrame();
  }
  co_return false;
}

void RepeatRun::End() { Stop(FinishReason::Abort); }

bool RepeatRun::IsActive() { return FindRun() != nullptr; }
bool RepeatRun::IsLowBatteryMode() { return FindRun() && FindRun()->settings->mode == Mode::LowBattery; }
int32_t RepeatRun::BattlesLeft() { return FindRun() ? FindRun()->settings->battles : 0; }
rx::Observable<bool> RepeatRun::ObserveActive() { return ObserveDuringRun(&IsActive); }
rx::Observable<bool> RepeatRun::ObserveLowBatteryMode() { return ObserveDuringRun(&IsLowBatteryMode); }
Task<> RepeatRun::UntilOver() {
  co_await engine::Until([] { return !IsActive() && Runs::Instance().reasonOfLast.expired(); });
}

// Saves the options after each victory.
void RepeatRun::Win(const proto::BattleClear& clear) {
  CurrentRun* const run = FindRun();
  if (!run) return;
  common::Bonuses sums = run->rewards.Value();
  for (const auto& [type, rewards] : clear.rewards()) {
    schema::UseEach(rewards.ok(), [&](const auto& reward) { AddUp(sums, common::BonusFactory::Create(reward)); });
  }
  run->rewards.Publish(std::move(sums));
  run->settings->Save();
}

void RepeatRun::Lose() {
  if (FindRun()) FindRun()->isLost = true;
}

Task<> RepeatRun::WaitResult() {
  const auto& time = engine::FrameLoop::Current().Time();
  const double end =
      time.unscaled + master::MasterUtil::TryGetConstantValue<float>("battle_lowbattery_result_interval").value_or(5);
  co_await engine::Until([&] { return time.unscaled >= end || !IsLowBatteryMode(); });
}

void RepeatRun::OpenSettings() {
  const CurrentRun* const run = FindRun();
  if (!run) return;
  BattleAroundSettingView::Open(run->settings, BattleAroundSettingView::Use::InRun, run->role, [](bool goesOn) {
    if (!goesOn) return End();
    if (FindRun() && FindRun()->role == RepeatRole::Leader) EntryParty::SetAutoBattleNum(BattlesLeft());
  }).Forget();
}

void RepeatRun::SetLowBatteryMode(bool isOn) {
  CurrentRun* const run = FindRun();
  if (!run) return;
  run->settings->Switch(Mode::LowBattery, isOn);
  if (!isOn) return run->lowBattery.Dispose();
  if (run->lowBattery.IsDisposed()) run->lowBattery = ShowLowBatteryOverlay(run->jobId);
  // Switch the mode off if there is no window for its overlay.
  if (run->lowBattery.IsDisposed()) run->settings->Switch(Mode::LowBattery, false);
}

rx::Observable<common::Bonuses> RepeatRun::ObserveRewards() {
  return FindRun() ? FindRun()->rewards.Observe() : rx::Never<common::Bonuses>();
}

}  // namespace battle
