// A short effect where a finger touches the screen, whatever is shown there.

#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "app/singleton.h"
#include "engine/rx/subject.h"
#include "engine/scene/component.h"

namespace engine {
class ParticleSystem;
}

namespace scene {

// The effect itself, made of particle systems. Their stop action must be the callback.
class TapEffectView : public engine::Component {
 public:
  TapEffectView();

  bool IsPlaying() const;
  void Play();
  void Stop();
  // Once all of it has faded.
  rx::Observable<rx::Unit> ObserveStoppedEffect() const { return stopped; }

 protected:
  void Created() override;

 private:
  engine::RefList<engine::ParticleSystem> particleSystems;
  rx::Subject<rx::Unit> stopped;
  size_t stoppedSystems = 0;
};

// Its layer. A few copies take turns, so a tap never makes anything new.
class TapEffectRoot {
 public:
  explicit TapEffectRoot(engine::SceneObject& root) : root(root) {}

  void CreateCache(const TapEffectView& original);
  void Request(glm::vec2 screenPoint);

 private:
  static constexpr size_t kMaxCount = 5;

  engine::Weak<engine::SceneObject> root;
  std::vector<engine::Weak<TapEffectView>> views;
  size_t index = 0;
};

// Watches the fingers: the first one on an untouched screen counts.
class TapEffect : public app::Singleton<TapEffect> {
 public:
  void SetEnabled(bool isEnabled);

 private:
  rx::SerialDisposable watch;
};

}  // namespace scene
