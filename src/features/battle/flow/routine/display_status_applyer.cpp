/*
 * Turns one due hit into a presenter call, a change of the character's displayed values, or both.
 * Apply builds a short-lived HitDisplay, whose Show picks the handling by operation type, and all
 * handlers share the same id, index and value. What the value means depends on the type: an
 * amount, a count, an id or an enum number. Outcomes such as death synchronise the displayed HP
 * instead of subtracting an amount.
 */
#include "features/battle/flow/routine/display_status_applyer.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/battle/state/rules/battle_character_data.h"

namespace battle {
namespace {

using realtime::messages::HitRating;
using realtime::messages::OperationType;

// Shows a single hit on a single character.
struct HitDisplay {
  IHitEffectPresenter& presenter;
  BattleCharacterData& data;
  const realtime::messages::HitEffect& hit;
  bool fromPlayer;
  // Apply fills only the four members above. The defaults from here on read data and hit, so those
  // must stay declared first.
  int16_t id = data.id;
  uint8_t index = data.deckIndex;
  int32_t value = hit.relativeValue;

  template <class Enum>
  Enum ValueAs() const {
    // Keeps only the low byte before the cast to the enum, so 258 would become 2. The value must
    // be within 0 to 255 to arrive unchanged.
    return static_cast<Enum>(static_cast<uint8_t>(value));
  }

  void Damage() const {
    // A miss returns before the displayed HP is touched.
    if (hit.rating == HitRating::Miss) return presenter.Miss(id, index, fromPlayer, true);
    presenter.DamageHp(id, index, value, hit.rating == HitRating::Critical, hit.attrEffect, hit.special, fromPlayer);
    data.hp.DisplaySubtract(value);
  }

  // Shows a debuff or ailment that had no effect, and returns whether it was one.
  bool ShowFailure() const {
    if (hit.rating == HitRating::Miss) presenter.Miss(id, index, fromPlayer, false);
    if (hit.rating == HitRating::Resistance) presenter.Resist(id, index, fromPlayer);
    // The result comes from IsFailure, not from the two checks above, so a rating that only
    // IsFailure counts would end the hit with nothing shown.
    return IsFailure(hit.rating);
  }

  void Debuff() const {
    if (!ShowFailure()) presenter.Debuff(id, index, ValueAs<DependencyParam>());
  }

  void Inflict() const {
    if (ShowFailure()) return;
    const auto ailment = ValueAs<Ailment>();
    // For ailments the value holds the ailment's number, not an amount, so a death synchronises
    // the displayed HP rather than subtracting.
    if (ailment != proto::StatusAilment::Death) return presenter.AilmentAdd(id, index, ailment);
    data.hp.DisplaySync();
    presenter.AilmentDeath(id, index);
  }

  void Fate() const {
    // The value is the remaining count: 3 shows a countdown of 3, while 0 or less shows the death.
    if (value > 0) return presenter.FateCountDown(id, index, value);
    presenter.FateDeath(id, index);
    data.hp.DisplaySync();
  }

  void LogOnly() const {
    engine::LogInfo(engine::Format("{0}. id:{1}, Index:{2}, value:{3}.", engine::EnumName(hit.type), id, index, value));
  }

  void Show() const;
};

// Each case except None returns, so only None and numbers outside the enum reach the throw at the
// end. Without a default label, compilers can warn about a new type that has no case.
void HitDisplay::Show() const {
  using Type = OperationType;
  switch (hit.type) {
    case Type::DamageHp:
    case Type::Counter:
    case Type::Counterattack:
      return Damage();
    case Type::HealHp:
    case Type::Revive:
      presenter.HealHp(id, index, value, fromPlayer);
      return data.hp.DisplayAdd(value);
    case Type::AbsorptionHp:
      presenter.AbsorptionHp(id, index, value, fromPlayer);
      return data.hp.DisplayAdd(value);
    case Type::HpRegeneration:
      presenter.HpRegeneration(id, index, value, fromPlayer);
      return data.hp.DisplayAdd(value);
    case Type::SelfHarm:
      presenter.SelfHarm(id, index, value);
      return data.hp.DisplaySubtract(value);
    case Type::Poison:
      presenter.Poison(id, index, value);
      return data.hp.DisplaySubtract(value);
    case Type::DotParalysis:
      presenter.DotParalysis(id, index, value);
      // The effect is presented for any value, but 0 or less leaves the displayed HP alone.
      if (value > 0) data.hp.DisplaySubtract(value);
      return;
    case Type::DamageMp:
    case Type::HealMp:
    case Type::AbsorptionMp:
    case Type::MpRegeneration:
    case Type::Prostration:
      return LogOnly();
    case Type::Buff:
      return presenter.Buff(id, index, ValueAs<DependencyParam>());
    case Type::Debuff:
      return Debuff();
    case Type::BuffDebuffCure:
      return presenter.BuffDebuffCure(id, index);
    case Type::BuffRelease:
      return presenter.BuffRelease(id, index);
    case Type::Ailment:
      return Inflict();
    case Type::Cure:
      return presenter.AilmentCure(id, index);
    case Type::Fate:
      return Fate();
    case Type::Confusion:
      return presenter.Confusion(id, index);
    case Type::Paralysis:
      return presenter.Paralysis(id, index);
    case Type::Frozen:
      // Presents nothing and only synchronises the displayed HP.
      return data.hp.DisplaySync();
    case Type::Guard:
      // The value carries the id of the guarded target here, so it is narrowed to the 16 bits of
      // an id.
      return presenter.Guard(id, static_cast<int16_t>(value));
    case Type::FormChange:
      return presenter.FormChange(id, index, value);
    case Type::Disappear:
      presenter.Disappear(id, index);
      return data.hp.DisplaySync();
    case Type::Possession:
      return data.possession.Add(hit.special, ValueAs<PossessionType>());
    case Type::BossDodo:
      // The flags are isCritical, then isBoss: false and true for the boss, both false for an
      // enemy, true and false for a critical one.
      return presenter.Dodo(id, index, false, true, value);
    case Type::EnemyDodo:
      return presenter.Dodo(id, index, false, false, value);
    case Type::CriticalDodo:
      return presenter.Dodo(id, index, true, false, value);
    case Type::DamageBreakGauge:
      return data.breakPoint.DisplaySubtract(value);
    case Type::HealBreakGauge:
      return data.breakPoint.DisplayAdd(value);
    case Type::None:
      break;
  }
  throw engine::InvalidOperation(engine::Format("Invalid operation type:{0}", engine::EnumName(hit.type)));
}

}  // namespace

void DisplayStatusApplyer::Apply(BattleCharacterData& data, const realtime::messages::HitEffect& hit,
                                 bool fromPlayer) const {
  HitDisplay{presenter, data, hit, fromPlayer}.Show();
}

}  // namespace battle
