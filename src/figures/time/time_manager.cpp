#include "figures/time/time_manager.h"

#include "engine/effects/vfx_instance.h"
#include "engine/loop/per_loop.h"
#include "engine/rx/property.h"
#include "engine/tween/tween.h"

namespace figures {
namespace {

struct BattleClocks {
  float stage = 1, logic = 1, effects = 1, ui = 1;
  bool isLogicStopped = false;
  rx::ReactiveProperty<float> global{1.f};
};

BattleClocks& Clocks() { return engine::PerLoop<BattleClocks>(); }

void PushScales(float global) {
  engine::VfxInstance::SetTimeScale(Clocks().effects * global);
  engine::Tween::SetTimeScale(Clocks().ui * global);
}

}  // namespace

float TimeManager::GlobalScale() { return Clocks().global.Value(); }

void TimeManager::SetGlobalScale(float scale) {
  if (scale == GlobalScale()) return;
  PushScales(scale);
  Clocks().global = scale;
}

rx::Observable<float> TimeManager::OnChangeGlobalScaleAsObservable() { return Clocks().global.Observe(); }

void TimeManager::SetBattleStageScale(float scale) { Clocks().stage = scale; }
void TimeManager::SetBattleLogicScale(float scale) { Clocks().logic = scale; }

void TimeManager::SetVfxEffectScale(float scale) {
  Clocks().effects = scale;
  PushScales(GlobalScale());
}

void TimeManager::SetBattleUiScale(float scale) {
  Clocks().ui = scale;
  PushScales(GlobalScale());
}

void TimeManager::StopBattleLogic(bool isStop) { Clocks().isLogicStopped = isStop; }

float TimeManager::NormalizedBattleStageScale() { return Clocks().stage * GlobalScale(); }
float TimeManager::NormalizedBattleLogicScale() { return Clocks().isLogicStopped ? 0 : Clocks().logic * GlobalScale(); }
float TimeManager::NormalizedVfxEffectScale() { return Clocks().effects * GlobalScale(); }
float TimeManager::NormalizedBattleUiScale() { return Clocks().ui * GlobalScale(); }

float TimeManager::DeltaTime() { return static_cast<float>(engine::FrameLoop::Current().Time().delta) * GlobalScale(); }

void TimeManager::Reset() {
  BattleClocks& clocks = Clocks();
  clocks.stage = clocks.logic = clocks.effects = clocks.ui = 1;
  clocks.isLogicStopped = false;
  PushScales(1);
  clocks.global = 1.f;
}

}  // namespace figures
