// Shows the numbers, icons and effects of a hit on a character. Changes of MP aren't shown.

#pragma once

#include <cstdint>

#include "features/battle/state/rules/status/ailment_data.h"
#include "features/battle/state/rules/status/buff_status.h"

namespace battle {

// Receives the visible outcome of a hit from DisplayStatusApplyer, which picks the function by
// operation type and rating. A character is addressed by id and index together. The applyer
// changes the displayed HP itself, so implementations present the result without subtracting or
// adding it again. Damage is presented before the displayed HP falls, whereas an ailment's death
// is presented after the HP has been synchronised.
class IHitEffectPresenter {
 public:
  virtual ~IHitEffectPresenter() = default;

  // With isDamage the miss belongs to a damaging hit, otherwise to a debuff or ailment.
  virtual void Miss(int16_t id, uint8_t index, bool fromPlayer, bool isDamage) = 0;
  virtual void Resist(int16_t id, uint8_t index, bool fromPlayer) = 0;
  virtual void DamageHp(int16_t id, uint8_t index, int32_t damage, bool critical, int8_t attrEffect, int32_t special,
                        bool fromPlayer) = 0;
  virtual void HealHp(int16_t id, uint8_t index, int32_t heal, bool fromPlayer) = 0;
  virtual void AbsorptionHp(int16_t id, uint8_t index, int32_t heal, bool fromPlayer) = 0;
  virtual void HpRegeneration(int16_t id, uint8_t index, int32_t heal, bool fromPlayer) = 0;
  virtual void SelfHarm(int16_t id, uint8_t index, int32_t damage) = 0;
  virtual void Poison(int16_t id, uint8_t index, int32_t damage) = 0;
  // The damage may be 0 or less, and the displayed HP then stays as it is.
  virtual void DotParalysis(int16_t id, uint8_t index, int32_t damage) = 0;

  virtual void Guard(int16_t guardId, int16_t guardTargetId) = 0;
  virtual void FormChange(int16_t id, uint8_t index, int32_t form) = 0;
  virtual void Disappear(int16_t id, uint8_t index) = 0;
  virtual void Dodo(int16_t id, uint8_t index, bool isCritical, bool isBoss, int32_t value) = 0;

  virtual void Buff(int16_t id, uint8_t index, DependencyParam param) = 0;
  virtual void Debuff(int16_t id, uint8_t index, DependencyParam param) = 0;
  virtual void BuffDebuffCure(int16_t id, uint8_t index) = 0;
  virtual void BuffRelease(int16_t id, uint8_t index) = 0;

  virtual void AilmentAdd(int16_t id, uint8_t index, Ailment ailment) = 0;  // must also call AilmentStatus::Add
  virtual void AilmentDeath(int16_t id, uint8_t index) = 0;
  virtual void AilmentCure(int16_t id, uint8_t index) = 0;
  // The count is above 0, because FateDeath is called for the rest.
  virtual void FateCountDown(int16_t id, uint8_t index, int32_t count) = 0;
  virtual void FateDeath(int16_t id, uint8_t index) = 0;
  virtual void Confusion(int16_t id, uint8_t index) = 0;
  virtual void Paralysis(int16_t id, uint8_t index) = 0;
};

}  // namespace battle
