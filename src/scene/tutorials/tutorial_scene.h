// The scenes that teach a new player. Each shows a screen of the game with a tutorial over it, and whatever the player
// then presses leads on in the tutorials. Screens see by the name of their scene that they teach.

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
  // Whoever has followed the first play's tutorial is on the way to the next. A player who is still here, after a
  // refused request for example, begins again at the step that the server knows.
  engine::Task<> BeginAgainIfLeftAlone();
  engine::Task<> UntilLeftAlone() const;

  const Row& row;
  bool beginsAgain = false;
};

}  // namespace scene
