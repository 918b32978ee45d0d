#include "ui/tabs/tab_group.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"

namespace ui {

TabGroup::TabGroup() = default;
TabGroup::~TabGroup() = default;

// All pages were created by now, so they can be hidden.
void TabGroup::Started() {
  for (size_t i = 0; i < contentSources.size(); ++i)
    Add(app::LocalizedFormatString(contentSources[i].term), *contentSources[i].body);
}

TabNodePtr TabGroup::Add(const std::string& tabName, engine::SceneObject& body) {
  const size_t index = bodies.size();
  bodies.push_back(body);
  body.SetActive(false);
  const auto tab = std::make_shared<TabButtonGroupNode>(tabName);
  subscriptions << tab->onSelect.Subscribe([this, index](auto) { Show(index); });
  tabLabels->AddNode(tab);
  if (index == 0) tabLabels->SelectNode(tab);
  return tab;
}

void TabGroup::Show(size_t index) {
  for (size_t i = 0; i < bodies.size(); ++i) {
    if (bodies[i]) bodies[i]->SetActive(i == index);
  }
  shown = index;
}

}  // namespace ui
