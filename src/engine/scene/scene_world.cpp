#include "engine/scene/scene_world.h"

#include <algorithm>
#include <utility>

#include "engine/loop/callback_list.h"
#include "engine/loop/frame_loop.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/theme.h"

namespace engine {
namespace {

SceneWorld* current = nullptr;

}  // namespace

SceneWorld::SceneWorld() {
  FrameLoop& loop = FrameLoop::Current();
  // Started hooks run before the first update of any kind. Tasks create most objects after the Update phase: for these
  // it is LateUpdate. Both hooks need the sizes of the layout pass, or the first frame would look wrong.
  phases << loop.Every(Phase::FixedStep, [this] { life.RunStarts(), life.RunFixedUpdates(); })
         << loop.Every(Phase::Update, [this] { life.RunStarts(), life.RunUpdates(); })
         << loop.Every(Phase::LateUpdate,
                       [this] { UpdateCanvases(), life.RunStarts(), UpdateCanvases(), life.RunLateUpdates(); })
         << loop.Every(Phase::Destruction, [this] { DeleteDestroyed(); });
  current = this;
}

SceneWorld::~SceneWorld() {
  DropPrepared();
  while (!roots.empty() || !goneObjects.empty() || !goneComponents.empty()) {
    while (!roots.empty()) roots.back()->Destroy();
    DeleteDestroyed();  // hooks may have created new objects
  }
  current = nullptr;
}

SceneWorld& SceneWorld::Current() {
  if (!current) FrameLoop::Current().Keep(std::make_shared<SceneWorld>());
  return *current;
}

void SceneWorld::Discard(std::unique_ptr<SceneObject> object) {
  object->MarkTreeDestroyed();
  object->KeepTreeParts();
  goneObjects.push_back(std::move(object));
}

void SceneWorld::Discard(Component& component) {
  component.MarkDestroyed();
  component.KeepParts();
  auto& owned = component.object->components;
  const auto place = std::ranges::find(owned, &component, [](const auto& one) { return one.get(); });
  goneComponents.push_back(std::move(*place));
  owned.erase(place);
}

void SceneWorld::DeleteDestroyed() {
  while (!goneObjects.empty() || !goneComponents.empty()) {
    const auto objects = std::exchange(goneObjects, {});
    const auto components = std::exchange(goneComponents, {});
    for (const auto& component : components) End(*component);
    for (const auto& object : objects) {
      std::vector<Component*> turned;
      object->TurnTree(false, turned);
      End(*object);
    }
    life.ForgetEnded();
  }
}

void SceneWorld::End(Component& component) {
  life.End(component);
  component.TellDestroyed();
}

void SceneWorld::End(SceneObject& object) {
  for (size_t i = 0; i < object.components.size(); ++i) End(*object.components[i]);
  for (size_t i = 0; i < object.children.size(); ++i) End(*object.children[i]);
  object.TellDestroyed();
}

std::vector<SceneObject*> SceneWorld::PassingRoots() const {
  std::vector<SceneObject*> passing;
  for (const auto& root : roots) {
    if (!root->persistent) passing.push_back(root.get());
  }
  return passing;
}

void SceneWorld::Prepare(const std::function<void()>& build) {
  DropPrepared();  // left over from a cancelled scene change
  const auto before = static_cast<std::ptrdiff_t>(roots.size());
  building = true;
  std::exception_ptr problem;
  try {
    build();
  } catch (...) {
    problem = std::current_exception();
  }
  building = false;
  const auto passing =
      std::stable_partition(roots.begin() + before, roots.end(), [](const auto& root) { return root->persistent; });
  std::move(passing, roots.end(), std::back_inserter(prepared));
  roots.erase(passing, roots.end());
  if (!problem) return;
  DropPrepared();
  std::rethrow_exception(problem);
}

void SceneWorld::DropPrepared() {
  for (auto& root : std::exchange(prepared, {})) roots.emplace_back(std::move(root))->Destroy();
}

void SceneWorld::Replace(const std::string& name) {
  for (SceneObject* const root : PassingRoots()) root->Destroy();
  DeleteDestroyed();
  const std::string left = std::exchange(activeScene, name);
  if (!left.empty()) RunContained([&] { unloaded.OnNext(left); });

  std::ranges::move(std::exchange(prepared, {}), std::back_inserter(roots));
  std::vector<Component*> turned;
  for (const auto& root : roots) root->TurnTree(root->active, turned);
  life.Turn(turned);
}

const Layout& SceneWorld::LayoutOf(const Kind& kind) {
  if (const auto known = layouts.find(&kind); known != layouts.end()) return known->second;
  // Cache successful results only, so that a broken file throws each time.
  return layouts.emplace(&kind, Styled(LoadLayout("Layouts/" + kind.Path()))).first->second;
}

SceneObject& SceneWorld::Shelf() {
  if (!shelf) {
    shelf = SceneObject::Make("templates");
    shelf->SetActive(false);
    shelf->DontDestroyOnLoad();
  }
  return *shelf;
}

}  // namespace engine
