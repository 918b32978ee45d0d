/*
 * Connects the shortcut buttons beside the header to what they open. Created subscribes the hub's
 * buttons to scene jumps, while ButtonOf maps the remaining shortcuts to their buttons so that the
 * screen can observe taps and set badges. SetType chooses the visible group and stores the type,
 * which SendActionLogBySceneJump reads later to decide whether a jump is logged.
 */
#include "features/common/header/sub_menu_block_view.h"

#include "app/stored_data/player_queries.h"
#include "engine/scene/scene_object.h"
#include "features/common/unlocks/content_button_view.h"
#include "features/common/unlocks/content_transition.h"
#include "puser/player.pb.h"
#include "scene/action_logs/action_log.h"
#include "ui/buttons/help_button.h"

namespace common {

SubMenuBlockView::SubMenuBlockView() = default;
SubMenuBlockView::~SubMenuBlockView() = default;

void SubMenuBlockView::Created() {
  for (const auto* const button :
       {&buttonBag, &buttonPresentBox, &buttonFriend, &buttonMission, &buttonSeasonPass, &buttonVip}) {
    // The log call reads currentType at the moment of the tap, so a SetType made after this
    // subscription still counts.
    subscriptions << (*button)->ObserveClicked().Subscribe([this](ContentType::Enum type) {
      ContentTransition::Jump(type);
      SendActionLogBySceneJump(type);
    });
  }
  // Notices jump without an action log, so this callback needs no access to the view.
  subscriptions << buttonNotice->ObserveClicked().Subscribe([](auto type) { ContentTransition::Jump(type); });
}

void SubMenuBlockView::SetType(ContentType::Enum type) {
  currentType = type;
  rootHome->SetActive(type == ContentType::Home);
  rootRoriz->SetActive(type == ContentType::Hideout);
  rootOtherRoriz->SetActive(type == ContentType::OtherHideout);
  // Only rooms have this help; the hub has the beginner's guide.
  const bool isInRoom = type == ContentType::Hideout || type == ContentType::OtherHideout;
  helpButton->SetFunctionalTutorialId(isInRoom ? proto::FunctionalTutorialID::Roriz
                                               : proto::FunctionalTutorialID::Init);
}

ContentButtonView& SubMenuBlockView::ButtonOf(Shortcut shortcut) const {
  // The entries must stay in the order of Shortcut, whose value is the index: Camera is 5 and
  // picks the sixth entry, buttonCamera.
  const std::array inOrder = {&buttonDirectMessage,
                              &buttonCompleteReward,
                              &buttonCharacterBook,
                              &buttonThankingList,
                              &buttonLikeList,
                              &buttonCamera,
                              &buttonRandomVisit,
                              &buttonLikeListFromOtherRoriz,
                              &buttonRandomVisitFromOtherRoriz};
  // at() throws for a value outside the list. The first star follows the pointer to the Ref, the
  // second the Ref to its button.
  return **inOrder.at(size_t(shortcut));
}

rx::Observable<rx::Unit> SubMenuBlockView::ObserveTap(Shortcut shortcut) const {
  return ButtonOf(shortcut).ObserveClicked().AsUnit();
}

void SubMenuBlockView::SetShowBadge(Shortcut shortcut, bool isShow) { ButtonOf(shortcut).SetShowBadge(isShow); }

void SubMenuBlockView::SetDirectMessage(bool isShowButton, bool isShowBadge) {
  buttonDirectMessage->Object().SetActive(isShowButton);
  // A hidden button never keeps a badge: (false, true) clears it.
  buttonDirectMessage->SetShowBadge(isShowButton && isShowBadge);
}

void SubMenuBlockView::SetHomeBadge(ContentType::Enum type, int quantity) {
  for (const auto* const button : {&buttonBag, &buttonFriend, &buttonPresentBox, &buttonVip, &buttonSeasonPass}) {
    // A type that none of these buttons has changes nothing.
    if ((*button)->Type() == type) (*button)->SetBadgeQuantity(quantity);
  }
}

void SubMenuBlockView::SetMissionBadge(int quantity) { buttonMission->SetBadgeQuantity(quantity); }

void SubMenuBlockView::SendActionLogBySceneJump(ContentType::Enum target) const {
  // The log entry names Home as the origin, so jumps from elsewhere are left out, as are those
  // made before the first SetType.
  if (currentType != ContentType::Home) return;
  if (!app::IsTutorialDone(*app::StoredContext::Instance().Get<puser::Player>())) return;
  scene::ActionLog::Send(scene::ActionLog::CreateSceneJump(ContentType::Home, target, 0));
}

}  // namespace common
