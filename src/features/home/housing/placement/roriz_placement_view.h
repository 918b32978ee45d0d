// The two setting modes: a marker over each interior area or summon-item slot, which opens what can be put there.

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
  // A locked one can be tapped all the same. The timer shows if `returnDate` is still ahead.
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
  // Until the player goes back. Says whether a summon item was placed.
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
  std::map<uint32_t, engine::Weak<RorizSettingIconButtonView>> markers;  // by area or slot
  rx::Subject<uint32_t> tapped;
  bool isInterior = false, isTutorial = false;
  bool isChanging = false, isFinished = false, isSettingGoods = false;
};

}  // namespace home
