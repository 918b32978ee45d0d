/*
 * Turns the results of hits into what is seen in the battle: effects on characters, damage and
 * healing reactions, ailments and camera shake. A character is addressed by its controller's id
 * and a deck index. Preset effects appear only if that index belongs to the controller's active
 * character, while some calls reach the controller or the indexed character regardless. The
 * effects come from preset tables, and the running shake is kept here as a task.
 */
#include "features/battle/stage/hits/battle_hit_effect_presenter.h"

#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/stage/camera/camera_manager.h"
#include "features/battle/stage/variations/battle_variation_presenter.h"
#include "features/battle/state/rules/team_data.h"
#include "figures/models/form_change_view.h"
#include "figures/presets/battle_settings.h"
#include "figures/presets/hit_effect_presets.h"

namespace battle {
namespace {

const figures::HitOperationEffectPresets& HitPresets() { return figures::HitOperationEffectPresets::Instance(); }

}  // namespace

// The result is dereferenced without a check, so `id` must be one for which the supplier has a
// controller.
BattleCharacterController& HitEffectPresenter::Controller(int16_t id) const {
  return *supplier.GetCharacterController(id, true);
}

// Returns null if another member of the deck is active: with deck index 2 active, a hit for index
// 1 finds nothing and its effect is left out.
BattleCharacterCore* HitEffectPresenter::FindActive(int16_t id, uint8_t index) const {
  BattleCharacterCore& active = Controller(id).ActiveCharacter();
  return active.Data().deckIndex == index ? &active : nullptr;
}

// Does nothing for an inactive character or a preset that isn't playable, so callers can pass on
// whatever they have looked up.
void HitEffectPresenter::PlayCharacterEffect(int16_t id, uint8_t index, const Preset& preset) const {
  BattleCharacterCore* const character = FindActive(id, index);
  if (character && preset.IsPlayable()) character->EffectController().PlayEffectPresetData(preset);
}

// Has the same conditions as PlayCharacterEffect, but hands the preset to the character as a
// request instead of playing it through the effect controller. Buffs and debuffs go this way.
void HitEffectPresenter::RequestCharacterEffect(int16_t id, uint8_t index, const Preset& preset) const {
  BattleCharacterCore* const character = FindActive(id, index);
  if (character && preset.IsPlayable()) character->RequestPlayEffectData(preset);
}

// ---- Damage and healing

void HitEffectPresenter::Miss(int16_t id, uint8_t index, bool fromPlayer, bool isDamage) {
  // OnMiss isn't given the deck index, so without this check a miss on an inactive character would
  // show on the active one. OnResist needs the same check.
  if (FindActive(id, index)) Controller(id).OnMiss(fromPlayer, isDamage);
}

void HitEffectPresenter::Resist(int16_t id, uint8_t index, bool fromPlayer) {
  if (FindActive(id, index)) Controller(id).OnResist(fromPlayer);
}

void HitEffectPresenter::DamageHp(int16_t id, uint8_t index, int32_t damage, bool critical, int8_t /*attrEffect*/,
                                  int32_t special, bool fromPlayer) {
  // The controller is told about the damage for every index. Only the shake below is limited to an
  // active character of the player's team.
  Controller(id).OnDamageHp(index, damage, critical, special, fromPlayer);
  const BattleCharacterCore* const character = FindActive(id, index);
  if (!character || !TeamData::IsSameTeam(supplier.PlayerCharacterId(), id)) return;

  const auto& settings = figures::BattleSettings::Settings();
  // The setting is used as a fraction of the maximum HP: with 0.2 and 1000 HP, 200 damage doesn't
  // shake the camera but 201 does. A critical hit shakes it at any damage.
  const float heavy = settings.cameraShakeHPPercent * static_cast<float>(character->Data().hp.Max());
  if (!critical && static_cast<float>(damage) <= heavy) return;
  shake = {};  // end the old shake first, because its end would stop the new one
  // The task has to be kept, because destroying it ends the shake.
  shake = CameraManager::Shake(settings.cameraShakeDuration, settings.cameraShakeStrength);
}

void HitEffectPresenter::HealHp(int16_t id, uint8_t index, int32_t heal, bool fromPlayer) {
  // Reaches the controller even for an inactive character, unlike AbsorptionHp and HpRegeneration,
  // which report the healing only for the active one.
  Controller(id).OnHealHp(index, heal, fromPlayer);
  PlayCharacterEffect(id, index, HitPresets().healHp);
}

void HitEffectPresenter::AbsorptionHp(int16_t id, uint8_t index, int32_t heal, bool fromPlayer) {
  if (FindActive(id, index)) Controller(id).OnHealHp(index, heal, fromPlayer);
  PlayCharacterEffect(id, index, HitPresets().absorptionHp);
}

void HitEffectPresenter::HpRegeneration(int16_t id, uint8_t index, int32_t heal, bool fromPlayer) {
  if (FindActive(id, index)) Controller(id).OnHealHp(index, heal, fromPlayer);
  PlayCharacterEffect(id, index, HitPresets().hpRegeneration);
}

void HitEffectPresenter::SelfHarm(int16_t id, uint8_t index, int32_t damage) {
  // Goes through DamageHp as a hit that is neither critical nor from the player, so heavy damage
  // of this kind can shake the camera too. Poison and DotParalysis do the same.
  DamageHp(id, index, damage, false, 0, 0, false);
  PlayCharacterEffect(id, index, HitPresets().selfHarm);
}

void HitEffectPresenter::Poison(int16_t id, uint8_t index, int32_t damage) {
  DamageHp(id, index, damage, false, 0, 0, false);
  PlayCharacterEffect(id, index, HitPresets().poisonDamage);
}

void HitEffectPresenter::DotParalysis(int16_t id, uint8_t index, int32_t damage) {
  // Without damage only the effect is shown, so no hit of 0 is reported.
  if (damage > 0) DamageHp(id, index, damage, false, 0, 0, false);
  PlayCharacterEffect(id, index, HitPresets().dotParalysis);
}

// ---- Special hits

void HitEffectPresenter::Guard(int16_t guardId, int16_t guardTargetId) {
  // The event has no deck indices, so both effects are played for index 0.
  PlayCharacterEffect(guardId, 0, HitPresets().guard);
  PlayCharacterEffect(guardTargetId, 0, HitPresets().guardTarget);
}

void HitEffectPresenter::FormChange(int16_t id, uint8_t index, int32_t form) {
  // The form is set on the indexed character even if it isn't active. Models without a form change
  // view are skipped.
  if (auto* const view = Controller(id).GetCharacter(index).ComponentReference().GetFormChangeView())
    view->SetForm(form);
}

void HitEffectPresenter::Disappear(int16_t id, uint8_t index) {
  PlayCharacterEffect(id, index, HitPresets().disappear);
}

void HitEffectPresenter::Dodo(int16_t id, uint8_t index, bool isCritical, bool isBoss, int32_t value) {
  const auto& settings = figures::BattleSettings::Settings();
  BattleCharacterCore& character = Controller(id).GetCharacter(index);
  // The character is taken by its index without asking whether it is active, and the effect comes
  // from the battle settings instead of the presets.
  character.PlayEffect({.id = settings.dodoEffectId,
                        .trigger = isCritical ? settings.dodoCriticalTrigger : settings.dodoTrigger,
                        .position = figures::LocationType::EffectSpineCenter,
                        .isCharacterSize = false});
  // The HP ratio is passed only for a boss; for others it is 0.
  variation.SetTreasureValue(isCritical, isBoss, value, isBoss ? character.Data().hp.DisplayRatio() : 0);
}

// ---- Buffs

void HitEffectPresenter::Buff(int16_t id, uint8_t index, DependencyParam param) {
  // The parameter selects the preset, and RequestCharacterEffect drops it if it isn't playable.
  RequestCharacterEffect(id, index, figures::BuffDebuffEffectPresets::Instance().FindBuff(param));
}

void HitEffectPresenter::Debuff(int16_t id, uint8_t index, DependencyParam param) {
  RequestCharacterEffect(id, index, figures::BuffDebuffEffectPresets::Instance().FindDebuff(param));
}

void HitEffectPresenter::BuffDebuffCure(int16_t id, uint8_t index) {
  PlayCharacterEffect(id, index, HitPresets().buffDebuffCure);
}

void HitEffectPresenter::BuffRelease(int16_t id, uint8_t index) {
  PlayCharacterEffect(id, index, HitPresets().buffRelease);
}

// ---- Ailments

void HitEffectPresenter::AilmentAdd(int16_t id, uint8_t index, Ailment ailment) {
  // This changes the character's data instead of playing an effect. For an inactive character the
  // ailment isn't added here.
  if (BattleCharacterCore* const character = FindActive(id, index)) character->Data().ailment.Add(ailment);
}

void HitEffectPresenter::AilmentDeath(int16_t id, uint8_t index) {
  PlayCharacterEffect(id, index, HitPresets().ailmentDeath);
}

// Plays the effect only and doesn't take the ailment out of the character's data.
void HitEffectPresenter::AilmentCure(int16_t id, uint8_t index) {
  PlayCharacterEffect(id, index, HitPresets().ailmentCure);
}

void HitEffectPresenter::FateCountDown(int16_t id, uint8_t index, int32_t count) {
  // The count belongs to the controller, so it is set whichever index is given; only the effect
  // depends on the index.
  Controller(id).SetFateCount(count);
  PlayCharacterEffect(id, index, HitPresets().fateCountDown);
}

void HitEffectPresenter::FateDeath(int16_t id, uint8_t index) {
  // Resets the count even if the character isn't active, so that no old number remains on the
  // controller.
  Controller(id).SetFateCount(0);
  PlayCharacterEffect(id, index, HitPresets().fateDeath);
}

void HitEffectPresenter::Confusion(int16_t id, uint8_t index) {
  PlayCharacterEffect(id, index, HitPresets().confusion);
}

void HitEffectPresenter::Paralysis(int16_t id, uint8_t index) {
  PlayCharacterEffect(id, index, HitPresets().paralysis);
}

}  // namespace battle
