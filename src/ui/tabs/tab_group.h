// Tabs with pages. The page of the selected tab is shown, initially the first one. The layout may contain pages:
//
//   "contentSources": [ { "term": "Settings/TabSound", "body": { … } }, … ]
//
// Code can add others:
//
//   auto& page = engine::Instantiate(*rankPage, container);
//   const auto tab = pages->Add(Term("Dungeon/ArenaRankingLeftTabSeasonRanking"), page.Object());

#pragma once

#include "ui/tabs/tab_button_group.h"

namespace ui {

class TabGroup : public engine::Component {
 public:
  TabGroup();
  ~TabGroup() override;

  TabNodePtr Add(const std::string& tabName, engine::SceneObject& body);
  void SelectTab(size_t index) { tabLabels->SelectNode(index); }
  // Emits the index of the current page, then its changes.
  rx::Observable<size_t> ObserveTabActivated() const { return shown; }

 protected:
  void Started() override;

 private:
  struct ContentSource : engine::Block {
    engine::Setting<std::string> term{this, "term"};
    engine::Ref<engine::SceneObject> body{this, "body"};
  };
  void Show(size_t index);

  engine::Ref<TabButtonGroup> tabLabels{this, "tabLabels"};
  engine::Blocks<ContentSource> contentSources{this, "contentSources", 3};
  std::vector<engine::Weak<engine::SceneObject>> bodies;
  rx::ReactiveProperty<size_t> shown{std::nullopt};
};

}  // namespace ui
