// The shortcuts beside the header of the home screen: one group for the hub, one for the player's own room and one for
// a room that is being visited. Those of the hub lead to their contents; the others are the screen's to handle.

#pragma once

#include "engine/scene/component.h"
#include "features/common/unlocks/rules/content_type.h"

namespace ui {
class HelpButton;
}

namespace common {

class ContentButtonView;

class SubMenuBlockView : public engine::Component {
 public:
  enum class Shortcut {
    DirectMessage,
    CompleteReward,
    CharacterBook,
    ThankingList,
    LikeList,
    Camera,
    RandomVisit,
    LikeListFromOtherRoriz,
    RandomVisitFromOtherRoriz,
  };

  SubMenuBlockView();
  ~SubMenuBlockView() override;

  // Home, Hideout or OtherHideout; anything else hides all groups.
  void SetType(ContentType::Enum type);

  rx::Observable<rx::Unit> ObserveTap(Shortcut shortcut) const;
  void SetShowBadge(Shortcut shortcut, bool isShow);
  void SetDirectMessage(bool isShowButton, bool isShowBadge);

  // Shows a badge that the main menu passes on. Missions are ignored: the hub counts them.
  void SetHomeBadge(ContentType::Enum type, int quantity);
  void SetMissionBadge(int quantity);

  // Jumps from the hub are logged once the first play is over.
  void SendActionLogBySceneJump(ContentType::Enum target) const;

 protected:
  void Created() override;

 private:
  ContentButtonView& ButtonOf(Shortcut shortcut) const;

  engine::Ref<engine::SceneObject> rootHome{this, "rootHome"};
  engine::Ref<engine::SceneObject> rootRoriz{this, "rootRoriz"};
  engine::Ref<engine::SceneObject> rootOtherRoriz{this, "rootOtherRoriz"};
  engine::Ref<ui::HelpButton> helpButton{this, "helpButton"};
  engine::Ref<ContentButtonView> buttonPresentBox{this, "buttonPresentBox"};
  engine::Ref<ContentButtonView> buttonFriend{this, "buttonFriend"};
  engine::Ref<ContentButtonView> buttonMission{this, "buttonMission"};
  engine::Ref<ContentButtonView> buttonNotice{this, "buttonNotice"};
  engine::Ref<ContentButtonView> buttonDirectMessage{this, "buttonDirectMessage"};
  engine::Ref<ContentButtonView> buttonBag{this, "buttonBag"};
  engine::Ref<ContentButtonView> buttonSeasonPass{this, "buttonSeasonPass"};
  engine::Ref<ContentButtonView> buttonVip{this, "buttonVip"};
  engine::Ref<ContentButtonView> buttonCompleteReward{this, "buttonCompleteReward"};
  engine::Ref<ContentButtonView> buttonCharacterBook{this, "buttonCharacterBook"};
  engine::Ref<ContentButtonView> buttonThankingList{this, "buttonThankingList"};
  engine::Ref<ContentButtonView> buttonLikeList{this, "buttonLikeList"};
  engine::Ref<ContentButtonView> buttonCamera{this, "buttonCamera"};
  engine::Ref<ContentButtonView> buttonRandomVisit{this, "buttonRandomVisit"};
  engine::Ref<ContentButtonView> buttonLikeListFromOtherRoriz{this, "buttonLikeListFromOtherRoriz"};
  engine::Ref<ContentButtonView> buttonRandomVisitFromOtherRoriz{this, "buttonRandomVisitFromOtherRoriz"};
  ContentType::Enum currentType = ContentType::Default;
};

}  // namespace common
