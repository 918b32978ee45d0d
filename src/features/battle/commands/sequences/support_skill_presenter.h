// Shows the support skills of a guild war. They have no caster on the stage, only a sequence of sounds, effects and
// hits.

#pragma once

#include <list>

#include "features/battle/commands/sequences/effect_sequence.h"
#include "features/battle/flow/routine/main_routine_presenter.h"

namespace battle {

struct SupportSkillSequenceData;

// One invocation. The n-th Hit command shows the n-th skill unit; those that are left show at the end.
class SupportSkillUser {
 public:
  // Without sequence data all hits show in the first update.
  SupportSkillUser(const SupportSkillSequenceData* data, const StageEffectInteractor& stageEffect, bool isOwn,
                   SequenceEffects& effects, messages::SkillInvokeResponse response,
                   std::shared_ptr<const figures::ISkillTargets> targets, OnHits onHits);

  bool UpdateSequence(float dt);  // true once it has ended

 private:
  void AddCommands(const SupportSkillSequenceData& data);
  void OnHit();
  void LogHitCount(std::string_view problem) const;

  messages::SkillInvokeResponse response;
  OnHits onHits;
  EffectSequence sequence;
  size_t hitIndex = 0;
};

class SupportSkillPresenter {
 public:
  // `ownTeam` is the player's: 0 or 1.
  SupportSkillPresenter(const StageEffectInteractor& stageEffect, int ownTeam);

  void Invoke(const messages::SkillInvokeResponse& response, std::shared_ptr<const figures::ISkillTargets> targets,
              OnHits onHits);

 private:
  const StageEffectInteractor& stageEffect;
  int ownTeam;
  SequenceEffects effects;
  std::list<SupportSkillUser> users;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
