// The gallery: every screen and dialog against the local world, with the real fonts and at three display sizes.
// `scripts/gallery` writes its pictures. All registered scenes are included. For anything else a feature adds a file,
// tests/gallery/AREA/FEATURE.cpp:
//
//   TEST_F(Gallery, ShopConfirmation) {
//     Open("shop");
//     Press("Cell0/button");
//     Look();
//   }

#pragma once

#include <gtest/gtest.h>

#include <functional>

#include "engine/drawing/font.h"
#include "engine/log.h"
#include "engine/scene/build.h"
#include "support/journey.h"

namespace gallery {

class Gallery : public testing::Test, public support::Journey {
 public:
  explicit Gallery(const world::GameWorld::Settings& settings = {});
  ~Gallery() override;

  // Logs the sample player in and goes to a scene. Without one the screen is empty: for dialogs and widgets.
  void Open(const std::string& scene = {});
  // Before Open: the player is in the sample guild, as its leader (1) or with another proto.GuildMemberRole.
  void JoinGuild(int role = 1);
  // Builds a view on the empty screen. `layout` overrides its own: R"({ "@at": "MiddleCenter", "@width": 600 })".
  template <class TView>
  TView& Show(std::string_view layout = "{}") {
    return static_cast<TView&>(Show(engine::kKind<TView>, layout));
  }
  // Waits until a button can be pressed, and presses it. The name may be the end of its path: "sell", "Cell2/button".
  void Press(std::string_view name) { player.Press(name); }

  // Lets animations and downloads finish, then fails on a missing part, a term without text, anything that leaves its
  // box, a control that can't be touched, and in a scene a button that does nothing. The picture is named after the
  // test, and `detail` if it takes several.
  void Look(const std::string& detail = {});
  // Fails only on controls that can't be touched.
  void LookForLostControls(const std::string& detail = {});

 private:
  engine::Component& Show(engine::Kind& kind, std::string_view layout);
  void OnEachDisplay(const std::string& detail, const std::function<void(const std::string& where)>& look);
  void InspectControls(const std::string& where);
  void Inspect(const std::string& where);

  const engine::ScreenFont font;
  const engine::LogListener listener;
  bool isOpen = false;
  bool isInScene = false;  // otherwise single views are shown, without what handles their buttons
};

// The way to a scene that needs an argument or a state. Define it at file scope:
//   const gallery::WayToScene result("battle_result", [](Gallery& gallery) { gallery.Open("battle"); … });
// With a null function the scene is left out: for scenes that lead on by themselves.
struct WayToScene {
  WayToScene(const std::string& scene, std::function<void(Gallery&)> go);
};

// One test for each scene that is built.
class EveryScene : public Gallery, public testing::WithParamInterface<std::string> {
 protected:
  using Gallery::Gallery;
  void GoToScene();
};
std::vector<std::string> BuiltScenes();
// The scenes without such a way, to which a test can simply jump.
std::vector<std::string> ScenesToJumpTo();

}  // namespace gallery

using gallery::Gallery;
