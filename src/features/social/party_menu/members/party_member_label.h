// A player in the lists of the party screens. Layouts omit the parts that their list doesn't need.

#pragma once

#include "features/common/icons/players/player_info_views.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "features/social/party_menu/rules/party_members.h"
#include "ui/controls/text_button.h"

namespace social {

class PartyMemberLabel : public engine::Component {
 public:
  // The action of the button; None hides it.
  enum class Action { None, Exile, Appoint, Select, Deselect, Joined };

  void Set(const MemberSummary& summary, Action action = Action::None);
  void SetEmpty();  // shows a free place
  void SetInteractable(bool isInteractable) { button->SetInteractable(isInteractable); }

  rx::Observable<uint64_t> ObserveAction() const;  // emits the player's id

 private:
  void Created() override;

  engine::Ref<engine::SceneObject> member{this, "member"}, vacancy{this, "vacancy", engine::Optional};
  engine::Ref<common::ThumbnailPlayerIconView> icon{this, "icon"};
  engine::Ref<engine::SceneObject> leaderIcon{this, "leaderIcon"};
  engine::Ref<engine::Text> nickname{this, "nickname"}, comment{this, "comment", engine::Optional};
  engine::Ref<common::GuildInfoView> guild{this, "guild", engine::Optional};
  engine::Ref<common::OnlineStatusView> online{this, "online", engine::Optional};
  engine::Ref<common::CPView> power{this, "power"};
  engine::Ref<ui::TextButton> button{this, "button", engine::Optional};
  uint64_t playerId = 0;
};

}  // namespace social
