// Scenes that start and restart the client. Both lead to the title.

#pragma once

#include "scene/boot/splash_screen.h"
#include "scene/navigation/root_behaviour.h"

namespace scene {

// Shows the splash screen during the initialisation, then loads the built-in sounds.
class Boot : public Scene {
 public:
  using Scene::Scene;
  engine::Task<> PrepareAsync(RootBehaviour& root) override;
  engine::Task<> PostAsync(RootBehaviour& root) override;

 private:
  void LoadSounds() const;

  bool brokenApk = false;  // some files of the package couldn't be unpacked
};

// Releases the previous player's data after a soft reset.
class Reboot : public Scene {
 public:
  using Scene::Scene;
  engine::Task<> PrepareAsync(RootBehaviour& root) override;
};

class BootRootBehaviour : public BlankRootBehaviour {
 public:
  engine::Task<> PlaySplash() { return splashScreen->Play(); }

 private:
  engine::Ref<SplashScreen> splashScreen{this, "splashScreen"};
};

}  // namespace scene
