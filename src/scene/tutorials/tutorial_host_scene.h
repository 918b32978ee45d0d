// A scene that may play a tutorial over its screen.

#pragma once

#include "client/navigation.pb.h"
#include "scene/navigation/scene.h"

namespace scene {

class ITutorial;

class TutorialHostScene : public Scene {
 public:
  using Scene::Scene;
  // Builds the tutorial before the screen starts, and plays it one frame after, or when what the screen has to tell
  // first is closed.
  engine::Task<> PrepareAsync(RootBehaviour& root) override;
  engine::Task<> PostAsync(RootBehaviour& root) override;

  // From the preparation until the tutorial has ended. The screen holds back its own pop-ups meanwhile.
  bool IsTeaching() const;

 protected:
  using Script = std::shared_ptr<client::Tutorial>;
  // None when there is nothing to teach.
  virtual Script MakeScript() = 0;
  void Play();

 private:
  engine::Task<> PlayWhenFree();

  std::shared_ptr<ITutorial> tutorial;
  bool hasPlayed = false;
};

}  // namespace scene
