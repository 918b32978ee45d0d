// Creates a character's state machine and binds its timelines to a model.

#pragma once

#include "figures/actions/command_provider.h"
#include "figures/actions/state_machine.h"

namespace engine {
class Animator;
class CameraBrain;
}  // namespace engine

namespace figures {

// Defines the transitions for one kind of character.
class IStateCreator {
 public:
  virtual ~IStateCreator() = default;
  virtual std::vector<State> CreateBasic(const StateAssets& assets) = 0;
  virtual StateTransitions CreateSkillTransition() = 0;  // from a skill to other states
};

struct StateMachineHelper {
  // Adds transitions to skills from Idle, Illness and Cast. Throws ArgumentError for a skill that neither map contains.
  static std::unique_ptr<StateMachine> CreateWithSkill(IStateCreator& creator, engine::TimelinePlayer& director,
                                                       const StateAssets& baseAssets,
                                                       const StateAssets& skillAssets = {},
                                                       const std::vector<std::string>& skillStateNames = {});

  // Binds animation tracks to the model. Camera tracks are bound to the cut-scene camera, if there is one, for
  // entrances and skills, or for all states if `forceCamera` is set.
  static void BindTracks(engine::TimelinePlayer& director, CutsceneCameraAnimator* cutscene, engine::SceneObject& model,
                         const StateAssets& states, engine::CameraBrain* cameraBrain = nullptr,
                         bool forceCamera = false);
  static void BindTracksPlayAnimator(engine::TimelinePlayer& director, engine::Animator& animator,
                                     const StateAssets& states);

  // Sets the command provider's source, which must be a component. Call it before the first state plays.
  static void SetReference(engine::TimelinePlayer& director, IStateMachineCommandProviderSource& source);
  // Sets a provider, which a component on the director's object then owns.
  static void SetProvider(engine::TimelinePlayer& director, std::shared_ptr<IStateMachineCommandProvider> provider);
};

}  // namespace figures
