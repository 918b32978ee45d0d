// Fills the existing rows of a view and hides unused ones.

#pragma once

#include "engine/log.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"

namespace ui {

template <class TRow, class TValue>
void ShowRows(const engine::RefList<TRow>& rows, const std::vector<TValue>& values) {
  if (values.size() > rows.size())
    engine::LogError(rows.FullName() + " has too few rows for all that there is to show.");
  for (size_t i = 0; i < rows.size(); ++i) {
    rows[i]->Object().SetActive(i < values.size());
    if (i < values.size()) rows[i]->Show(values[i]);
  }
}

}  // namespace ui
