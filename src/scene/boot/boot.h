// Starting and restarting the client: both end at the title.

#pragma once

#include "scene/boot/splash_screen.h"
#include "scene/navigation/root_behaviour.h"

namespace scene {

// Plays the splash while everything is initialised, then loads the built-in sounds.
class Boot : public Scene {
 public:
  using Scene::Scene;
  engine::Task<> PrepareAsync(RootBehaviour& root) override;
  engine::Task<> PostAsync(RootBehaviour& root) override;

 private:
  void LoadSounds() const;

  bool brokenApk = false;  // files of the package could not be unpacked
};

// After a soft reset: takes down what the last player left behind.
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
