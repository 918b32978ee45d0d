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

  // The main menu passes on every state; missions are counted by the hub instead.
  void SetHomeBadge(ContentType::Enum type, int quantity);
  void SetMissionBadge(int quantity);

  // Jumps from the hub are logged once the first play is over.
  void SendActionLogBySceneJump(ContentType::Enum target) const;

 protected:
  void Created() override;

 private:
  ContentButtonView& ButtonOf(Shortcut shortcut) const;

  engine::Ref<engine::SceneObject> rootHome, rootRoriz, rootOtherRoriz;
  engine::Ref<ui::HelpButton> helpButton;
  engine::Ref<ContentButtonView> buttonPresentBox, buttonFriend, buttonMission, buttonNotice, buttonDirectMessage,
      buttonBag, buttonSeasonPass, buttonVip;
  engine::Ref<ContentButtonView> buttonCompleteReward, buttonCharacterBook, buttonThankingList, buttonLikeList,
      buttonCamera, buttonRandomVisit;
  engine::Ref<ContentButtonView> buttonLikeListFromOtherRoriz, buttonRandomVisitFromOtherRoriz;
  ContentType::Enum currentType = ContentType::Default;
};

}  // namespace common
