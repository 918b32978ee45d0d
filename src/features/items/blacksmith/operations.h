// Which operation each sub-menu shows.

#pragma once

#include <memory>

#include "engine/scene/scene_object.h"
#include "features/items/blacksmith/rules/sub_menus.h"

namespace items {

class BlacksmithRootBehaviour;
class OperationPresenter;

struct Operation {
  engine::Weak<engine::SceneObject> view;
  std::shared_ptr<OperationPresenter> presenter;
};

// Builds its view under `parent`. Both are null for a sub-menu without an operation.
Operation BuildOperation(SubTitleType menu, BlacksmithRootBehaviour& root, engine::SceneObject& parent);

}  // namespace items
