// A row of the title list. It updates itself when the title's state changes, and emits the player's actions.

#pragma once

#include "engine/ui/button.h"
#include "features/social/titles/player_title_views.h"
#include "features/social/titles/rules/player_titles.h"
#include "ui/visibility/view_thinner.h"

namespace social {

// A click on a row's button. The title is a borrowed pointer, so its definition must outlive the
// command.
struct PlayerTitleCommand {
  enum Kind { GoToRelatedContent, Get, Activate, Deactivate };
  Kind kind;
  const PlayerTitleDefinition* title;
};

class PlayerTitleListItem : public engine::Component {
 public:
  void SetPlayerTitle(const PlayerTitle& value);
  // Replaces the earlier handler, so a reused row reports a click once.
  void OnCommand(std::function<void(const PlayerTitleCommand&)> handler) { onCommand = std::move(handler); }

 private:
  void Created() override;
  void ShowState(const PlayerTitleState& state);

  engine::Ref<PlayerTitleDefinitionView> definitionView{this, "definitionView"};
  engine::Ref<ui::ViewThinner> thinner{this, "thinner"};
  engine::Ref<engine::Button> buttonToGoToRelatedContent{this, "buttonToGoToRelatedContent"},
      buttonToGet{this, "buttonToGet"}, buttonToActivate{this, "buttonToActivate"},
      buttonToDeactivate{this, "buttonToDeactivate"};
  engine::Ref<engine::SceneObject> frameOnActive{this, "frameOnActive"}, noticeOnClosed{this, "noticeOnClosed"};
  engine::Ref<engine::Text> closedText{this, "closedText"};

  // Borrowed, and null until SetPlayerTitle. ShowState dereferences it, so it must be set before
  // the state is subscribed to.
  const PlayerTitleDefinition* title = nullptr;
  std::function<void(const PlayerTitleCommand&)> onCommand;
  // Holds the subscription to the shown title's state; a new one replaces it.
  rx::SerialDisposable states;
};

}  // namespace social
