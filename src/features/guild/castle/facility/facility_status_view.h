// The effects of a facility, now and at its next level.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/guild/castle/rules/facility_effects.h"
#include "ui/values/value_views.h"

namespace guild {

engine::SpritePtr PictureOf(Facility facility);

class GuildCastleFacilityStatusInfoListView : public engine::Component {
 public:
  void Show(const FacilityEffect& effect) const;
  void ShowDifference(const FacilityEffect& before, const FacilityEffect& after) const;

 private:
  engine::Ref<engine::Text> name{this, "name"};
  engine::Ref<ui::BeforeAfterValueView> value{this, "value"};
};

class GuildCastleFacilityStatusNodeView : public engine::Component {
 public:
  void ShowLevel(Facility facility, uint32_t level) const;
  // Also shows the difference to the next level.
  void ShowNextLevel(Facility facility, uint32_t level) const;

 private:
  void ShowFacility(Facility facility) const;

  engine::Ref<engine::Image> picture{this, "picture"};
  engine::Ref<engine::Text> facilityName{this, "facilityName"};
  engine::Ref<ui::BeforeAfterValueView> levels{this, "levels"};
  engine::RefList<GuildCastleFacilityStatusInfoListView> infos{this, "infos", 2};
};

}  // namespace guild
