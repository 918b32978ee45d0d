// The two setting modes of the room. Each area or slot has a marker, which opens the list of items for it.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/button.h"
#include "engine/values/date_time.h"
#include "features/home/housing/placement/roriz_quantity_view.h"
#include "features/home/housing/room/room_marker.h"
#include "features/home/housing/rules/roriz_constants.h"

namespace home {

class RorizRoom;

class RorizSettingIconButtonView : public RoomMarker {
 public:
  // Locked markers can still be tapped. The timer shows until `returnDate`.
  void Show(const char* glyph, bool isOccupied, bool isLocked, engine::DateTime returnDate = {});
  engine::Button& Button() const { return *button; }

 private:
  void Update() override;

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::SceneObject> rootLock{this, "rootLock"}, rootEmpty{this, "rootEmpty"},
      rootTimer{this, "rootTimer"};
  engine::Ref<engine::Text> textTimer{this, "textTimer"};
  engine::DateTime returnDate;
};

class RorizPlacementView : public engine::Component {
 public:
  // Ends when the player leaves the mode. Returns true if a summon item was placed.
  engine::Task<bool> RunAsync(RorizRoom& room, RorizConstants::ViewMode mode, bool isTutorial);

 private:
  void Created() override;
  void AddMarker(uint32_t place, engine::SceneObject& anchor, const glm::vec3& offset);
  void AddInteriorMarkers();
  void AddSummonItemMarkers();
  void Refresh();
  engine::Task<> Change(uint32_t place);

  engine::Ref<engine::SceneObject> content{this, "content"}, markerRoot{this, "markerRoot"};
  engine::Ref<engine::SceneObject> quantityRoot{this, "quantityRoot"};
  engine::Ref<engine::Button> back{this, "back"};
  engine::Ref<engine::Text> title{this, "title"};
  engine::RefList<RorizQuantityView> quantities{this, "quantities", 4};
  engine::Template<RorizSettingIconButtonView> marker{this, "marker"};

  engine::Weak<RorizRoom> room;
  std::map<uint32_t, engine::Weak<RorizSettingIconButtonView>> markers;  // markers by area or slot
  rx::Subject<uint32_t> tapped;
  bool isInterior = false, isTutorial = false;
  bool isChanging = false, isFinished = false, isSettingGoods = false;
};

}  // namespace home
