/*
 * Builds a character's state machine from base and skill timelines, and connects the tracks of
 * those timelines to the objects that they move. Binding decides for each state whether it may use
 * the camera, and leaves the camera tracks of other states unbound. The command provider reaches
 * the timelines through a component on the player's object, which is registered as a reference
 * under a fixed key.
 */
#include "figures/actions/state_machine_helper.h"

#include "engine/animation/animator.h"
#include "engine/errors.h"
#include "figures/actions/track_names.h"
#include "figures/models/cutscene_camera_animator.h"

namespace figures {
namespace {

const engine::Timeline& RequireTimeline(const std::string& name, const engine::TimelinePtr& timeline) {
  if (!timeline) throw engine::InvalidOperation("state is null. key:" + name + ".");
  return *timeline;
}

// Skills and attacks keep their numeric asset names as state names, while resolved base states
// have words: "281010010" counts as a skill, "Idle" doesn't. The check for an empty name is needed
// because a search in an empty string finds no other character, either.
bool IsCameraState(const std::string& name) {
  const bool isSkill = !name.empty() && name.find_first_not_of("0123456789") == std::string::npos;
  return isSkill || name == "Appear" || name == "Appear01";
}

bool IsCameraTrack(const engine::TimelineTrack& track) {
  return track.name == kTimelineCameraAnimationTrackName || track.name == kTimelineSkillCameraAnimationTrackName;
}

}  // namespace

std::unique_ptr<StateMachine> StateMachineHelper::CreateWithSkill(IStateCreator& creator,
                                                                  engine::TimelinePlayer& director,
                                                                  const StateAssets& baseAssets,
                                                                  const StateAssets& skillAssets,
                                                                  const std::vector<std::string>& skillStateNames) {
  // The two damage states are protected, so a request for them doesn't interrupt a state while
  // super armour is on.
  auto machine = std::make_unique<StateMachine>(director, creator.CreateBasic(baseAssets),
                                                std::vector<std::string>{"Damage1", "Damage2"});
  for (const std::string& name : skillStateNames) {
    // A skill that is already among the base states keeps its base timeline and only gains
    // transitions. Any other must be in the skill assets.
    if (!machine->HasState(name)) {
      const auto asset = skillAssets.find(name);
      if (asset == skillAssets.end()) throw engine::ArgumentError("Does not contains state " + name, "skillStateNames");
      machine->AddState({name, asset->second});
    }
    machine->AddStateTransition(name, creator.CreateSkillTransition());
    // These transitions have the default condition, Never. A skill can therefore be requested from
    // the three states, but isn't entered by itself when one of them ends. If the character lacks
    // one of the states, AddStateTransition logs an error and goes on.
    for (const char* const from : {"Idle", "Illness", "Cast"}) machine->AddStateTransition(from, {{name}});
  }
  return machine;
}

void StateMachineHelper::BindTracks(engine::TimelinePlayer& director, CutsceneCameraAnimator* cutscene,
                                    engine::SceneObject& model, const StateAssets& states,
                                    engine::CameraBrain* cameraBrain, bool forceCamera) {
  if (cutscene) director.SetReference(kCutsceneCameraKey, cutscene->virtualCamera.Get());
  for (const auto& [name, timeline] : states) {
    // Without a cutscene animator no state films, even if the camera is forced, so the camera
    // brain isn't bound either.
    const bool films = cutscene && (forceCamera || IsCameraState(name));
    for (const engine::TimelineTrackPtr& track : RequireTimeline(name, timeline).tracks) {
      // Camera animation tracks are recognized by name before the target is looked at. Otherwise
      // one with an animator as its target would be bound to the model.
      if (IsCameraTrack(*track)) {
        if (films) director.Bind(track, cutscene);
      } else if (track->target == engine::TrackTarget::Camera) {
        if (films) director.Bind(track, cameraBrain);
      } else if (track->target == engine::TrackTarget::Animator) {
        director.Bind(track, model);
      }
    }
  }
}

void StateMachineHelper::BindTracksPlayAnimator(engine::TimelinePlayer& director, engine::Animator& animator,
                                                const StateAssets& states) {
  for (const auto& [name, timeline] : states) {
    for (const engine::TimelineTrackPtr& track : RequireTimeline(name, timeline).tracks) {
      // Goes by the track's name alone, whatever its target is, and applies to all states.
      if (track->name == kPlayAnimatorTrackName) director.Bind(track, animator);
    }
  }
}

void StateMachineHelper::SetReference(engine::TimelinePlayer& director, IStateMachineCommandProviderSource& source) {
  // The source must also be an entity, as the cast to a reference throws std::bad_cast otherwise.
  director.SetReference(kTrackBindingProviderKey, dynamic_cast<engine::Entity&>(source));
}

void StateMachineHelper::SetProvider(engine::TimelinePlayer& director,
                                     std::shared_ptr<IStateMachineCommandProvider> provider) {
  // An existing component is reused, so a second call replaces the provider instead of adding
  // another source.
  auto& source = director.Object().GetOrAdd<CommandProviderSourceComponent>();
  source.SetCommandProvider(std::move(provider));
  SetReference(director, source);
}

}  // namespace figures
