// One copy of a visual effect. Drawn or not, it takes its time and tells its end.

#pragma once

#include <optional>
#include <vector>

#include "engine/effects/emitter.h"
#include "engine/values/color.h"

namespace engine {

// Which axes of its object's rotation or scale an effect doesn't follow. Layouts store the numbers.
enum class VfxHandling { Complete, IgnoreXYZ, IgnoreX, IgnoreY, IgnoreZ, IgnoreXY, IgnoreYZ, IgnoreZX };

// A place of the effect that can be tied to something else. An effect with a sender and a receiver lies between them:
// its z runs from 0 at the one to 1 at the other.
struct VfxBindPoint {
  std::string name;
  Weak<SceneObject> target = {};
};

class VfxInstance : public ParticleSource {
 public:
  // From the start. False while its object is off.
  bool Play() { return Begin(0); }
  // Goes on with another part of the effect: its ending, for example. False if it has no such part.
  bool KickTrigger(int trigger) { return Begin(trigger); }
  void Stop();
  bool IsPlaying() const { return playing; }
  void CollectParticles(std::vector<Particle>& particles) const override;

  // In frames, 60 a second; below 0: until it is stopped. An effect that declares none has them all, a second long.
  std::vector<int> TriggerLifeLengths() const { return lifeLengths; }

  // Told once when the play ends, whatever ended it: with the frame's animations, or at once if the object is switched
  // off. It is forgotten then.
  void OnStopped(std::function<void(VfxInstance&)> run) { onStopped = std::move(run); }

  bool IsShown(int index) const { return !(hidden >> index & 1); }
  void SetShown(int index, bool shown);

  Setting<std::vector<Emitter>> emitters{this, "emitters"};
  VfxHandling rotationHandling = VfxHandling::Complete;
  VfxHandling scalingHandling = VfxHandling::Complete;
  bool ignoresTransform = false;
  Color color = kWhite;
  float playSpeed = 1;
  std::vector<VfxBindPoint> senderBindPoints, receiverBindPoints;

  // For all effects, on top of the game's own.
  static void SetTimeScale(float scale);
  // Half the particles, for weak devices.
  static void SetLowSpecMode(bool value);

 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  bool Begin(int trigger);
  void Advance();
  std::optional<glm::mat4> BetweenBindPoints() const;
  glm::mat4 ToWorld() const;
  void TellStopped();

  Setting<std::vector<int>> lifeLengths{this, "lifeLengths"};
  Setting<std::vector<std::string>> senders{this, "senderBindPoints"};
  Setting<std::vector<std::string>> receivers{this, "receiverBindPoints"};

  std::function<void(VfxInstance&)> onStopped;
  double left = 0, played = 0;  // frames
  int part = 0;                 // the trigger that plays
  uint32_t seed = 0;
  double seen = 0;
  bool playing = false, ended = false;
  uint32_t hidden = 0;
  rx::Disposable frames;
};

}  // namespace engine
