/*
 * Applies the server's events to the characters and their commands. A typical handler finds the
 * controller by its id, the character by its index in the deck and the command by its skill id,
 * then changes them in place. A player's command goes to Cast in ActivateSkill and to Execute in
 * MoveSkill or InvokeSkill, and it becomes Ready again once the skill has been performed or
 * cancelled. Melee runs are left to MeleeMoves, the start and end of waves to the adapter, and
 * property maps to two resolvers that write into the character's data.
 */
#include "features/battle/sequence/presenters/main_routine_presenter.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "engine/text/format.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/characters/skill_target.h"
#include "features/battle/commands/sequences/possession_effect_controller.h"
#include "features/battle/commands/sequences/possession_effect_settings.h"
#include "features/battle/commands/sequences/support_skill_presenter.h"
#include "features/battle/flow/routine/skill_invoker.h"
#include "features/battle/hud/rules/option_model.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "figures/models/character_component_reference.h"
#include "figures/models/form_change_view.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/passive_skill.pb.h"

namespace battle {
namespace {

using engine::Format;

// Returns a reference, so that callers change the command's state in place. An unknown skill
// throws, and the message carries the ids needed to trace the event.
CommandDataSkill& CommandOf(BattleCharacterData& character, int skillId) {
  if (auto* const command = character.FindSkillCommand(skillId)) return *command;
  throw engine::ArgumentError(
      Format("Skill not found. id:{0} index:{1} skill:{2}", character.id, character.deckIndex, skillId), "skillId");
}

glm::vec3 AimPointOf(const BattleCharacterController& character) {
  return character.Aim().Location().Transform().Position();
}

// Besides the default state, a character that has already gone on to a cast, a run or a back step
// may take a new aim. In any other state OnSkillPlayed leaves the aim alone.
bool IsFreeToAim(const BattleCharacterCore& core) {
  using enum CharacterState;
  return core.IsDefaultState() || std::ranges::any_of(std::array{Cast, Run, RunEnd, BackStep, BackStepEnd},
                                                      [&core](CharacterState state) { return core.IsState(state); });
}

}  // namespace

MainRoutinePresenter::MainRoutinePresenter(const Collaborators& collaborators)
    : with(collaborators), resolver(CreateAilmentDatas()) {}

ControllerPtr MainRoutinePresenter::Require(int16_t id, const char* problem) const {
  if (auto controller = with.supplier.GetCharacterController(id)) return controller;
  throw engine::ArgumentError(problem + with.supplier.GetLog(id), "id");
}

// ---- Waves

void MainRoutinePresenter::WaveEnd(const messages::NextWaveReponse& response) {
  // Marks the melee moves as ended before the adapter takes over, so that a move which finishes
  // later no longer emits its end.
  ReleaseWave();
  with.adapter.WaveEnd(response);
}

void MainRoutinePresenter::Exit(messages::BattleResultType result, const BattleClearPtr& battleClear) {
  ReleaseWave();
  with.adapter.Exit(result, battleClear);
}

void MainRoutinePresenter::ReleaseWave() const {
  if (with.field.Status() == BattleStatus::MoveWave) return;  // ignore characters that are running to the next area
  for (const auto& controller : with.supplier.CharacterControllers()) MeleeMoves::EndWave(*controller);
}

// ---- Skills

void MainRoutinePresenter::ActivateSkill(const messages::SkillActivateResponse& response) {
  // Both characters and the command are looked up before anything changes, so an event with an
  // unknown id leaves no half-started cast behind.
  const auto owner = Owner(response.id);
  const auto target = Target(response.targetId);
  BattleCharacterData& character = owner->GetCharacter(response.index).Data();
  CommandDataSkill& command = CommandOf(character, response.skillId);

  // Ends a move that is still running, which puts the character at its destination before the cast
  // begins.
  owner->moveState.Cancel();
  owner->OnCast({&command.data, response.castTime});
  if (owner->IsPlayer()) {
    command.SetStateUnlessDisabled(CommandState::Cast);
    // The cast has begun, so the reservation of this command is used up.
    character.reserveCommandList.Remove(command);
  }
  OnCastTarget(command.data, *owner, *target);
  owner->Aim().LookAt(AimPointOf(*target));
}

// Marks the allies that a boss is going to hit with its skill.
void MainRoutinePresenter::OnCastTarget(const SkillData& skill, const BattleCharacterController& owner,
                                        BattleCharacterController& target) const {
  const DeckTypes& targetTypes = target.Deck()->types;
  if (!owner.Data().IsBoss() || owner.Deck()->types.isAllyMember) return;
  if (targetTypes.isGimick || !targetTypes.isAllyMember) return;

  const EffectRange range = skill.effectRangeEnemy;
  // These ranges can reach more than the target, so every living ally is marked. With four allies
  // of whom one is dead, All marks three, while a range not listed here marks just the target, if
  // it is alive.
  const bool mayHitAll = range == EffectRange::All || range == EffectRange::Random || range == EffectRange::AllEach1;
  for (const auto& other : with.supplier.CharacterControllers()) {
    const bool isAimedAt = mayHitAll ? other->Deck()->types.isAllyMember : other.get() == &target;
    if (isAimedAt && !other->Data().IsDead()) other->SetBossTarget();
  }
}

void MainRoutinePresenter::MoveSkill(const messages::SkillActivateResponse& response) {
  const auto owner = Owner(response.id);
  const auto target = Require(response.targetId, "Target character not found. id:");
  BattleCharacterData& character = owner->GetCharacter(response.index).Data();
  // InvokeSkill sets the same state again, so a skill that comes without an approach gets it too.
  if (owner->IsPlayer()) CommandOf(character, response.skillId).SetStateUnlessDisabled(CommandState::Execute);
  moves.Approach(*owner, target);
}

void MainRoutinePresenter::InvokeSkill(const messages::SkillInvokeResponse& response, OnHits onHits) {
  const auto owner = Owner(response.id);
  BattleCharacterData& character = owner->GetCharacter(response.index).Data();
  CommandDataSkill& command = CommandOf(character, response.skillId);
  const SkillData& skill = command.data;
  // The approach may still be running when the server's answer arrives. Cancelling it lands the
  // character at its destination, so that the skill starts from there.
  owner->moveState.Cancel();
  owner->SkillSuccess(response.skillId);

  const auto target = SkillTarget::Create(skill.stateName, response.skillUnits, response.id, with.supplier);
  // Characters larger than L keep their direction and aim, and so does a character whose skill has
  // no targets.
  if (!target->GetUniqueTargets().empty() && character.characterSize <= CharacterSize::L) {
    owner->TurnTowardsTargets(target->GetUniqueTargets(), 1);
    owner->SetCharacterAim(target->GetUniqueTargets());
  }
  if (owner->IsPlayer()) command.SetStateUnlessDisabled(CommandState::Execute);

  // The performance can outlast the character, so the owner is held weakly and checked for
  // release. The index and skill id are copied, because the response is only borrowed for this
  // call. `this` is captured bare, which is why the characters have to be released before the
  // presenter is destroyed.
  const auto onPlayed = [this, weak = std::weak_ptr(owner), index = response.index, skillId = response.skillId] {
    const auto performer = weak.lock();
    if (performer && !performer->IsReleased()) OnSkillPlayed(*performer, index, skillId);
  };
  // The adapter's disposable keeps the subscription after this method returns. `onHits` receives
  // the hits as they come, and `onPlayed` runs on completion.
  with.adapter.Disposable() << SkillInvoker::InvokeAsObservable(skill, response.skillUnits, with.field,
                                                                owner->PerformSkill(target))
                                   .Subscribe(std::move(onHits), {}, onPlayed);
  // Monsters announce the skill by its name and others by its message. Normal skills stay silent.
  if (!skill.normal) owner->SetStatusMessage(owner->Deck()->IsMonster() ? skill.name : skill.message);
  owner->OnCastCompleted();
}

void MainRoutinePresenter::OnSkillPlayed(BattleCharacterController& owner, uint8_t index, int skillId) const {
  // Uses the index from the event, because a Switch may have brought in another character while
  // the skill was playing.
  const BattleCharacterCore& core = owner.GetCharacter(index);
  if (IsFreeToAim(core)) AimAtEnemy(owner);
  CommandDataSkill& command = CommandOf(core.Data(), skillId);
  // Resets Execute only. Another event may have given the command a different state during the
  // performance, and that state must stay.
  if (command.state == CommandState::Execute) command.state = CommandState::Ready;
}

void MainRoutinePresenter::AimAtEnemy(BattleCharacterController& owner) const {
  const auto enemy = with.supplier.GetCharacterController(owner.Deck()->target.enemyId.Value());
  // A missing enemy is tolerated here, unlike in Require, and puts the aim back.
  if (!enemy) return owner.Aim().Reset();
  owner.Aim().LookAt(AimPointOf(*enemy));
}

void MainRoutinePresenter::CoolSkill(const messages::SkillCoolResponse& response) {
  const auto owner = Owner(response.id);
  if (!owner->IsPlayer()) throw engine::ArgumentError(Format("Is not player id:{0}", response.id), "response");
  BattleCharacterCore& core = owner->GetCharacter(response.index);
  CommandDataSkill& command = CommandOf(core.Data(), response.skillId);
  if (command.state == CommandState::Cast) command.state = CommandState::Ready;
  // The second argument is the part of the cool time that is already over: an initial 10 with 4
  // left gives 6. If both values are equal it is 0, and the call for a shortened cool time below
  // is skipped.
  command.Cool(response.initialCoolTime, response.initialCoolTime - response.coolTime);
  core.Data().reserveCommandList.Remove(command);
  if (response.initialCoolTime != response.coolTime) core.OnSkillCotImmediateShorten();
}

void MainRoutinePresenter::SealSkill(const messages::SkillSealResponse& response) {
  const auto owner = Owner(response.id);
  BattleCharacterData& character = owner->GetCharacter(response.index).Data();
  // Events for other characters are ignored here, whereas CoolSkill throws for them.
  if (!owner->IsPlayer()) return;
  character.SetSealedNumbers(response.skillNumbers);
  // The id 0 means that the seal has aborted no skill. Otherwise the aborted command starts to
  // cool as well.
  if (response.abortSkillId != 0) CommandOf(character, response.abortSkillId).Cool(response.coolTime);
}

void MainRoutinePresenter::CancelSkill(const messages::SkillCancelResponse& response) {
  const auto owner = Owner(response.id);
  BattleCharacterData& character = owner->GetCharacter(response.index).Data();
  if (owner->IsState(CharacterState::Cast))
    owner->OnCastCancel();
  else
    owner->OnCastCompleted();  // in case a hit has interrupted the cast pose
  // Looked up after the pose has ended, so even an event with an unknown skill takes the character
  // out of its cast before this throws.
  CommandDataSkill& command = CommandOf(character, response.skillId);
  command.SetStateUnlessDisabled(CommandState::Ready);
  character.reserveCommandList.Remove(command);
}

// ---- Other actions

void MainRoutinePresenter::PossessionRelease(const messages::PossessionReleaseResponse& response, OnHits onHits) {
  const auto owner = Require(response.id, "Possession release character not found. ");
  BattleCharacterCore& core = owner->GetCharacter(response.index);
  BattleCharacterData& character = core.Data();
  core.PossessionEffectController().Invoke(
      response, SkillTarget::Create({}, {response.skillUnit}, response.id, with.supplier), std::move(onHits));
  // The start time is computed from the character's data before Release is entered, so it is based
  // on the state before the release.
  character.possession.Release(
      {response.possessions, PossessionEffectUtility::GetFirstSequenceStartTime(character, response.possessions)});
}

void MainRoutinePresenter::SupportSkill(const messages::SkillInvokeResponse& response, OnHits onHits) {
  if (with.supportSkillPresenter) {
    // Where the other handlers pass the performer's id, this one passes 0, the id that SubjectOf
    // treats as no character.
    const auto target = SkillTarget::Create({}, response.skillUnits, 0, with.supplier);
    return with.supportSkillPresenter->Invoke(response, target, std::move(onHits));
  }
  engine::LogError("SupportSkillPresnter not null ");
  // Nothing is performed without the presenter, but the caller still needs the hits, so they are
  // delivered at once, unit by unit.
  for (const auto& unit : response.skillUnits) onHits(unit.hitEffects);
}

void MainRoutinePresenter::InvokePotion(const messages::PotionInvokeResponse& response) {
  BattleDeckData& deck = *Target(response.id)->Deck();
  Potion* const potion = deck.FindPotion(response.itemId);
  // A missing potion only logs a warning, while a missing character or skill throws.
  if (!potion) return engine::LogWarning(Format("Potion not found. id:{0} item:{1}.", response.id, response.itemId));
  // Happens before the command is looked up, so the potion counts as used even if the deck has no
  // command for its type.
  potion->Consume();
  if (auto* const command = deck.FindPotionCommand(potion->data.type)) return command->Cool(response.coolTime);
  engine::LogWarning(Format("Invalid command potion type. type:{0}.", engine::EnumName(potion->data.type)));
}

void MainRoutinePresenter::InvokePassive(const messages::PassiveInvokeResponse& response) {
  const auto owner = Target(response.id);
  // The notification is for the player's characters and only with the option on. In all other
  // cases the passive's name from the master data pops up as a message.
  if (owner->IsPlayer() && with.fixedOption.BattlePlayerPassiveNotification()) {
    return owner->PopPassiveSkillNotification(response.passiveSkillId, response.equipmentId);
  }
  const auto passive = master::Find<pmaster::PassiveSkill>(response.passiveSkillId);
  owner->PopPassiveSkillMessage(master::MasterUtil::GetText(passive->text_name()));
}

void MainRoutinePresenter::DropReward(int16_t id, const std::vector<uint8_t>& boxColors) {
  Target(id)->ReserveDropReawrd(boxColors);
}

void MainRoutinePresenter::Switch(const messages::SwitchResponse& response) {
  const auto owner = Target(response.id);
  owner->Switch(response.index);
  // Read after the switch, so that the ailments and the command state go to the character that has
  // just come in.
  BattleCharacterData& character = owner->Data();
  std::vector<Ailment> ailments;
  for (const int32_t ailment : response.ailments) ailments.push_back(static_cast<Ailment>(ailment));
  if (!ailments.empty()) character.ailment.AddSwitched(ailments);
  if (owner->IsPlayer()) character.switchCommand.state = CommandState::Ready;
}

// ---- Properties

void MainRoutinePresenter::SyncBreakCurrentRecoveryTime(const messages::BreakRecoveryTimeResponse& response) {
  for (const auto& info : response.breakRecoveryTimeInfos) {
    // Each entry is contained separately, so one unknown character doesn't stop the rest: if the
    // second of three fails, the first and third are still applied.
    engine::RunContained([&] {
      Target(info.id)->GetCharacter(info.index).Data().breakPoint.currentRecoveryTime = info.currentRecoveryTime;
    });
  }
}

// The resolver reads the id and index out of the map itself, so one body serves both kinds of
// maps. All uses are in this file, which lets the definition stay out of the header.
template <class Resolver, class Map>
BattleCharacterCore* MainRoutinePresenter::SubjectOf(const Resolver& by, const Map& map) const {
  const int16_t id = by.ResolveId(map);
  return id == 0 ? nullptr : &with.supplier.GetCharacterController(id, true)->GetCharacter(by.ResolveIndex(map));
}

void MainRoutinePresenter::CharacterPropertyChanged(const realtime::ByteChanges& changes) {
  if (const auto* core = SubjectOf(resolver, changes)) resolver.Apply(core->Data(), changes);
}

void MainRoutinePresenter::CharacterPropertySync(const realtime::ByteChanges& state) {
  const auto* const core = SubjectOf(resolver, state);
  if (!core) return;
  // Sync may overwrite the form, so the old value is kept to tell whether the model has to change
  // too.
  const int formBefore = core->Data().form;
  resolver.Sync(core->Data(), state);
  auto* const forms = core->ComponentReference().GetFormChangeView();
  // Skips characters without a form view, and syncs that leave the form as it was.
  if (forms && core->Data().form != formBefore) forms->SetForm(core->Data().form);
}

void MainRoutinePresenter::CharacterAccumPropertyChanged(const realtime::ShortChanges& changes) {
  if (const auto* core = SubjectOf(accumResolver, changes)) accumResolver.Apply(core->Data(), changes);
}

void MainRoutinePresenter::CharacterAccumPropertySync(const realtime::ShortChanges& state) {
  if (const auto* core = SubjectOf(accumResolver, state)) accumResolver.Sync(core->Data(), state);
}

// ---- Every frame

void MainRoutinePresenter::TurnToEnemy(int16_t id) {
  constexpr float kTurnSpeed = 0.1f;
  const auto owner = with.supplier.GetCharacterController(id, true);
  // Checked first, so that a character in another state is neither put back to its base position
  // nor turned.
  if (!owner->IsTurnState()) return;
  // With a target, the character stays at it until ReturnPhase.
  if (owner->targetController.expired()) owner->ResetBasePosition();
  const auto enemy = with.supplier.GetCharacterController(owner->Deck()->target.enemyId.Value(), true);
  // Faces the enemy's place in the wave and not its current position, so that an enemy's melee run
  // doesn't swing the character around.
  owner->Direction().TurnGradually(owner->Direction().GetDirectionToPosition(enemy->waveInitializePosition),
                                   kTurnSpeed);
}

void MainRoutinePresenter::DecrementSlowTime(float dt) {
  // Every character counts down its own slow time, so the effects can end at different moments.
  for (const auto& controller : with.supplier.CharacterControllers()) controller->AdvanceSlowTime(dt);
}

}  // namespace battle
