// The common parts of commands that play effects.

#pragma once

#include "figures/actions/commands/command.h"
#include "figures/effects/playing_effect_controller.h"

namespace figures {

class EffectCommand : public Command {
 protected:
  // Plays the effects of one run of a clip. Copies refer to the same run and may outlive the clip.
  class Launcher {
   public:
    Launcher() = default;
    explicit Launcher(ProviderHandle provider) : provider(provider) {}

    // Plays an effect on the character or on a target. Null if it isn't shown.
    PlayingEffectPtr Play(const EffectSettings& settings, const TargetCharacter* target = nullptr) const;
    Provider* Character() const { return provider.Get(); }
    void EndClip() const;

   private:
    struct Run {
      std::vector<PlayingEffectPtr> stopAtClipEnd;
      bool hasClipEnded = false;
    };

    ProviderHandle provider;
    std::shared_ptr<Run> run = std::make_shared<Run>();
  };

  // Starts a run. Returns false if the settings exclude the effect at the moment.
  bool BeginRun(Provider& character, const EffectSettings& settings);
  // Also returns false if the character was released or its effects aren't shown.
  bool BeginOwnRun(Provider& character, const EffectSettings& settings);
  void End(Provider&) override { launcher.EndClip(); }

  Launcher launcher;
};

// Returns the matching targets that still have a model.
std::vector<TargetCharacter> FilterTargets(Provider& character, const TargetFilter& filter);

// Converts an authored location to a point of the stage, depending on the character's skill.
glm::vec3 StagePoint(Provider& character, StageLocationType authored, bool onGround);

// Only effects at a character's root can be placed on the ground.
inline bool LiesOnGround(const EffectSettings& settings, LocationType location) {
  return settings.isGround && location == LocationType::EffectRoot;
}

}  // namespace figures
