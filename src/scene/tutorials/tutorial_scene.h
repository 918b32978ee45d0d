// The scenes that teach new players. Each shows a normal screen with a tutorial over it, and replaces the player's
// transitions by the next scene of the tutorials. Screens can recognise them by the scene's name.

#pragma once

#include "scene/tutorials/tutorial_host_scene.h"

namespace scene {

class TutorialScene : public TutorialHostScene {
 public:
  explicit TutorialScene(Visit visit);
  static std::vector<std::string_view> Names();

  engine::Task<> PrepareAsync(RootBehaviour& root) override;
  rx::Observable<TransitionArg> ObserveTransition() override;

  struct Row;

 protected:
  Script MakeScript() override;

 private:
  // Restarts at the step that the server knows, if the player is still here after the tutorial, for example after a
  // refused request.
  engine::Task<> BeginAgainIfLeftAlone();
  engine::Task<> UntilLeftAlone() const;

  const Row& row;
  bool beginsAgain = false;
};

}  // namespace scene
