// Shows the support skills of a guild war. No character on the stage uses them, so they are a sequence of sounds,
// effects and hits.

#pragma once

#include <list>

#include "features/battle/commands/sequences/effect_sequence.h"
#include "features/battle/flow/routine/main_routine_presenter.h"

namespace battle {

struct SupportSkillSequenceData;

// One use of a support skill. Its n-th Hit command shows the n-th skill unit, and its end shows the remaining units.
class SupportSkillUser {
 public:
  // Without `data`, the first update shows all hits.
  SupportSkillUser(const SupportSkillSequenceData* data, const StageEffectInteractor& stageEffect, bool isOwn,
                   SequenceEffects& effects, messages::SkillInvokeResponse response,
                   std::shared_ptr<const figures::ISkillTargets> targets, OnHits onHits);

  bool UpdateSequence(float dt);  // returns true when the sequence is over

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
  // `ownTeam` is the player's team, 0 or 1.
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
