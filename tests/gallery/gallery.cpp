#include "gallery/gallery.h"

#include <cstdlib>
#include <map>

#include "engine/camera/camera.h"
#include "engine/device/rewarded_video.h"
#include "engine/drawing/picture.h"
#include "engine/drawing/screenshot.h"
#include "engine/scene/scene_world.h"
#include "engine/scene/scenes.h"
#include "engine/simulation/inspection.h"
#include "engine/text/format.h"
#include "engine/text/localization.h"
#include "engine/ui/layout_pass.h"
#include "features/common/header/main_menu/main_menu_panel_view.h"
#include "game/game.h"
#include "game/wiring.h"
#include "scene/navigation/engine_scenes.h"
#include "scene/navigation/root_behaviour.h"
#include "scene/navigation/scene_table.h"
#include "scene/window/window.h"
#include "support/expected_error.h"
#include "ui/dialogs/popup_view.h"

namespace gallery {
namespace {

using engine::SceneObject;

// The displays of a phone, a long phone and a tablet. Tests go on with the first.
constexpr engine::ScreenSize kDisplays[] = {{1280, 720}, {2400, 1080}, {1024, 768}};

// The folder for pictures; none unless they are asked for.
const char* PictureFolder() { return std::getenv("GALLERY_PICTURES"); }

std::map<std::string, std::function<void(Gallery&)>>& Ways() {
  static std::map<std::string, std::function<void(Gallery&)>> ways;
  return ways;
}

void FailOnMissingText(const engine::LogEntry& entry) {
  if (entry.text.starts_with(engine::kTermWithoutText) && !support::ExpectedError::Accept(entry.text))
    ADD_FAILURE() << entry.text;
}

// A fake advertisement that ends at once.
struct ShortVideo : engine::RewardedVideo {
  bool IsOffered() const override { return true; }
  bool IsReady() const override { return true; }
  void Show() override {
    completed.OnNext({});
    closed.OnNext({});
  }
};

// Returns the foremost dialog, if one is open. It covers everything else.
SceneObject* TopDialog() {
  for (const auto& root : engine::SceneWorld::Current().roots) {
    const auto* const popup = root->GetInChildren<ui::PopupView>(SceneObject::Which::ActiveOnly);
    if (popup && !popup->IsDestroyed()) return &popup->Object();
  }
  SceneObject& layer = scene::Window::Instance().GetChild(scene::Window::Hierarchy::Dialog);
  const auto children = layer.Children();
  const auto top = std::find_if(children.rbegin(), children.rend(), [](auto* child) { return child->IsActive(); });
  return top == children.rend() ? nullptr : *top;
}

// Returns the name of the test, such as "ShopConfirmation", or that of its scene.
std::string PictureName(const std::string& detail) {
  const std::string test = testing::UnitTest::GetInstance()->current_test_info()->name();
  return test.substr(test.rfind('/') + 1) + (detail.empty() ? "" : "-" + detail);
}

// Returns whether a scene only shows a tutorial over another one, or leads on by itself.
bool IsPassage(std::string_view scene) {
  return scene.starts_with("tutorial_") || scene.starts_with("intro_") || scene.ends_with("boot") ||
         scene.ends_with("branch") || scene == "shortcut";
}

// Returns the main menu if it is open, since it covers the screen like a dialog.
const SceneObject* OpenMainMenu() {
  for (const auto& root : engine::SceneWorld::Current().roots) {
    const auto* const menu = root->GetInChildren<common::MainMenuPanelView>(SceneObject::Which::ActiveOnly);
    if (menu) return &menu->Object();
  }
  return nullptr;
}

// Returns whether a fault is only that of a completed mission's notice, which may move over any screen.
bool IsAboutAPassingNotice(std::string_view fault) {
  const auto says = [fault](std::string_view words) { return fault.find(words) != fault.npos; };
  return says("/NoticeDialogView") && (says("leaves the screen") || says("lies over"));
}

void Report(const std::string& where, const std::vector<std::string>& faults) {
  for (const auto& fault : faults) {
    if (!IsAboutAPassingNotice(fault)) ADD_FAILURE() << where << ": " << fault;
  }
}

}  // namespace

Gallery::Gallery(const world::GameWorld::Settings& settings) : Journey(settings), listener(FailOnMissingText) {
  engine::AppServices().screen.SetDisplay(kDisplays[0]);
  engine::AppServices().makeRewardedVideo = [](const auto&) { return std::make_shared<ShortVideo>(); };
  // The client does this, too: some icons are drawn off screen first.
  if (PictureFolder()) engine::CameraDrawing() = engine::DrawIntoTarget;
}
Gallery::~Gallery() { engine::CameraDrawing() = nullptr; }

void Gallery::JoinGuild(int role) {
  world.Player().Merge(
      "proto.StoredData { guild_info { guild_id: 1 guild_name: 'Lantern Watch' guild_symbol: 5 guild_symbol_frame: 2 "
      "guild_symbol_frame_color: 0x1f8a94ff guild_member_role: " +
      std::to_string(role) + " } }");
}

void Gallery::Open(const std::string& scene) {
  if (std::exchange(isOpen, true)) {
    ADD_FAILURE() << "The client is running already; go on with Press or Transition::Jump.";
    return;
  }
  isInScene = !scene.empty();
  game::StartAt(loop, isInScene ? scene : "settings");
  if (isInScene) return;
  for (const auto& root : engine::SceneWorld::Current().roots) {
    if (root->Get<scene::RootBehaviour>()) root->SetActive(false);
  }
  engine::Build<SceneObject>(
      {.name = "stage", .layout = engine::Layout::Parse(R"({ "@style": "backdrop", "@at": "Fill" })")});
}

engine::Component& Gallery::Show(engine::Kind& kind, std::string_view layout) {
  if (!isOpen) Open();
  return static_cast<engine::Component&>(engine::Build(kind, {.layout = engine::Layout::Parse(layout)}));
}

void Gallery::InspectControls(const std::string& where) {
  const auto inspect = [&](const SceneObject& root) {
    Report(where, engine::simulation::TouchFaults(root));
    if (isInScene) Report(where, engine::simulation::IdleButtons(root));
  };
  const SceneObject* const dialog = TopDialog() ? TopDialog() : OpenMainMenu();
  if (dialog) return inspect(*dialog);
  for (const auto& root : engine::SceneWorld::Current().roots)
    if (root->IsActive() && !root->IsDestroyed()) inspect(*root);
}

void Gallery::Inspect(const std::string& where) {
  InspectControls(where);
  for (const auto& root : engine::SceneWorld::Current().roots)
    if (root->IsActive() && !root->IsDestroyed()) Report(where, engine::simulation::LayoutFaults(*root));
}

void Gallery::OnEachDisplay(const std::string& detail, const std::function<void(const std::string& where)>& look) {
  player.Wait(1);
  if (journey::IsWaitingForOthers() || scene::Window::Instance().IsMasked()) {  // the next screen is loading
    player.Settle();
    player.Wait(1);
  }
  for (const engine::ScreenSize display : kDisplays) {
    engine::AppServices().screen.SetDisplay(display);
    player.Wait(0.05);  // lists fill their new size one frame later
    engine::UpdateCanvases();
    const std::string where = engine::Format("{0}x{1}/{2}", display.width, display.height, PictureName(detail));
    look(where);
    if (const char* const folder = PictureFolder())
      engine::SavePicture(std::filesystem::path(folder) / (where + ".png"));
  }
  engine::AppServices().screen.SetDisplay(kDisplays[0]);
  player.Wait(0.05);
}

void Gallery::Look(const std::string& detail) {
  OnEachDisplay(detail, [this](const std::string& where) { Inspect(where); });
}

void Gallery::LookForLostControls(const std::string& detail) {
  OnEachDisplay(detail, [this](const std::string& where) { InspectControls(where); });
}

WayToScene::WayToScene(const std::string& scene, std::function<void(Gallery&)> go) { Ways()[scene] = std::move(go); }

void EveryScene::GoToScene() {
  const auto way = Ways().find(GetParam());
  way == Ways().end() ? Open(GetParam()) : way->second(*this);
}

std::vector<std::string> BuiltScenes() {
  std::vector<std::string> scenes;
  for (const scene::SceneRow& row : scene::Data::All()) {
    const auto way = Ways().find(std::string(row.name));
    const bool isShown = way == Ways().end() ? !IsPassage(row.name) : way->second != nullptr;
    if (isShown) scenes.emplace_back(row.name);
  }
  return scenes;
}

std::vector<std::string> ScenesToJumpTo() {
  auto scenes = BuiltScenes();
  std::erase_if(scenes, [](const auto& scene) { return Ways().contains(scene); });
  return scenes;
}

TEST_P(EveryScene, IsWhole) {
  GoToScene();
  Look();
}

INSTANTIATE_TEST_SUITE_P(Gallery, EveryScene, testing::ValuesIn(BuiltScenes()),
                         [](const auto& info) { return info.param; });

}  // namespace gallery
