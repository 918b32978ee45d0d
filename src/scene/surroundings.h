// The functions of higher layers that this module and ui/ call. game/wiring.cpp and the areas' register.cpp set them at
// the start. A function that isn't set does nothing, or throws if the game can't go on without its result.

#pragma once

#include <functional>
#include <string>

#include "app/singleton.h"
#include "client/navigation.pb.h"
#include "engine/task/task.h"
#include "proto/enum_system.pb.h"

namespace pmaster {
class Stage;
}

namespace scene {

class ITutorial;
class RootBehaviour;
class Scene;
struct AdventureArg;
struct BattleSceneArgs;

struct Surroundings : app::Singleton<Surroundings, app::Lifetime::Process> {
  using Action = std::function<void()>;
  using Wait = std::function<engine::Task<>()>;
  static void Nothing() {}
  static engine::Task<> NoWait() { return engine::Finished(); }
  // For functions without which the game can't continue, so that missing wiring is noticed.
  [[noreturn]] static void ThrowUnset(const char* function);

  // ---- The realtime service.
  Action handleRealtimeErrors = Nothing;  // active until the next soft reset
  Wait leaveRealtime = NoWait;            // leaves the room, if the client is in one, and disconnects

  // ---- Elements above all screens.
  Action registerMessages = Nothing;
  // Asks the player whether to quit the game. Disposing the result closes the dialog.
  std::function<rx::Disposable()> openQuitDialog = [] { return rx::Disposable(); };

  // ---- battles, stories and parties
  std::function<bool()> isInPartyRoom = [] { return false; }, isInPartyRoomOrMatching = isInPartyRoom;
  enum class Entry { Demo, Tutorial };
  // Repeats the entry until it succeeds or its scene ends.
  std::function<engine::Task<std::shared_ptr<BattleSceneArgs>>(const pmaster::Stage&, Entry)> enterBattle =
      [](auto&, Entry) -> engine::Task<std::shared_ptr<BattleSceneArgs>> { ThrowUnset("enterBattle"); };
  // Also loads the story's assets.
  std::function<engine::Task<std::shared_ptr<AdventureArg>>(uint32_t scenarioId)> loadScenario =
      [](uint32_t) -> engine::Task<std::shared_ptr<AdventureArg>> { ThrowUnset("loadScenario"); };

  // ---- Tutorials.
  // A tutorial to play over the scene; null if there is none.
  using Script = std::shared_ptr<const client::Tutorial>;
  std::function<std::shared_ptr<ITutorial>(const Script&, Scene&, RootBehaviour&)> buildTutorial =
      [](auto&, auto&, auto&) { return std::shared_ptr<ITutorial>(); };
  // Shows the pictures that explain a feature, and reports that to the server.
  std::function<engine::Task<>(proto::FunctionalTutorialID::Enum)> launchCarousel = [](auto) {
    return engine::Finished();
  };
  std::function<bool(uint32_t contentsId)> isDungeonUnlocked = [](uint32_t) { return false; };
  // Tells whether a content may be unlocked, but isn't yet.
  std::function<bool(uint32_t contentsId)> waitsForUnlock = [](uint32_t) { return false; };
  std::function<bool(client::ContentType::Enum)> isContentUnlocked = [](auto) { return false; };
  // Returns whether a content is locked, and shows the player how to unlock it.
  std::function<bool(client::ContentType::Enum)> tellIfLocked = [](auto) { return false; };

  // ---- Targets of links besides scenes.
  std::function<void(const std::string& id)> openNotice = [](auto&) {};  // without an id, opens the list of notices
  std::function<void(uint32_t id)> openSurvey = [](uint32_t) {};
  Action openLiveStream = Nothing;

  // ---- prices
  // Blue orbs may pay what red ones lack, if the player agrees. Without a dialog for it a plain question asks.
  std::function<engine::Task<bool>(uint32_t price)> askForBlueOrbs = {};
};

}  // namespace scene
