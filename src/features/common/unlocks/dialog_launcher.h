// The two dialogs of a feature's tutorial. Both record the player's step on the server, and are cancelled when the
// scene changes under them.
//
//   co_await CarouselDialogLauncher::Launch(proto::FunctionalTutorialID::Shop);

#pragma once

#include "engine/task/task.h"
#include "proto/enum_system.pb.h"
#include "scene/navigation/transition.h"

namespace engine {
class SceneObject;
}
namespace pmaster {
class FunctionalTutorial;
}

namespace common {

enum FunctionalTutorialStep : uint32_t { kTutorialInit, kTutorialUnlocked, kTutorialDone };

// Says that a feature has opened, and takes the player there. InvalidOperation without a destination.
struct UnlockDialogLauncher {
  static engine::Task<> Launch(proto::FunctionalTutorialID::Enum id);
  static engine::Task<> Launch(const pmaster::FunctionalTutorial& tutorial);

  // The same notice for any content.
  static engine::Task<> ShowUnlockContentDialog(std::string contentName, scene::TransitionArg destination);
  // Whether the tutorial leads to something that this client has. Newer tutorials may not, and wait for a newer client.
  static bool HasDestination(const pmaster::FunctionalTutorial& tutorial) { return bool(FindDestination(tutorial)); }

 private:
  static std::optional<scene::TransitionArg> FindDestination(const pmaster::FunctionalTutorial& tutorial);
};

// The pages that explain a feature. The stored step is never lowered.
struct CarouselDialogLauncher {
  static engine::Task<> Launch(proto::FunctionalTutorialID::Enum id);
  static engine::Task<> Launch(const pmaster::FunctionalTutorial& tutorial) {
    return LaunchWithStep(tutorial, kTutorialDone);
  }
  static engine::Task<> LaunchWithStep(const pmaster::FunctionalTutorial& tutorial, uint32_t newStep);
  // Shows the pages under `parent` instead of the window's dialog layer.
  static engine::Task<> LaunchWithParent(const pmaster::FunctionalTutorial& tutorial, engine::SceneObject& parent);
};

}  // namespace common
