// Shows each hit on its character: the reaction of its controller, and the effect from the presets. Throws if the
// character doesn't exist. Effects are only shown on active characters.

#pragma once

#include "engine/task/task.h"
#include "features/battle/flow/routine/hit_effect_presenter.h"

namespace figures {
struct CharacterEffectPresetData;
}

namespace battle {

class BattleCharacterController;
class BattleCharacterCore;
class BattleVariationUI;
class CharacterSupplier;

class HitEffectPresenter final : public IHitEffectPresenter {
 public:
  HitEffectPresenter(const CharacterSupplier& supplier, BattleVariationUI& variation)
      : supplier(supplier), variation(variation) {}

  void Miss(int16_t id, uint8_t index, bool fromPlayer, bool isDamage) override;
  void Resist(int16_t id, uint8_t index, bool fromPlayer) override;
  void DamageHp(int16_t id, uint8_t index, int32_t damage, bool critical, int8_t attrEffect, int32_t special,
                bool fromPlayer) override;
  void HealHp(int16_t id, uint8_t index, int32_t heal, bool fromPlayer) override;
  void AbsorptionHp(int16_t id, uint8_t index, int32_t heal, bool fromPlayer) override;
  void HpRegeneration(int16_t id, uint8_t index, int32_t heal, bool fromPlayer) override;
  void SelfHarm(int16_t id, uint8_t index, int32_t damage) override;
  void Poison(int16_t id, uint8_t index, int32_t damage) override;
  void DotParalysis(int16_t id, uint8_t index, int32_t damage) override;

  void Guard(int16_t guardId, int16_t guardTargetId) override;
  void FormChange(int16_t id, uint8_t index, int32_t form) override;
  void Disappear(int16_t id, uint8_t index) override;
  void Dodo(int16_t id, uint8_t index, bool isCritical, bool isBoss, int32_t value) override;

  void Buff(int16_t id, uint8_t index, DependencyParam param) override;
  void Debuff(int16_t id, uint8_t index, DependencyParam param) override;
  void BuffDebuffCure(int16_t id, uint8_t index) override;
  void BuffRelease(int16_t id, uint8_t index) override;

  void AilmentAdd(int16_t id, uint8_t index, Ailment ailment) override;
  void AilmentDeath(int16_t id, uint8_t index) override;
  void AilmentCure(int16_t id, uint8_t index) override;
  void FateCountDown(int16_t id, uint8_t index, int32_t count) override;
  void FateDeath(int16_t id, uint8_t index) override;
  void Confusion(int16_t id, uint8_t index) override;
  void Paralysis(int16_t id, uint8_t index) override;

 private:
  using Preset = figures::CharacterEffectPresetData;

  BattleCharacterController& Controller(int16_t id) const;
  BattleCharacterCore* FindActive(int16_t id, uint8_t index) const;  // returns null for a waiting character
  void PlayCharacterEffect(int16_t id, uint8_t index, const Preset& preset) const;
  // Queues the effect after those that are waiting.
  void RequestCharacterEffect(int16_t id, uint8_t index, const Preset& preset) const;

  const CharacterSupplier& supplier;
  BattleVariationUI& variation;
  engine::Task<> shake;
};

}  // namespace battle
