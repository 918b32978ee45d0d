// "dungeon_top": the sections of all dungeons, and for a section with several contents a list of their cards.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/dungeons/menu/top/dungeon_section_button.h"
#include "scene/args/dungeon_args.h"
#include "scene/navigation/root_behaviour.h"
#include "ui/lists/scroll_view.h"

namespace dungeons {

// Root of a scene that shows either the section buttons or a list of cards, never both. StartAsync
// fills contents and backArg, on which the private methods rely, so it has to run before them.
// ShowSectionSelection and ShowContentSelection switch between the two views, and a choice that
// leaves the scene goes through Jump.
class DungeonTopRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void BindSection(DungeonSectionButton& button, DungeonSection section);
  void BindOtherButtons();
  void ReopenList();
  void SelectSection(DungeonSection section);
  void ShowSectionSelection();
  void ShowContentSelection(DungeonSection section, uint32_t shownContentId);
  void SelectContent(const DungeonContent& content);
  // An empty arg opens the scene without a parameter.
  void Jump(const std::string& sceneName, uint32_t contentId, scene::SceneArgPtr arg = {});

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<engine::SceneObject> sectionView{this, "sectionView"};
  engine::Ref<DungeonSectionButton> storyButton{this, "storyButton"}, dailyButton{this, "dailyButton"};
  engine::Ref<DungeonSectionButton> loopButton{this, "loopButton"}, requestButton{this, "requestButton"};
  engine::Ref<DungeonSectionButton> extraButton{this, "extraButton"}, arenaButton{this, "arenaButton"};
  engine::Ref<DungeonSectionButton> comebackButton{this, "comebackButton"};
  engine::Ref<engine::Button> guildButton{this, "guildButton"};
  engine::Ref<ui::HorizontalScrollView> scrollView{this, "scrollView"};

  // Shared with the scene as its argument. It carries the content last chosen, or 0 for none, and
  // whether a tutorial is running.
  std::shared_ptr<scene::DungeonTopHistoryBackArg> backArg;
  // Found once in StartAsync; marks, pictures and lists are all taken from it.
  std::vector<ContentPtr> contents;
};

}  // namespace dungeons
