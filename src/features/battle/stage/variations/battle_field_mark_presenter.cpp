/*
 * Ties a gimmick character's life, messages and casting to the status panel, and fills the gauge
 * of the current round. BindGimickCharacter sets up the panel, and from then on changes of wave,
 * life and state arrive through subscriptions that are released together. The timer member holds
 * either the clock of a cast or the quick fill after a won round, so starting one replaces the
 * other. timerRound tells which round that gauge belongs to.
 */
#include "features/battle/stage/variations/battle_field_mark_presenter.h"

#include "engine/loop/frame_loop.h"
#include "engine/random/random.h"
#include "engine/task/waits.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/stage/variations/battle_field_gimick_status_view.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "master/master_util.h"

namespace battle {

// A round time of at least 1 keeps SetSkillTimer from dividing by zero.
BattleFieldMarkPresenter::BattleFieldMarkPresenter(BattleFieldGimickStatusView& view, BattleFieldData& field,
                                                   int roundWaveNum, uint32_t roundTime)
    : view(&view), field(field), roundWaveNum(roundWaveNum), roundTime(static_cast<float>(std::max(roundTime, 1u))) {}

int BattleFieldMarkPresenter::CurrentRound() const { return RoundOf(field.CurrentWaveNumber()); }

void BattleFieldMarkPresenter::BindGimickCharacter(const ControllerPtr& character) {
  // The binding ends with the model or with this object, whichever comes first.
  const auto subscriptions = std::make_shared<rx::CompositeDisposable>();
  const rx::Disposable unbind([subscriptions] { subscriptions->Dispose(); });
  // Replacing the former binding has to come before BindStatus: its guard hides the panel, which
  // BindStatus then shows again.
  binding = unbind;
  character->GetModelDisposer() << unbind;

  gimmickCharacter = character;
  BindStatus(*character, *subscriptions);
  BindCasting(*character, *subscriptions);
}

void BattleFieldMarkPresenter::BindStatus(BattleCharacterController& character,
                                          rx::CompositeDisposable& subscriptions) {
  const Life& life = character.Data().hp;
  view->SetActive(true);
  // RoundOf counts from 0, hence the 1: seven waves in rounds of three give (7 - 1) / 3 + 1 = 3
  // gauges.
  view->Setup(character.Data(), RoundOf(field.TotalWaveNumber()) + 1);
  subscriptions << life.ObserveValueChanged().Subscribe([this, &life](rx::Unit) { view->SetHp(life); });
  subscriptions << character.events.statusMessage.Subscribe([this](const std::string& text) {
    if (!text.empty()) view->SetStatusMessage(text);
  });
  subscriptions << field.ObserveCurrentWaveNumber().Subscribe(
      [this](int wave) { view->SetCurrentRound(RoundOf(wave)); });
  subscriptions << character.ObserveSkillSuccess().Subscribe(
      [this](int) { view->Round(CurrentRound()).SkillSuccess(); });
  // Hides the panel when the binding ends, unless the panel is already gone.
  subscriptions << rx::Guard([view = view] {
    if (view) view->SetActive(false);
  });
}

void BattleFieldMarkPresenter::BindCasting(BattleCharacterController& character,
                                           rx::CompositeDisposable& subscriptions) {
  const auto isFighting = [this](auto) { return field.Status() == BattleStatus::Battle; };
  subscriptions << field.ObserveInBattle().Where(isFighting).Subscribe([this, &character](bool) {
    if (!character.IsState(CharacterState::Cast)) character.ActiveCharacter().ForceState(CharacterState::Cast);
    // Later waves of the same round, and a cast resumed by SetMidwayStartView, keep their running
    // clock. Only a new round starts from zero.
    if (timerRound != CurrentRound()) SetSkillTimer(0);
  });
  // When a flinch or another state ends in the default state during the fight, the character goes
  // back to casting.
  subscriptions << character.StateMachine().ObserveStateChanged().Where(isFighting).Subscribe([&character](auto) {
    if (character.IsDefaultState()) character.ActiveCharacter().ForceState(CharacterState::Cast);
  });
  subscriptions << character.Data().hp.ObserveValueChanged().Where(isFighting).Subscribe([this, &character](rx::Unit) {
    ChangeDamageState(character);
  });
}

void BattleFieldMarkPresenter::SetSkillTimer(float elapsed) {
  timerRound = CurrentRound();
  // The start is moved back by the progress already made. At battle time 40 with 5 elapsed it is
  // 35, so at time 50 a cast of 30 seconds stands at 15 / 30 = 0.5.
  const float startTime = field.totalBattleTime.Value() - elapsed;
  timer = field.totalBattleTime.Subscribe([this, startTime](float time) {
    if (!view || gimmickCharacter.expired()) return;
    BattleFieldSkillView& gauge = view->Round(timerRound);
    // A completed gauge stays full even though the clock runs on.
    if (!gauge.IsSucsess()) gauge.SetCastRatio((time - startTime) / roundTime);
  });
}

void BattleFieldMarkPresenter::SetMidwayStartView(float elapsed) {
  SetSkillTimer(elapsed);
  if (gimmickCharacter.expired()) return;
  // SetSkillTimer has just set timerRound, so joining in round 2 marks rounds 0 and 1 as
  // completed.
  for (int round = 0; round < timerRound; ++round) view->Round(round).SkillSuccess();
}

void BattleFieldMarkPresenter::AnnihilationEnemy() {
  // With three waves per round, wave 2 doesn't end a round, but wave 3 does, because wave 4 falls
  // into round 1.
  const bool endsRound = field.IsLastWave() || RoundOf(field.CurrentWaveNumber() + 1) != CurrentRound();
  if (!endsRound || timerRound < 0 || gimmickCharacter.expired() || view->Round(timerRound).IsSucsess()) return;
  // The fill takes the place of the clock, which would otherwise keep writing its own ratio into
  // the gauge.
  timer = UpdateAnnihilationRatio(timerRound).Owned();
}

engine::Task<> BattleFieldMarkPresenter::UpdateAnnihilationRatio(int round) {
  constexpr float kFillSeconds = 0.5f;  // the time for filling an empty gauge
  const engine::Weak gauge(&view->Round(round));
  while (gauge && gauge->GetCastRatio() < 1) {
    // The step depends on frame time, not battle time. A gauge at 0.6 needs another 0.2 seconds.
    gauge->SetCastRatio(gauge->GetCastRatio() +
                        static_cast<float>(engine::FrameLoop::Current().Time().delta) / kFillSeconds);
    co_await engine::NextFrame();
  }
  if (gauge) gauge->SkillSuccess();
}

// A hit lets the character flinch, but not too often.
void BattleFieldMarkPresenter::ChangeDamageState(BattleCharacterController& character) {
  using master::MasterUtil;
  const float now = field.totalBattleTime.Value();
  // Only an actual flinch moves nextCanDamageTime, so a hit that fails the draw below doesn't
  // start the interval.
  if (!character.IsState(CharacterState::Cast) || now < nextCanDamageTime) return;
  engine::Random& random = engine::SharedRandom();
  // The constant works as a percentage: at 30, a draw of 30 or more leaves the cast undisturbed.
  if (random.Next(100) >= MasterUtil::GetConstantValue<int32_t>("equipment_dungeon_npc_damage_motion_rate")) return;
  character.ActiveCharacter().ForceState(random.Next(100) < 51 ? CharacterState::Damage2 : CharacterState::Damage1);
  nextCanDamageTime = now + MasterUtil::GetConstantValue<float>("equipment_dungeon_npc_damage_motion_interval");
}

engine::Task<> BattleFieldMarkPresenter::WaitInterlude() {
  // The condition holds the character weakly, and a character that is gone or released also ends
  // the wait. Otherwise the battle could hang here.
  co_await engine::Until([gimick = gimmickCharacter] {
    const ControllerPtr character = gimick.lock();
    return !character || character->IsReleased() || character->IsDefaultState() || character->IsDoneDeadState() ||
           character->IsState(CharacterState::Cast);
  });
}

}  // namespace battle
