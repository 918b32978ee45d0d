// How a character shows hits, deaths, revivals and casts. The server has computed their results.

#include "engine/random/random.h"
#include "engine/tween/shake.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/flow/routine/skill_invoker.h"
#include "figures/presets/battle_settings.h"
#include "figures/time/time_manager.h"

namespace battle {

using figures::BattleSettings;

// Labels of a hidden character are dropped, not kept for later. isEmphasize is overwritten here,
// so a value set by the caller has no effect. The active character's label goes to damageLabel,
// and a waiting one's goes to reserveDamageLabel with its index.
void BattleCharacterController::PublishLabel(uint8_t deckIndex, DamageLabel label, bool fromPlayer) {
  if (isHidden) return;
  label.isEmphasize = fromPlayer || deck->IsPlayer();
  if (IsActiveIndex(deckIndex))
    events.damageLabel.OnNext(label);
  else
    events.reserveDamageLabel.OnNext({deckIndex, label});
}

// The sign of special picks the label: -30 gives DamageHpResist, 30 gives DamageHpWeak, and 0
// leaves the default DamageHp. A waiting character gets the label only, since the shake and the
// stagger belong to the active model.
void BattleCharacterController::OnDamageHp(uint8_t deckIndex, int damage, bool isCritical, int special,
                                           bool fromPlayer) {
  DamageLabel label{.isCritical = isCritical, .value = damage, .bonus = special};
  if (special != 0) label.type = special < 0 ? DamageLabel::Type::DamageHpResist : DamageLabel::Type::DamageHpWeak;
  if (options.isShowUI) PublishLabel(deckIndex, label, fromPlayer);
  if (!IsActiveIndex(deckIndex)) return;

  DamageShake();
  const float threshold = Data().staggerDamageRate;
  // A hit is heavy if its share of the maximum HP reaches the threshold. With a threshold of 0.25
  // and 400 HP at most, 100 damage is heavy and 99 is not. A threshold of 1 or more turns heavy
  // hits off, however large the damage.
  const bool isHeavy = threshold < 1 && threshold <= static_cast<float>(damage) / static_cast<float>(Data().hp.Max());
  if (isHeavy || options.isStaggerDamage) RequestDamageState();
}

void BattleCharacterController::OnDamageMp(uint8_t deckIndex, int damage, bool fromPlayer) {
  PublishLabel(deckIndex, {.type = DamageLabel::Type::DamageMp, .value = damage}, fromPlayer);
}

void BattleCharacterController::OnHealHp(uint8_t deckIndex, int heal, bool fromPlayer) {
  PublishLabel(deckIndex, {.type = DamageLabel::Type::HealHp, .value = heal}, fromPlayer);
}

void BattleCharacterController::OnHealMp(uint8_t deckIndex, int heal) {
  PublishLabel(deckIndex, {.type = DamageLabel::Type::HealMp, .value = heal}, false);
}

void BattleCharacterController::OnResist(bool fromPlayer) {
  PublishLabel(Data().deckIndex, {.type = DamageLabel::Type::Resist}, fromPlayer);
}

void BattleCharacterController::OnMiss(bool fromPlayer, bool isDamage) {
  PublishLabel(Data().deckIndex, {.type = isDamage ? DamageLabel::Type::DamageMiss : DamageLabel::Type::Miss},
               fromPlayer);
}

// Each step sets the position from basePosition and not from the last position, so offsets don't
// add up. The shake doesn't fade out, so its last offset can be far from zero, and OnComplete has
// to put the model back.
void BattleCharacterController::DamageShake() {
  const BattleSettings& settings = BattleSettings::Settings();
  engine::Tween shake =
      engine::Shake(settings.damageShakeDuration, {.vibrato = settings.damageShakeVibrato, .fadesOut = false},
                    [this, &settings](const glm::vec3& offset) {
                      SetModelPosition(basePosition + offset * settings.damageShakeStrength);
                    });
  shake.OnComplete([this] { SetModelPosition(basePosition); });
  // The callbacks use this, so the handle is kept in a member of the controller. A new hit
  // replaces the handle of the shake before it.
  damageShake = shake.Play().Owned();
}

void BattleCharacterController::RequestDamageState() {
  const BattleSettings& settings = BattleSettings::Settings();
  const float speed = figures::TimeManager::GlobalScale();
  // Dividing by the global scale shortens the flash as the battle speeds up: 0.2 at speed 2
  // becomes 0.1. The check for speed > 0 prevents a division by zero while time stands still.
  if (speed > 0 && CharacterTransform().IsActiveInHierarchy())
    MeshRendererController().ChangeColor(settings.flashColor, settings.flashDuration / speed, false);
  // Values from 0 to 50 choose Damage2, and 51 or more choose Damage1.
  const bool isSecondKind = engine::SharedRandom().Next(100) < 51;
  ActiveCharacter().RequestState(isSecondKind ? CharacterState::Damage2 : CharacterState::Damage1);
}

// A character whose fall is over, or which already lies or is hidden as dead, skips the fall and
// goes straight to OnDead. That path cancels the move there, so both paths cancel it for the
// active character.
void BattleCharacterController::OnDeadStart(uint8_t deckIndex) {
  BattleCharacterCore& core = GetCharacter(deckIndex);
  if (core.IsDoneDeadState()) return OnDead(deckIndex);
  if (IsActiveIndex(deckIndex)) moveState.DeadCancel();
  core.OnDeadStart();
}

// Can follow OnDeadStart or come without it, so it cancels the move itself. The index may be that
// of a waiting character, whose death must leave the active character's move alone.
void BattleCharacterController::OnDead(uint8_t deckIndex) {
  if (IsActiveIndex(deckIndex)) moveState.DeadCancel();
  GetCharacter(deckIndex).OnDead();
}

void BattleCharacterController::OnRevive(uint8_t deckIndex) {
  BattleCharacterCore& core = GetCharacter(deckIndex);
  // Undoes the hiding that the core's OnDead applies to a model without a lying state. Other
  // reasons to hide the model stay in force.
  core.ShowModel(ModelHideType::Dead);
  // A request may not be carried out, so the state is checked right after it, and Idle is forced
  // if the character has no WakeUp state or is still down.
  core.RequestState(CharacterState::WakeUp);
  // Monsters have no transition out of their down states.
  if (!core.HasState(CharacterState::WakeUp) || core.IsDownStartState() || core.IsDownState())
    core.ForceState(CharacterState::Idle);

  const BattleSettings& settings = BattleSettings::Settings();
  core.PlayEffect({settings.reviveEffectId, settings.reviveTrigger, settings.reviveStopTrigger});
  core.MeshRendererController().ResetMaterial();
}

// Adds to the colors already reserved and doesn't clear them. Each number is cast unchecked and
// must be a BoxColor from 1 to 4; for example, 2 becomes Silver.
void BattleCharacterController::ReserveDropReawrd(const std::vector<uint8_t>& boxColors) {
  for (const uint8_t color : boxColors) reserveDropBoxColors.push_back(static_cast<BoxColor>(color));
}

// castEffectType is set before the Cast state is forced and before skillCastStart emits, so both
// find the value of the new cast.
void BattleCharacterController::OnCast(const CastSkill& cast) {
  castEffectType = cast.data->castEffectType;
  Force(CharacterState::Cast);
  events.skillCastStart.OnNext(cast);
}

void BattleCharacterController::OnCastCompleted() {
  castEffectType = figures::CastEffectType::None;
  events.skillCastExit.OnNext({});
}

// The cast's end is reported in both cases, so that views which heard skillCastStart also get
// skillCastExit.
void BattleCharacterController::OnCastCancel() {
  // The caster's death also cancels the cast, and must not make the caster stand up.
  if (!IsDownStartState() && !IsDownState()) OnArriveStage();
  OnCastCompleted();
}

SkillPerformer BattleCharacterController::PerformSkill(std::shared_ptr<SkillTarget> target) {
  // The pointer shares the controller's ownership but points to the core that is active now. A
  // later switch doesn't change the performer. Being weak, it doesn't keep the controller alive,
  // and once that is gone both callbacks do nothing, so onHit is not passed on.
  const std::weak_ptr<BattleCharacterCore> performer =
      std::shared_ptr<BattleCharacterCore>(shared_from_this(), &ActiveCharacter());
  // Skip(1) drops the first state event, so stateChanged emits from the second one on, or when
  // released emits.
  return {.execute =
              [performer, target = std::move(target)](std::function<void()> onHit) {
                if (const auto core = performer.lock()) core->OnExecuteSkill(target, std::move(onHit));
              },
          // A skill also ends when its user leaves the field, so that its targets receive the remaining hits.
          .stateChanged = StateMachine().ObserveStateChanged().Skip(1).AsUnit().Merge(released),
          .completed =
              [performer] {
                if (const auto core = performer.lock()) core->OnExecuteSkillCompleted();
              }};
}

}  // namespace battle
