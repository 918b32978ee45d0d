// What this module and ui/ need of the layers above. Those set the functions at the start; one that isn't set does
// nothing, or throws if it has a result that can't be done without.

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
  // Nobody can go on without their result, so a forgotten wiring must show.
  [[noreturn]] static void ThrowUnset(const char* function);

  // ---- the realtime service
  Action handleRealtimeErrors = Nothing;  // until the next soft reset
  Wait leaveRealtime = NoWait;            // its room, if the client is in one, and then the service

  // ---- what is shown over the screens
  Action registerMessages = Nothing;
  // Asks the player whether to leave the game, until the result is disposed.
  std::function<rx::Disposable()> openQuitDialog = [] { return rx::Disposable(); };

  // ---- battles, stories and parties
  std::function<bool()> isInPartyRoom = [] { return false; }, isInPartyRoomOrMatching = isInPartyRoom;
  enum class Entry { Demo, Tutorial };
  // Again and again until it succeeds, or its scene ends.
  std::function<engine::Task<std::shared_ptr<BattleSceneArgs>>(const pmaster::Stage&, Entry)> enterBattle =
      [](auto&, Entry) -> engine::Task<std::shared_ptr<BattleSceneArgs>> { ThrowUnset("enterBattle"); };
  // With everything that it shows.
  std::function<engine::Task<std::shared_ptr<AdventureArg>>(uint32_t scenarioId)> loadScenario =
      [](uint32_t) -> engine::Task<std::shared_ptr<AdventureArg>> { ThrowUnset("loadScenario"); };

  // ---- tutorials
  // Something to play over the scene; none if nobody can.
  using Script = std::shared_ptr<const client::Tutorial>;
  std::function<std::shared_ptr<ITutorial>(const Script&, Scene&, RootBehaviour&)> buildTutorial =
      [](auto&, auto&, auto&) { return std::shared_ptr<ITutorial>(); };
  // Shows the pictures that explain a feature, and tells the server.
  std::function<engine::Task<>(proto::FunctionalTutorialID::Enum)> launchCarousel = [](auto) {
    return engine::Finished();
  };
  std::function<bool(uint32_t contentsId)> isDungeonUnlocked = [](uint32_t) { return false; };
  std::function<bool(uint32_t contentsId)> waitsForUnlock = [](uint32_t) { return false; };  // it may, but didn't yet
  std::function<bool(client::ContentType::Enum)> isContentUnlocked = [](auto) { return false; };
  // Tells the player what opens a locked content, and returns whether it is locked.
  std::function<bool(client::ContentType::Enum)> tellIfLocked = [](auto) { return false; };

  // ---- what links open besides scenes
  std::function<void(const std::string& id)> openNotice = [](auto&) {};  // without an id the list of all
  std::function<void(uint32_t id)> openSurvey = [](uint32_t) {};
  Action openLiveStream = Nothing;

  // ---- prices
  // Blue orbs may pay what red ones lack, if the player agrees. Without a dialog for it a plain question asks.
  std::function<engine::Task<bool>(uint32_t price)> askForBlueOrbs = {};
};

}  // namespace scene
