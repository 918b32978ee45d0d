// Commands that change the whole picture: colour overlays, a dimmed background, bloom and shadows.

#include "app/settings/shadow_presets.h"
#include "engine/camera/camera.h"
#include "engine/graphics/lighting.h"
#include "figures/actions/commands/command.h"

namespace figures {
namespace {

// Takes the overlay's colour from the gradient at the clip's progress. It uses the same two
// character calls as FlashScreen, so both control the same overlay.
struct FadeScreenBehaviour : Command {
  FadeMode fadeMode = FadeMode::Default;
  engine::Gradient colorGradient;
  DATA_FIELDS(fadeMode, colorGradient)

  void Blend(Provider& character, float progress) override {
    character.ScreenFlashEnable(colorGradient.Evaluate(progress), fadeMode);
  }
  void End(Provider& character) override { character.ScreenFlashDisable(); }
};

// Sets one constant colour on each tick, regardless of progress, and always with the default fade
// mode.
struct FlashScreenBehaviour : Command {
  engine::Color flashColor;
  DATA_FIELDS(flashColor)

  void Tick(Provider& character, float) override { character.ScreenFlashEnable(flashColor, FadeMode::Default); }
  void End(Provider& character) override { character.ScreenFlashDisable(); }
};

// The original value of a scene setting, before any running clip changed it. If each clip kept its own copy,
// overlapping clips would restore each other's values permanently.
template <class T>
std::shared_ptr<const T> SaveOriginal(const T& current) {
  // Only the running clips own the value. If A starts at a fog of 1 and dims it to 0.15, B,
  // starting meanwhile, gets 1 and not 0.15. Once the last clip lets go, the pointer expires and
  // the next clip saves the current value anew. There is one slot for each type T, so two
  // different settings must not share a type.
  static std::weak_ptr<const T> saved;
  if (auto original = saved.lock()) return original;
  const auto original = std::make_shared<const T>(current);
  saved = original;
  return original;
}

// Dims the background by the clip's weight, so that its ease-in and ease-out define the transition.
class FadeBackgroundBehaviour : public engine::ClipBehaviour {
 public:
  DATA_FIELDS(fadeBackGroundAlpha)

 private:
  // The colour has to be saved before the first frame changes it.
  void Started(const engine::ClipMoment&) override { fogColor = SaveOriginal(engine::SceneLighting().fogColor); }
  // With an alpha of 0.85, a full weight leaves a visibility of 0.15 and a weight of 0.5 leaves
  // 0.575.
  void Frame(const engine::ClipMoment& moment) override { SetVisibility(1 - moment.weight * fadeBackGroundAlpha); }
  void Stopped() override {
    // Must come before the reset, since SetVisibility() reads the saved colour.
    SetVisibility(1);
    fogColor.reset();
  }

  // Scales the saved colour, not the current one; otherwise the fog would get darker with every
  // frame.
  void SetVisibility(float visibility) const {
    engine::GlobalShaderValues().Set("BackgroundVisibility", visibility);
    engine::SceneLighting().fogColor = *fogColor * visibility;
  }

  float fadeBackGroundAlpha = 0.85f;
  std::shared_ptr<const engine::Color> fogColor;
};

class ChangeBloomBehaviour : public engine::ClipBehaviour {
 public:
  DATA_FIELDS(threshold, intensity, iteration, radius)

 private:
  // Being a type of its own, it also gives bloom a separate slot in SaveOriginal().
  struct Bloom {
    float threshold, intensity;
    int iteration, radius;
  };

  void Started(const engine::ClipMoment&) override {
    const engine::Camera* const main = engine::Camera::Main();
    camera = main ? main->Object().Get<engine::CameraEffects>() : nullptr;
    // Without a camera or its effects nothing is saved, and later frames and the stop change
    // nothing.
    if (!camera) return;
    original = SaveOriginal(
        Bloom{camera->bloomThreshold, camera->bloomIntensity, camera->bloomIteration, camera->bloomRadius});
  }

  void Frame(const engine::ClipMoment& moment) override {
    // A clip without weight must not write its values over the current ones.
    if (!HasWeight(moment)) return;
    const float progress = ProgressOf(moment);
    Apply({threshold.Evaluate(progress), intensity.Evaluate(progress), Floor(iteration.Evaluate(progress)),
           Floor(radius.Evaluate(progress))});
  }

  void Stopped() override {
    // The exchange clears the member, so a second stop does nothing, while the temporary pointer
    // keeps the values alive until they are applied.
    if (original) Apply(*std::exchange(original, nullptr));
  }

  // Tolerates rounding errors, so that a constant curve doesn't fall below its value.
  static int Floor(float value) { return static_cast<int>(std::floor(value + 1e-4f)); }

  void Apply(const Bloom& bloom) const {
    // The pointer is weak, so the camera may have been destroyed since the clip started.
    if (!camera) return;
    camera->bloomThreshold = bloom.threshold;
    camera->bloomIntensity = bloom.intensity;
    camera->bloomIteration = bloom.iteration;
    camera->bloomRadius = bloom.radius;
  }

  engine::Curve threshold = engine::Curve::Constant(1), intensity = engine::Curve::Constant(2.5f);
  engine::Curve iteration = engine::Curve::Constant(2), radius = engine::Curve::Constant(6);

  engine::Weak<engine::CameraEffects> camera;
  std::shared_ptr<const Bloom> original;
};

// Keeps no earlier preset: the end of the clip goes through the general reset.
struct SwitchShadowPresetBehaviour : engine::ClipBehaviour {
  std::string presetName;
  DATA_FIELDS(presetName)

  void Started(const engine::ClipMoment&) override { app::ShadowPresets::ApplyPreset(presetName); }
  void Stopped() override { app::ShadowPresets::Reset(); }
};

}  // namespace

std::vector<CommandFamily> ScreenCommands() {
  return {
      Family<ChangeBloomBehaviour>("ChangeBloom"),
      Family<FadeBackgroundBehaviour>("FadeBackground"),
      Family<FadeScreenBehaviour>("FadeScreen"),
      Family<FlashScreenBehaviour>("FlashScreen"),
      Family<SwitchShadowPresetBehaviour>("SwitchShadowPreset"),
  };
}

}  // namespace figures
