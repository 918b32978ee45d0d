// The menus of the player's own room, and its modes.

#pragma once

#include <array>

#include "features/home/housing/placement/roriz_ap_buttons.h"
#include "features/home/housing/placement/roriz_placement_view.h"
#include "features/home/housing/rules/good_list.h"
#include "features/home/housing/rules/roriz_constants.h"
#include "ui/buttons/badge_view.h"
#include "ui/touch/screen_tap.h"

namespace common {
class SubMenuBlockView;
}  // namespace common

namespace proto {
class FieldTopResponse;
class RorizVisitorReturn;
}  // namespace proto

namespace home {

enum class RorizMenu { CharaBook, CompleteReward, Thanks, Likes, RandomVisit, Shop, Camera };

class RorizView : public engine::Component {
 public:
  using ViewMode = RorizConstants::ViewMode;

  // ---- for the scene
  void Setup(RorizRoom& room, bool isTutorial);
  void SetResponse(const proto::FieldTopResponse& response);

  // ---- for the hub
  // Shows the buttons of the room instead of those of the hub.
  void SetRoomMode(bool value);
  // All other menus are hidden, unless the mode is Default.
  rx::Observable<ViewMode> ObserveViewMode() const { return viewMode; }
  ViewMode GetViewMode() const { return viewMode.Value(); }
  void SetShowRorizUI(bool isShown) { viewMode = isShown ? ViewMode::Default : ViewMode::UIInvisible; }
  // Connects the shortcuts of the submenu with the room's menus and badges.
  void Connect(common::SubMenuBlockView& subMenu);
  // Does nothing while another menu is open.
  void Open(RorizMenu menu) { opened.OnNext(menu); }
  rx::Observable<bool> ObserveBadge(RorizMenu menu) const { return badges.at(static_cast<size_t>(menu)); }
  // Tells whether any badge except the one for likes shows.
  rx::Observable<bool> ObserveAnyBadge() const { return anyBadge; }

  // ---- on arrival; the tasks end when their dialogs have closed
  engine::Task<> OpenThanksDialogForFirstDisplayProcedure();
  // Asks whether to light a new light.
  engine::Task<> OpenSetApItemConfirmDialog();
  void SetupViewMode(ViewMode mode);

 private:
  void Created() override;
  void ShowMode();
  void UpdateBadges();
  engine::Task<> RunMenu(RorizMenu menu);
  engine::Task<> RunSettingMode(ViewMode mode);
  engine::Task<> TryInteriorSetting();
  engine::Task<> HideUntilTap();

  engine::Ref<engine::SceneObject> roomButtons{this, "roomButtons"}, interiorLock{this, "interiorLock"};
  engine::Ref<RorizAPItemButton> apItemButton{this, "apItemButton"};
  engine::Ref<RorizApItemLotButton> apItemLotButton{this, "apItemLotButton"};
  engine::Ref<engine::Button> interiorButton{this, "interiorButton"}, summonItemButton{this, "summonItemButton"};
  engine::Ref<engine::Button> shopButton{this, "shopButton"};
  engine::Ref<ui::BadgeView> shopBadge{this, "shopBadge"};
  engine::Ref<RorizPlacementView> placement{this, "placement"};
  engine::Ref<ui::ScreenTap> screenTap{this, "screenTap"};

  engine::Weak<RorizRoom> room;
  rx::ReactiveProperty<ViewMode> viewMode{ViewMode::Default};
  rx::Subject<RorizMenu> opened;
  rx::Subject<ViewMode> settingModeAsked;
  std::array<rx::ReactiveProperty<bool>, 7> badges;  // one for each RorizMenu
  rx::ReactiveProperty<bool> anyBadge;
  const std::shared_ptr<RorizGoodListRepository> goodList = std::make_shared<RorizGoodListRepository>();
  std::shared_ptr<const proto::RorizVisitorReturn> visitorReturn;  // null before the reply
  std::vector<uint32_t> closenessAfterReturns;
  bool isOpenThanksDialog = false;
  bool isRoomMode = false;
  bool isTutorial = false;
};

}  // namespace home
