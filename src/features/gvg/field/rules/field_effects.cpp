/*
 * Lists the effects that the war field needs at this moment and gives the sizes of effects on
 * buildings. LastingEffects builds the whole list anew on each call. An effect keeps the same key
 * while its cause lasts, so two lists can be compared by key. Effects on facilities pass through
 * AddFacility and take their scale from GetSetting, while those of players and battles keep the
 * default of 1.
 */
#include "features/gvg/field/rules/field_effects.h"

#include <algorithm>

#include "features/gvg/field/rules/facility_timers.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/field/rules/sight.h"

namespace gvg {
namespace {

constexpr float kPlayerStunY = 13.5f;

// Triggers in the effect file.
constexpr int kDamaged = 7, kInDanger = 8, kStunned = 10, kBattle = 11, kFighter = 12, kBesieged = 13;
constexpr int kArtilleryLoads = 17, kArtilleryReady = 18;

// The scales for the building types from Shrine to Artillery; 0 if a type lacks the effect.
constexpr struct {
  int trigger;
  // The index is the type's distance from Shrine. A row with fewer than eight numbers is filled
  // with 0: trigger 1 names four scales, so the last four types have none.
  float scales[8];
} kScales[] = {{1, {1.4f, 1.2f, 1.4f, 1.2f}},
               {2, {1.4f, 1.2f, 1.4f, 1.2f}},
               {3, {2.3f, 1.8f, 2.3f, 1.8f, 2, 3, 2.8f, 2}},
               {6, {0, 0, 0, 0, 1.2f, 1.3f, 1, 0.8f}},
               {7, {1.6f, 1.4f, 1.6f, 1.4f, 1.6f, 2, 1.75f, 1.2f}},
               {8, {2, 1.65f, 2, 1.65f, 1.8f, 2.25f, 1.75f, 1.2f}},
               {13, {2.3f, 1.5f, 2.8f, 2, 1.65f, 2.5f, 1.3f, 1.2f}}};
constexpr int kHealingTrigger = 3;  // a trigger in the second file

void AddFacility(const Facility& facility, std::vector<LastingEffect>& effects, int trigger) {
  const float scale = GvGEffectSettings::GetSetting(kGvGEffect01Id, trigger, facility.mapObjType).scale;
  effects.push_back(
      {{eGvgEffectType::Facility, facility.facilityId, trigger}, MapUtil::GetPositionFromCell(facility.cellId), scale});
}

}  // namespace

GvGEffectSettings GvGEffectSettings::GetSetting(std::string_view name, int trigger, eMapObjType type) {
  using enum eMapObjType;
  // Keeps the index into `scales` within its eight places. The types from Shrine to Artillery must
  // stay consecutive for this to hold.
  if (type < Shrine || type > Artillery) return {};
  // Trigger 3 also has a row in kScales, but for the first file, so the name must be compared
  // together with the trigger.
  if (name == kGvGEffect02Id && trigger == kHealingTrigger) {
    if (type == Artillery) return {3, 12.5f};
    return {4, type == WatchTower ? 25.f : 15.f};
  }
  const auto row = std::ranges::find(kScales, trigger, [](const auto& each) { return each.trigger; });
  if (name != kGvGEffect01Id || row == std::end(kScales)) return {};
  const float scale = row->scales[static_cast<int>(type) - static_cast<int>(Shrine)];
  // A type without a scale is shown at normal size: trigger 6 on a Shrine has 0 in the table and
  // gives 1.
  return {scale == 0 ? 1 : scale};
}

std::vector<LastingEffect> LastingEffects(const War& war, eTeam side) {
  // Built once, so that the loops below share one set of views.
  const Sight sight(war, side);
  std::vector<LastingEffect> effects;
  for (const auto& [id, battle] : war.battles) {
    // A battle at a facility is shown by kBesieged on that facility instead.
    if (!battle->facility)
      effects.push_back({{eGvgEffectType::Battle, id, kBattle}, MapUtil::PosToVector3(battle->battleFieldPos)});
  }
  for (const auto& player : war.players) {
    if (!player) continue;
    const auto add = [&](int trigger, Pos place, float height) {
      effects.push_back({{eGvgEffectType::Player, player->playerNo, trigger}, {place.x, height, place.y}});
    };
    // Fighters are added without a sight check, while a stunned enemy is added only where the side
    // can see.
    if (player->battleId != kNoneBattleId) add(kFighter, player->targetPos, 0);
    if (player->stunPenaltySec > 0 && (player->team == side || sight.Sees(player->nowPos)))
      add(kStunned, player->nowPos, kPlayerStunY);
  }
  for (const auto& [id, entry] : war.facilities) {
    const Facility& facility = *entry;
    if (!facility.HasHp()) continue;
    // Must stay ahead of the sight check below, because both sides see a siege.
    if (!facility.battleIds.empty()) AddFacility(facility, effects, kBesieged);
    const bool isDamaged = facility.hp < facility.maxHp / 2,
               isArtillery = facility.mapObjType == eMapObjType::Artillery;
    if ((!isDamaged && !isArtillery) || !sight.Sees(facility)) continue;
    if (isDamaged) AddFacility(facility, effects, kDamaged);
    // Adds to kDamaged and doesn't replace it. With 1000 maxHp, a facility at 450 has one of the
    // two effects, and at 150 it has both.
    if (facility.hp < facility.maxHp / 5) AddFacility(facility, effects, kInDanger);
    if (isArtillery)
      AddFacility(facility, effects, ArtilleryCooldown(war, facility) > 0 ? kArtilleryLoads : kArtilleryReady);
  }
  return effects;
}

}  // namespace gvg
