// The scene "character_title": a tab for each category of titles, the player's active title, and the total bonus of all
// titles.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/social/titles/player_title_list_item.h"
#include "scene/navigation/root_behaviour.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/tab_button_group.h"

namespace social {

struct PlayerTitleArg : scene::SceneArg {
  uint32_t titleCategory = 0;  // the tab to open; 0 is the first. The screen updates it for the player's return
};

class PlayerTitleSceneRoot : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  struct Tab {
    const PlayerTitleCategory* category;
    std::vector<const PlayerTitle*> titles;  // in the order in which the screen found them
    ui::TabNodePtr node;
    glm::vec2 position{0};
  };

  void SetUpTabs();
  void ShowTab(Tab& tab);
  void ShowActive(const PlayerTitleDefinition* title);
  void ShowChanges();
  void OpenPowerDetails() const;

  engine::Task<> Execute(PlayerTitleCommand command);
  engine::Task<> Get(uint32_t titleId);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<ui::TabButtonGroup> upperTabButtonGroup{this, "upperTabButtonGroup"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<PlayerTitleDefinitionView> ownerView{this, "ownerView"};
  engine::Ref<engine::SceneObject> noticeOfNoTitle{this, "noticeOfNoTitle"};
  engine::Ref<engine::Text> combatPowerDifferenceValueText{this, "combatPowerDifferenceValueText"};
  engine::Ref<engine::Button> combatPowerDetailButton{this, "combatPowerDetailButton"};

  std::shared_ptr<PlayerTitleArg> arg;
  std::optional<PlayerTitleRepository> titles;
  std::optional<ui::ScrollListController<PlayerTitleListItem, const PlayerTitle*>> list;
  std::vector<Tab> tabs;
  Tab* shown = nullptr;
  rx::Subject<PlayerTitleCommand> commands;
};

}  // namespace social
