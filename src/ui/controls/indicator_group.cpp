#include "ui/controls/indicator_group.h"

#include "engine/errors.h"
#include "engine/scene/instantiate.h"
#include "engine/text/format.h"

namespace ui {

void IndicatorGroup::SetMax(uint32_t max) {
  while (toggles.size() < max)
    toggles.emplace_back(engine::InstantiateChild(*toggle, group->Object()))->SetGroup(group.Get());
  for (; toggles.size() > max; toggles.pop_back()) toggles.back()->Object().Destroy();
}

void IndicatorGroup::SetIndicator(size_t index) {
  if (index >= toggles.size())
    throw engine::ArgumentOutOfRange(engine::Format("Index out of range {0}/{1}.", index, toggles.size()), "index");
  toggles[index]->SetOn(true);
}

}  // namespace ui
