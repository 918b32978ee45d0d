// Shows a list of records in a ScrollView, with a view for each cell:
//
//   ui::ScrollListController<PlayerRow, Player> players{*list};
//
//   players.SetList(friends, [](PlayerRow& row, const Player& player) { row.Show(player); });
//
// As cells are reused, a click handler must call GetPair to find the record that the view currently shows.

#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/scroll_area.h"
#include "ui/lists/scroll_view.h"

namespace ui {

template <class TView, class TModel>
class ScrollListController {
 public:
  struct Pair {
    engine::Weak<TView> view;
    TModel model;
  };
  using NodeCallback = std::function<void(TView& view, const TModel& model)>;

  explicit ScrollListController(ScrollView& scrollView) : scrollView(scrollView) { scrollView.UseCells<TView>(); }

  // `updated` is called whenever a view shows another model. `created` is called for each view at the start, including
  // reused ones; its subscriptions must end with the next SetList. The list keeps its scroll position unless it is to
  // restart.
  void SetList(std::vector<TModel> models, NodeCallback updated, NodeCallback created = {}, bool scrollReset = false);
  void ClearList();

  // Returns the view's current model; null if there is none.
  const Pair* GetPair(const TView& view) const;
  const std::vector<Pair>& GetPairs() const { return shown->pairs; }
  void MoveToTargetIndex(int index) { scrollView->MoveToTargetIndex(index); }

 private:
  struct Shown {
    std::vector<TModel> models;
    std::vector<Pair> pairs;

    Pair* Find(const TView& view) {
      const auto found = std::ranges::find_if(pairs, [&](const Pair& pair) { return pair.view == &view; });
      return found == pairs.end() ? nullptr : &*found;
    }
  };

  engine::Weak<ScrollView> scrollView;
  std::shared_ptr<Shown> shown = std::make_shared<Shown>();  // shared with the list, which may outlive the controller
};

template <class TView, class TModel>
void ScrollListController<TView, TModel>::SetList(std::vector<TModel> models, NodeCallback updated,
                                                  NodeCallback created, bool scrollReset) {
  shown = std::make_shared<Shown>(Shown{std::move(models), {}});
  const glm::vec2 lastPosition = scrollView->GetContentPosition(), speed = scrollView->Area().Velocity();
  const auto update = [weak = std::weak_ptr(shown), updated](engine::SceneObject& cell, int index) {
    const auto list = weak.lock();
    TView* const view = cell.Get<TView>();
    if (!list || !view) return;
    const TModel& model = list->models[static_cast<size_t>(index)];
    if (Pair* const pair = list->Find(*view))
      pair->model = model;
    else
      list->pairs.push_back({view, model});
    updated(*view, model);
  };
  const auto create = [weak = std::weak_ptr(shown), created](engine::SceneObject& cell, int index) {
    const auto list = weak.lock();
    TView* const view = cell.Get<TView>();
    if (!view)
      return engine::LogError(engine::Format("{0} must attach {1}.", cell.Name(), engine::kKind<TView>.Name()));
    if (list && created) created(*view, list->models[static_cast<size_t>(index)]);
  };
  scrollView->ResetList(static_cast<int>(shown->models.size()), update, create, true);
  if (scrollReset) return;
  scrollView->MoveToTargetPosition(lastPosition);
  scrollView->Area().SetVelocity(speed);  // keeps the list moving
}

template <class TView, class TModel>
void ScrollListController<TView, TModel>::ClearList() {
  shown = std::make_shared<Shown>();
  scrollView->ClearList(false);
}

template <class TView, class TModel>
auto ScrollListController<TView, TModel>::GetPair(const TView& view) const -> const Pair* {
  return shown->Find(view);
}

}  // namespace ui
