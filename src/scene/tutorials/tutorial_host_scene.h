// A scene that can play a tutorial over its screen.

#pragma once

#include "client/navigation.pb.h"
#include "scene/navigation/scene.h"

namespace scene {

class ITutorial;

class TutorialHostScene : public Scene {
 public:
  using Scene::Scene;
  // Creates the tutorial before the screen starts. It plays one frame after the start, or once the screen's first
  // messages are closed.
  engine::Task<> PrepareAsync(RootBehaviour& root) override;
  engine::Task<> PostAsync(RootBehaviour& root) override;

  // True from the preparation to the end of the tutorial. Meanwhile the screen delays its own pop-ups.
  bool IsTeaching() const;

 protected:
  using Script = std::shared_ptr<client::Tutorial>;
  // Null if there is nothing to explain.
  virtual Script MakeScript() = 0;
  void Play();

 private:
  engine::Task<> PlayWhenFree();

  std::shared_ptr<ITutorial> tutorial;
  bool hasPlayed = false;
};

}  // namespace scene
