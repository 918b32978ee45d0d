// Fills a scrolling list with one view for each of some values.

#pragma once

#include <functional>

#include "engine/scene/scene_object.h"
#include "ui/lists/scroll_view.h"

namespace dungeons {

// The list keeps the values. `show(view, value)` also runs for recycled views.
template <class TView, class TValue, class TShow>
void ShowCells(ui::ScrollView& list, std::vector<TValue> values, TShow show) {
  const int count = static_cast<int>(values.size());
  const auto fill = [values = std::move(values), show](engine::SceneObject& cell, int index) {
    std::invoke(show, *cell.Get<TView>(), engine::At(values, index));
  };
  list.UseCells<TView>();
  list.ResetList(count, fill, {}, true);
}

}  // namespace dungeons
