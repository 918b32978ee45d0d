// Puts a state machine together and connects its timelines to a model.

#pragma once

#include "figures/actions/command_provider.h"
#include "figures/actions/state_machine.h"

namespace engine {
class Animator;
class CameraBrain;
}  // namespace engine

namespace figures {

// The transitions of one kind of character.
class IStateCreator {
 public:
  virtual ~IStateCreator() = default;
  virtual std::vector<State> CreateBasic(const StateAssets& assets) = 0;
  virtual StateTransitions CreateSkillTransition() = 0;  // out of a skill
};

struct StateMachineHelper {
  // A skill can be requested from Idle, Illness and Cast. ArgumentError for one that neither map has.
  static std::unique_ptr<StateMachine> CreateWithSkill(IStateCreator& creator, engine::TimelinePlayer& director,
                                                       const StateAssets& baseAssets,
                                                       const StateAssets& skillAssets = {},
                                                       const std::vector<std::string>& skillStateNames = {});

  // Animation tracks move the model. With a cut-scene camera, entrances and skills (or with `forceCamera` all states)
  // also get their camera tracks.
  static void BindTracks(engine::TimelinePlayer& director, CutsceneCameraAnimator* cutscene, engine::SceneObject& model,
                         const StateAssets& states, engine::CameraBrain* cameraBrain = nullptr,
                         bool forceCamera = false);
  static void BindTracksPlayAnimator(engine::TimelinePlayer& director, engine::Animator& animator,
                                     const StateAssets& states);

  // Before the first state plays. The source must be a component.
  static void SetReference(engine::TimelinePlayer& director, IStateMachineCommandProviderSource& source);
  // The same with a source on the director's object, which owns the provider.
  static void SetProvider(engine::TimelinePlayer& director, std::shared_ptr<IStateMachineCommandProvider> provider);
};

}  // namespace figures
