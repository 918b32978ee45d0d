// A sequence of timed sounds and effects, for skills that no character on the stage performs: support skills and
// possession releases.

#pragma once

#include <functional>
#include <map>
#include <memory>

#include "figures/actions/command_provider.h"
#include "figures/effects/playing_effect_controller.h"

namespace battle {

class StageEffectInteractor;

// The owner of a sequence.
struct SequenceUser {
  int16_t id = 0;
  bool isAllyMember = true;
  bool isPlayer = false;
  bool showsEffects = true;  // false if the player has switched them off
};

// Plays the effects of sequences, and stops them when it is destroyed.
class SequenceEffects {
 public:
  ~SequenceEffects();
  figures::PlayingEffectPtr Play(const figures::EffectSettings& settings, const SequenceUser& user);  // may be null

 private:
  std::vector<figures::PlayingEffectPtr> playing;
};

class EffectSequence {
 public:
  EffectSequence(const StageEffectInteractor& stage, SequenceEffects& effects, SequenceUser user,
                 std::shared_ptr<const figures::ISkillTargets> targets)
      : stage(stage), effects(effects), user(user), targets(std::move(targets)) {}
  EffectSequence(const EffectSequence&) = delete;

  // `time` is in seconds from the start. Steps with equal times run in the order of their addition.
  void Add(float time, std::function<void()> step) { steps.emplace(time, std::move(step)); }
  void AddSound(float time, std::string cue);
  void AddTargetEffect(float time, const figures::PlayEffectTargetData& data);
  void AddStageEffect(float time, const figures::PlayEffectStageData& data);

  void Update(float dt);
  bool IsCompleted() const { return steps.empty(); }

 private:
  void StartTargetEffect(float time, const figures::PlayEffectTargetData& data);
  glm::vec3 DelayOrigin(const figures::PlayEffectTargetData& data) const;

  const StageEffectInteractor& stage;
  SequenceEffects& effects;
  SequenceUser user;
  std::shared_ptr<const figures::ISkillTargets> targets;
  std::multimap<float, std::function<void()>> steps;
  float elapsed = 0;
};

}  // namespace battle
