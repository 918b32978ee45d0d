// The castle with its facilities and the guild's building materials.

#pragma once

#include "engine/rx/subject.h"
#include "features/guild/castle/facility/guild_castle_facility_view.h"
#include "features/guild/castle/facility/guild_castle_material_view.h"
#include "net/request_option.h"

namespace guild {

class GuildCastleView : public engine::Component {
 public:
  engine::Task<> StartAsync();

 private:
  using Work = std::function<engine::Task<>()>;

  void Refresh();
  bool HasGrownFacility() const;  // since the last TakeGrownFacilities()
  // Returns the places of facilities whose level has risen since the last call.
  std::vector<size_t> TakeGrownFacilities();
  engine::Task<> Load(net::RequestOption option = {});
  engine::Task<> Reload(net::RequestOption option = {});  // and plays the effect of new levels
  engine::Task<> OpenFacility(Facility facility);
  engine::Task<> CollectSkillPoints();

  engine::Ref<engine::Text> textCastleLv{this, "textCastleLv"}, textGuildLv{this, "textGuildLv"};
  engine::Ref<GuildCastleMaterialView> materialWood{this, "materialWood"}, materialStone{this, "materialStone"},
      materialMetal{this, "materialMetal"}, materialCrystal{this, "materialCrystal"},
      materialTicket{this, "materialTicket"}, materialDodo{this, "materialDodo"};
  engine::Ref<engine::Button> buttonFacilityEffectDetails{this, "buttonFacilityEffectDetails"};
  engine::RefList<GuildCastleFacilityView> facilities{this, "facilities", kFacilityCount};

  const std::shared_ptr<GuildCastle> castle = std::make_shared<GuildCastle>();
  std::array<uint32_t, kFacilityCount> levels{};
  uint32_t fightPower = 0;
  rx::Subject<Work> work;  // the player's actions; one runs at a time, and others are ignored meanwhile
};

}  // namespace guild
