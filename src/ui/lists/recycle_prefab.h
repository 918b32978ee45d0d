// Short lists without scrolling, whose elements are reused:
//
//   engine::Nested<ui::RecyclePrefab<EffectLine>> effects{this, "effects"};
//
//   effects->ForEach(skill.effects, [](EffectLine& line, const Effect& effect) { line.Show(effect); });
//
// If showing an item throws, it is logged and left out.

#pragma once

#include "engine/scene/instantiate.h"
#include "schema/each_row.h"

namespace ui {

template <class TView>
struct RecyclePrefab : engine::Block {
  engine::Ref<engine::SceneObject> root{this, "root"};
  engine::Template<TView> element{this, "element"};

  TView& GetOrCreate(size_t index) {
    while (index >= caches.size()) caches.push_back(engine::Instantiate(*element, &*root));
    caches[index]->Object().SetActive(true);
    return *caches[index];
  }

  // If `show` throws, the item is logged and left out.
  template <class TItems, class TShow>
  void ForEach(const TItems& items, const TShow& show) {
    size_t count = 0;
    schema::UseEach(items, [&](const auto& item) {
      show(GetOrCreate(count), item);
      ++count;
    });
    for (size_t rest = count; rest < caches.size(); ++rest) caches[rest]->Object().SetActive(false);
  }

 private:
  std::vector<engine::Weak<TView>> caches;
};

}  // namespace ui
