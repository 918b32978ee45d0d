#include "engine/ui/layout_pass.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/scene_world.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

// The state of the layout pass, from the first marked object until the frame loop ends.
struct Pass {
  static Pass& Current() {
    if (!current) FrameLoop::Current().Keep(std::make_shared<Pass>());
    return *current;
  }
  Pass() {
    current = this;
    phase << FrameLoop::Current().Every(Phase::Layout, UpdateCanvases);
  }
  ~Pass() { current = nullptr; }

  std::vector<Weak<SceneObject>> marked;
  Rect screen = ScreenRect();  // the screen size of the last pass
  bool running = false;        // changes by the pass itself need no further pass
  rx::CompositeDisposable phase;

 private:
  inline static Pass* current = nullptr;
};

template <class Call>
void ForControllers(const SceneObject& object, Call call) {
  for (Component* const component : object.Components()) {
    auto* const controller = dynamic_cast<LayoutController*>(component);
    if (controller && component->IsActiveAndEnabled()) call(*controller);
  }
}

bool HasController(const SceneObject& object) {
  bool found = false;
  ForControllers(object, [&](LayoutController&) { found = true; });
  return found;
}

void Fit(const SceneObject& object, Axis axis) {
  if (!object.IsActiveInHierarchy()) return;
  for (const SceneObject* const child : object.Children()) Fit(*child, axis);
  ForControllers(object, [axis](LayoutController& controller) { controller.Fit(axis); });
}

void Arrange(const SceneObject& object, Axis axis) {
  if (!object.IsActiveInHierarchy()) return;
  ForControllers(object, [axis](LayoutController& controller) { controller.Arrange(axis); });
  for (const SceneObject* const child : object.Children()) Arrange(*child, axis);
}

// Returns the highest parent whose size or children may change with this object.
SceneObject& RootOf(SceneObject& object) {
  SceneObject* root = &object;
  while (root->Parent() && HasController(*root->Parent())) root = root->Parent();
  return *root;
}

void Run(const std::vector<SceneObject*>& roots) {
  Pass& pass = Pass::Current();
  if (roots.empty() || std::exchange(pass.running, true)) return;
  // Calculate widths first, as the height of a text depends on its width.
  for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
    for (const SceneObject* const root : roots) Fit(*root, axis);
    for (const SceneObject* const root : roots) Arrange(*root, axis);
  }
  pass.running = false;
}

}  // namespace

void MarkForLayout(SceneObject& object) {
  Pass& pass = Pass::Current();
  if (pass.running || (!pass.marked.empty() && pass.marked.back() == &object)) return;
  pass.marked.push_back(object);
}

void LayoutNow(SceneObject& object) { Run({&RootOf(object)}); }

void UpdateCanvases() {
  std::vector<SceneObject*> roots;
  // A new screen size changes all sizes.
  if (const Rect now = ScreenRect(); std::exchange(Pass::Current().screen, now) != now) {
    for (const auto& root : SceneWorld::Current().roots) MarkForLayout(*root);
  }
  for (const auto& object : std::exchange(Pass::Current().marked, {})) {
    if (!object) continue;
    SceneObject& root = RootOf(*object);
    if (std::ranges::find(roots, &root) == roots.end()) roots.push_back(&root);
  }
  Run(roots);
}

}  // namespace engine
