// The player's own room, which is the 3D world of the hub. It fills the screen behind the hub's menus.

#pragma once

#include "features/home/housing/room/roriz_room.h"
#include "features/home/housing/roriz_appear_chara_directing_view.h"
#include "features/home/housing/roriz_view.h"

namespace proto {
class FieldTopResponse;
}  // namespace proto

namespace home {

class RorizScene : public engine::Component {
 public:
  using Response = std::shared_ptr<const proto::FieldTopResponse>;

  // Builds the room from the response of "/field/top".
  engine::Task<> StartSceneAsync(Response response, bool isTutorial);

  RorizRoom& Room() const { return *rorizRoom; }
  RorizView& View() const { return *rorizView; }

  // Presents the new visitors, who are hidden until then.
  engine::Task<> AppearSummonItemChara();
  // Shows them without that.
  void ShowNewVisitors() const;
  // Whether something waits in the room's menus, for the hub's button: now, then each change.
  rx::Observable<bool> ObserveBadge() const { return rorizView->ObserveAnyBadge(); }

  // For the tutorial: asks the server anew.
  engine::Task<> RemakeRoom(bool isTutorial);

 private:
  engine::Task<> CreateRoom(Response response, bool isTutorial);

  engine::Ref<RorizRoom> rorizRoom{this, "rorizRoom"};
  engine::Ref<RorizView> rorizView{this, "rorizView"};
  engine::Ref<RorizAppearCharaDirectingView> rorizAppearCharaView{this, "rorizAppearCharaView"};
};

}  // namespace home
