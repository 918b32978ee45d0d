#include "features/items/blacksmith/operations.h"

#include "features/items/enhancement/batch_level_up/batch_level_presenter.h"
#include "features/items/enhancement/enhance/enhance_presenter.h"
#include "features/items/enhancement/level_up/level_presenter.h"
#include "features/items/enhancement/limit_break/limit_break_presenter.h"
#include "ui/messages/not_built.h"

namespace items {
namespace {

template <class TView, class TPresenter>
Operation MakeOperation(BlacksmithRootBehaviour& root, engine::SceneObject& parent) {
  TView& view = engine::Instantiate(ui::ResidentView<TView>(), &parent);
  return {view.Object(), std::make_shared<TPresenter>(root, view)};
}

constexpr struct {
  SubTitleType menu;
  Operation (*make)(BlacksmithRootBehaviour&, engine::SceneObject&);
} kOperations[] = {
    {SubTitleType::LevelUp, MakeOperation<BlacksmithLevelView, LevelPresenter>},
    {SubTitleType::BatchLevelUp, MakeOperation<BlacksmithBatchLevelView, BatchLevelPresenter>},
    {SubTitleType::Enhancement, MakeOperation<BlacksmithEnhancedView, EnhancePresenter>},
    {SubTitleType::LimitBreak, MakeOperation<BlacksmithLimitExceededView, LimitBreakPresenter>},
};

}  // namespace

Operation BuildOperation(SubTitleType menu, BlacksmithRootBehaviour& root, engine::SceneObject& parent) {
  for (const auto& operation : kOperations) {
    if (operation.menu == menu) return operation.make(root, parent);
  }
  ui::NotBuilt("rank-up, synthesis, skill and rune operations");
  return {};
}

}  // namespace items
