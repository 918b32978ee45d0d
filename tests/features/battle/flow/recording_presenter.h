// Implements all presenters that the battle's flow calls, and records each call as a line of text.

#pragma once

#include "engine/rx/subject.h"
#include "engine/text/format.h"
#include "features/battle/flow/routine/hit_effect_presenter.h"
#include "features/battle/flow/routine/main_routine_presenter.h"
#include "features/social/lobby/rules/chat_repository.h"

namespace battle {

struct CallLog {
  template <class... Values>
  void Note(std::string line, const Values&... values) {
    ((line += engine::Format(" {0}", values)), ...);
    calls.push_back(std::move(line));
  }
  // Returns the calls since the last Take.
  std::vector<std::string> Take() { return std::exchange(calls, {}); }

  std::vector<std::string> calls;
};

struct RecordingChat : social::IChatRepository {
  void SendMessage(const std::string& message) override { sent.push_back(message); }
  rx::Observable<Message> ObserveMessage() override { return received; }

  std::vector<std::string> sent;
  rx::Subject<Message> received;
};

struct RecordingPresenter : CallLog,
                            IMainRoutinePresenter,
                            IMessagePresenter,
                            IBattleUIController,
                            IHitEffectPresenter {
  void Start(const std::vector<messages::DeckResponse>&) override { Note("Start"); }
  void WaveEnd(const messages::NextWaveReponse& next) override { Note("WaveEnd", next.wave); }
  void Exit(messages::BattleResultType result, const BattleClearPtr&) override {
    Note("Exit", engine::EnumName(result));
  }
  void ActivateSkill(const messages::SkillActivateResponse&) override { Note("ActivateSkill"); }
  void MoveSkill(const messages::SkillActivateResponse&) override { Note("MoveSkill"); }
  void CoolSkill(const messages::SkillCoolResponse&) override { Note("CoolSkill"); }
  void SealSkill(const messages::SkillSealResponse&) override { Note("SealSkill"); }
  void CancelSkill(const messages::SkillCancelResponse&) override { Note("CancelSkill"); }
  void InvokeSkill(const messages::SkillInvokeResponse& skill, OnHits onHits) override {
    for (const auto& unit : skill.skillUnits) onHits(unit.hitEffects);
  }
  void PossessionRelease(const messages::PossessionReleaseResponse& release, OnHits onHits) override {
    onHits(release.skillUnit.hitEffects);
  }
  void SupportSkill(const messages::SkillInvokeResponse& skill, OnHits onHits) override { InvokeSkill(skill, onHits); }
  void InvokePotion(const messages::PotionInvokeResponse&) override { Note("InvokePotion"); }
  void HitEffect(const messages::HitEffect&) override {}
  void DropReward(int16_t id, const std::vector<uint8_t>&) override { Note("DropReward", id); }
  void ReturnPhase(int16_t id) override { Note("ReturnPhase", id); }
  void Switch(const messages::SwitchResponse&) override { Note("Switch"); }
  void InvokePassive(const messages::PassiveInvokeResponse& passive) override {
    Note("Passive", passive.passiveSkillId);
  }
  void SyncBreakCurrentRecoveryTime(const messages::BreakRecoveryTimeResponse&) override { Note("BreakTime"); }
  // Throws if the map has no id.
  void CharacterPropertyChanged(const realtime::ByteChanges& map) override { Note("Changed", map.at(0)); }
  void CharacterPropertySync(const realtime::ByteChanges&) override { Note("Sync"); }
  void CharacterAccumPropertyChanged(const realtime::ShortChanges&) override { Note("AccumChanged"); }
  void CharacterAccumPropertySync(const realtime::ShortChanges&) override { Note("AccumSync"); }
  void TurnToEnemy(int16_t id) override { Note("TurnToEnemy", id); }
  void DecrementSlowTime(float) override {}
  rx::Observable<int16_t> ObserveMoveEnd() override { return moveEnd; }
  rx::Observable<int16_t> ObserveReturnEnd() override { return returnEnd; }

  rx::Disposable ReserveWaitForOtherPlayerMessage() override {
    isWaitReserved = true;
    return rx::Disposable([this] { isWaitReserved = false; });
  }
  void HideWaitForOtherPlayerMessage() override {}
  void Update(float dt) override { uiTime += dt; }

  void Miss(int16_t, uint8_t, bool, bool isDamage) override { Note(isDamage ? "MissDamage" : "Miss"); }
  void Resist(int16_t, uint8_t, bool) override { Note("Resist"); }
  void DamageHp(int16_t, uint8_t, int32_t damage, bool critical, int8_t, int32_t, bool fromPlayer) override {
    Note(std::string(fromPlayer ? "Own" : "") + (critical ? "Critical" : "Damage"), damage);
  }
  void HealHp(int16_t, uint8_t, int32_t heal, bool) override { Note("Heal", heal); }
  void AbsorptionHp(int16_t, uint8_t, int32_t heal, bool) override { Note("Absorption", heal); }
  void HpRegeneration(int16_t, uint8_t, int32_t heal, bool) override { Note("Regeneration", heal); }
  void SelfHarm(int16_t, uint8_t, int32_t damage) override { Note("SelfHarm", damage); }
  void Poison(int16_t, uint8_t, int32_t damage) override { Note("Poison", damage); }
  void DotParalysis(int16_t, uint8_t, int32_t damage) override { Note("DotParalysis", damage); }
  void Guard(int16_t guard, int16_t guarded) override { Note("Guard", guard, guarded); }
  void FormChange(int16_t, uint8_t, int32_t form) override { Note("Form", form); }
  void Disappear(int16_t, uint8_t) override { Note("Disappear"); }
  void Dodo(int16_t, uint8_t, bool isCritical, bool isBoss, int32_t) override { Note("Dodo", +isCritical, +isBoss); }
  void Buff(int16_t, uint8_t, DependencyParam param) override { Note("Buff", engine::EnumName(param)); }
  void Debuff(int16_t, uint8_t, DependencyParam param) override { Note("Debuff", engine::EnumName(param)); }
  void BuffDebuffCure(int16_t, uint8_t) override { Note("BuffDebuffCure"); }
  void BuffRelease(int16_t, uint8_t) override { Note("BuffRelease"); }
  void AilmentAdd(int16_t, uint8_t, Ailment ailment) override { Note("Ailment", engine::EnumName(ailment)); }
  void AilmentDeath(int16_t, uint8_t) override { Note("AilmentDeath"); }
  void AilmentCure(int16_t, uint8_t) override { Note("AilmentCure"); }
  void FateCountDown(int16_t, uint8_t, int32_t count) override { Note("Fate", count); }
  void FateDeath(int16_t, uint8_t) override { Note("FateDeath"); }
  void Confusion(int16_t, uint8_t) override { Note("Confusion"); }
  void Paralysis(int16_t, uint8_t) override { Note("Paralysis"); }

  rx::Subject<int16_t> moveEnd, returnEnd;
  bool isWaitReserved = false;
  float uiTime = 0;
};

}  // namespace battle
