#include "features/battle/flow/stage/stage_effect_interactor.h"

#include <algorithm>

#include "features/battle/state/rules/battle_field_data.h"
#include "figures/effects/effect.h"

namespace battle {

void StageEffectInteractor::HideCharacters(int16_t sourceId, const std::vector<int16_t>& targetIds,
                                           const figures::HideCharacterFlags& flags,
                                           std::span<engine::VfxInstance* const> excludes) {
  if (!flags.hideSelf && !flags.hideOtherAllies && !flags.hideTargetAllies && !flags.hideTargets &&
      !flags.hideOtherEnemies)
    return;
  auto& effects = figures::Effect::Instance();
  const auto isTarget = [&](int16_t id) { return std::ranges::find(targetIds, id) != targetIds.end(); };
  const auto hideOrAllow = [&](int16_t id, bool hide) { hide ? models.HideForCutin(id) : effects.AllowOriginator(id); };

  effects.AllowOriginator(figures::kUniversalOriginator);
  const auto& team = field.GetTeam(TeamData::IdToTeamNo(sourceId));
  for (const int16_t id : MembersOf(team.teamNr)) {
    const bool hideOther = isTarget(id) ? flags.hideTargetAllies : flags.hideOtherAllies;
    hideOrAllow(id, id == sourceId ? flags.hideSelf : hideOther);
  }
  for (const int16_t id : MembersOf(team.targetTeamNr))
    hideOrAllow(id, isTarget(id) ? flags.hideTargets : flags.hideOtherEnemies);
  if (flags.hideEffects) effects.HideAll(figures::EffectShowFlag::Default, excludes);
}

void StageEffectInteractor::UnhideCharacters() {
  models.ShowAllAfterCutin();
  figures::Effect::Instance().ShowAll(figures::EffectShowFlag::Default);
  figures::Effect::Instance().AllowAll();
}

std::vector<int16_t> StageEffectInteractor::MembersOf(int teamNumber) const {
  std::vector<int16_t> ids;
  for (const int number : {teamNumber, field.GetTeam(teamNumber).leagueTeamNr}) {
    for (const auto& deck : field.GetTeam(number).Decks()) ids.push_back(deck->id);
  }
  return ids;
}

}  // namespace battle
