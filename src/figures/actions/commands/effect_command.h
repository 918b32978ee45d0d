// What all commands that play effects share.

#pragma once

#include "figures/actions/commands/command.h"
#include "figures/effects/playing_effect_controller.h"

namespace figures {

class EffectCommand : public Command {
 protected:
  // Plays the effects of one run of a clip. Copies are the same run, and may outlive the clip.
  class Launcher {
   public:
    Launcher() = default;
    explicit Launcher(ProviderHandle provider) : provider(provider) {}

    // As the character's own effect, or as that of a target. Null if it isn't shown.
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

  // Begins a run. False if the settings leave the effect out at this moment.
  bool BeginRun(Provider& character, const EffectSettings& settings);
  // Also false if the character is released or its effects aren't shown.
  bool BeginOwnRun(Provider& character, const EffectSettings& settings);
  void End(Provider&) override { launcher.EndClip(); }

  Launcher launcher;
};

// Those that still have a model.
std::vector<TargetCharacter> FilterTargets(Provider& character, const TargetFilter& filter);

// The point of the stage that an authored location means for the character's skill.
glm::vec3 StagePoint(Provider& character, StageLocationType authored, bool onGround);

// Only the root of a character is ever put on the ground.
inline bool LiesOnGround(const EffectSettings& settings, LocationType location) {
  return settings.isGround && location == LocationType::EffectRoot;
}

}  // namespace figures
