// Shows a short effect where a finger touches the screen.

#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "app/singleton.h"
#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

namespace engine {
class ParticleSystem;
}

namespace scene {

// The effect, which consists of particle systems. Their stop action must be Callback.
class TapEffectView : public engine::Component {
 public:
  TapEffectView();

  bool IsPlaying() const;
  void Play();
  void Stop();
  // Emits when all particle systems have ended.
  rx::Observable<rx::Unit> ObserveStoppedEffect() const { return stopped; }

 protected:
  void Created() override;

 private:
  engine::RefList<engine::ParticleSystem> particleSystems;
  rx::Subject<rx::Unit> stopped;
  size_t stoppedSystems = 0;
};

// The layer with the effects. It reuses a few copies, so that a tap never creates an object.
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

// Observes the fingers. Only the first finger on the screen counts.
class TapEffect : public app::Singleton<TapEffect> {
 public:
  void SetEnabled(bool isEnabled);

 private:
  rx::SerialDisposable watch;
};

}  // namespace scene
