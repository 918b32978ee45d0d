#include <gmock/gmock.h>

#include "engine/scene/scene_world.h"
#include "game/game.h"
#include "scene/navigation/scene_table.h"
#include "scene/surroundings.h"
#include "scene/window/elements.h"
#include "support/journey.h"

namespace {

using scene::Transition;

std::vector<std::string> RootObjects() {
  std::vector<std::string> names;
  for (const auto& root : engine::SceneWorld::Current().roots) names.push_back(root->Name());
  return names;
}

struct OpenDialog : scene::IDialog {
  explicit OpenDialog(bool& isAlive) : isAlive(isAlive) { isAlive = true; }
  ~OpenDialog() override { isAlive = false; }
  void Show(engine::SceneObject& parent) override { engine::SceneObject::Make("dialog", &parent); }
  void ChangeParent(engine::SceneObject&) override {}
  rx::Observable<rx::Unit> ObserveDisposed() override { return {}; }
  bool& isAlive;
};

struct Session : scene::Singleton<Session> {};

TEST(Client, StartsAnewAfterASoftResetWithNothingLeft) {
  support::Journey journey;
  game::Start();
  journey.Arrive("title");
  const auto atFirst = RootObjects();
  journey.Go([] { Transition::Next("homebranch"); });
  int quitDialogs = 0;
  scene::ClientSurroundings().openQuitDialog = [&] { return ++quitDialogs, rx::Disposable(); };
  Transition::Back();
  EXPECT_EQ(quitDialogs, 1);

  bool isOpen = false;
  scene::Window::Instance().RequestDialog(std::make_shared<OpenDialog>(isOpen));
  Session::Instance();
  EXPECT_TRUE(isOpen);
  scene::SoftReset::Exec();
  journey.Arrive("title");
  EXPECT_EQ(journey.Way(), "title");
  EXPECT_FALSE(isOpen);
  EXPECT_FALSE(Session::Exists());
  EXPECT_EQ(RootObjects(), atFirst);
  journey.Go([] { Transition::Next("homebranch"); });
}

TEST(Client, ReachesEveryScreenAndComesBack) {
  support::Journey journey;
  game::Start();
  journey.Arrive("title");
  journey.Go([] { Transition::Next("homebranch"); });
  for (const auto& row : scene::Data::All()) {
    const bool leadsOn = !row.done.nextScene.empty();
    if (leadsOn || row.name.ends_with("branch") || row.name.ends_with("sequence") || row.name == "field_normal")
      continue;
    SCOPED_TRACE(row.name);
    journey.Go([&] { Transition::Jump(std::string(row.name)); });
    EXPECT_EQ(engine::Scenes::Active(), row.LoadName());
    journey.Go([&] { Transition::Back(); });
    EXPECT_EQ(journey.Way(), "field_normal");
  }
}

}  // namespace
