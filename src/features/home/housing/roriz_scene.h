// The player's own room, the background of the hub.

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

  // Creates the room from the reply to "/field/top".
  engine::Task<> StartSceneAsync(Response response, bool isTutorial);

  RorizRoom& Room() const { return *rorizRoom; }
  RorizView& View() const { return *rorizView; }

  // Introduces new visitors, who are hidden until then.
  engine::Task<> AppearSummonItemChara();
  // Shows new visitors without an introduction.
  void ShowNewVisitors() const;
  // Emits whether a menu of the room has a badge, for the hub's button: the current value, then each change.
  rx::Observable<bool> ObserveBadge() const { return rorizView->ObserveAnyBadge(); }

  // For the tutorial: requests the data again and recreates the room.
  engine::Task<> RemakeRoom(bool isTutorial);

 private:
  engine::Task<> CreateRoom(Response response, bool isTutorial);

  engine::Ref<RorizRoom> rorizRoom{this, "rorizRoom"};
  engine::Ref<RorizView> rorizView{this, "rorizView"};
  engine::Ref<RorizAppearCharaDirectingView> rorizAppearCharaView{this, "rorizAppearCharaView"};
};

}  // namespace home
