// The menus over the player's room, in two sets: for the hub and for the room itself.

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "scene/args/field_args.h"

namespace character {
class BuffListViwe;
}
namespace common {
class ContentButtonView;
class HeaderMenuView;
class SubMenuBlockView;
}  // namespace common
namespace engine {
class Button;
}

namespace home {

class FieldMenuButtonImportantMissionView;
class FieldCarouselBannerView;
class FieldPlayerStatus2View;
class RorizScene;

class FieldChangeMenuView : public engine::Component {
 public:
  using Mode = scene::FieldNormalArgs::Mode;

  FieldChangeMenuView();
  ~FieldChangeMenuView() override;

  // Call it once the room has started.
  void Setup(RorizScene& room);

  void SetMode(Mode value);  // doesn't emit a mode change
  Mode GetMode() const { return mode; }
  void ChangeMenu();
  rx::Observable<Mode> ObserveModeChange() const { return modeChanged; }

  common::HeaderMenuView& Header() const;
  common::SubMenuBlockView& SubMenu() const;
  FieldCarouselBannerView& Banners() const;
  FieldMenuButtonImportantMissionView& ImportantMission() const;

 private:
  void ConnectContentButtons();
  void ConnectRoom(RorizScene& room);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<common::SubMenuBlockView> subMenuBlock{this, "subMenuBlock"};
  engine::Ref<FieldPlayerStatus2View> playerStatusView{this, "playerStatusView"};
  engine::Ref<character::BuffListViwe> buffList{this, "buffList"};
  engine::Ref<engine::SceneObject> fieldRoot{this, "fieldRoot"};
  engine::Ref<engine::SceneObject> rorizRoot{this, "rorizRoot"};  // shown in the modes Home and Roriz
  engine::Ref<engine::SceneObject> menuButtons{this, "menuButtons"};
  engine::Ref<common::ContentButtonView> buttonRoriz{this, "buttonRoriz"};
  engine::Ref<engine::Button> buttonBackHome{this, "buttonBackHome"};
  engine::Ref<FieldCarouselBannerView> banners{this, "banners"};
  engine::Ref<FieldMenuButtonImportantMissionView> buttonImportantMission{this, "buttonImportantMission"};

  engine::Weak<RorizScene> rorizScene;
  Mode mode = Mode::Home;
  rx::Subject<Mode> modeChanged;
  rx::SerialDisposable backKeyEvent;
};

}  // namespace home
