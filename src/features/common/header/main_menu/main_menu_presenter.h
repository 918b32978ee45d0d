// Runs the main menu's entries and keeps their badges in step with BadgePolling.

#pragma once

#include "engine/scene/weak.h"
#include "engine/task/task_owner.h"
#include "features/common/unlocks/rules/content_type.h"

namespace common {

class MainMenuPanelView;
class MainMenuView;
class SubMenuBlockView;

// Receives every tap on an entry, and calls `proceed` once the player may go, such as after a question about unsaved
// changes.
using ClickInterceptor = std::function<void(std::function<void()> proceed, ContentType::Enum type)>;

class MainMenuPresenter : public engine::TaskOwner {
 public:
  // The interceptor and the sub-menu may be empty.
  MainMenuPresenter(MainMenuView& view, ClickInterceptor interceptor, SubMenuBlockView* subMenu);

  // Treats the taps of a button outside the panel like those of an entry.
  void Offer(const rx::Observable<ContentType::Enum>& taps);

 private:
  void FollowBadge(ContentType::Enum type);
  void UpdateMenuBadge() const;
  void Connect(MainMenuPanelView& panel);
  void FollowGuildEvent(MainMenuPanelView& panel);

  MainMenuView& view;
  ClickInterceptor interceptor;
  engine::Weak<SubMenuBlockView> subMenu;
  const std::vector<ContentType::Enum> contents;
};

}  // namespace common
