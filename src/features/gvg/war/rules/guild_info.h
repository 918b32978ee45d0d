// The guild of a side: its name and symbol, and the levels of its castle, which determine the side's bonuses.

#pragma once

#include <map>
#include <string>

#include "features/gvg/war/rules/enums.h"
#include "proto/enum_guild.pb.h"

namespace proto {
class GvgGuildInfo;
}

namespace gvg {

class WireReader;
class WireWriter;

struct GuildSymbol {
  int32_t iconSymbolId = 0, iconPlateId = 0;
  uint32_t bgColorRgba = 0;
};

struct GuildInfo {
  static GuildInfo From(eTeam team, const proto::GvgGuildInfo& info);

  // `facilityType` is a proto::GuildFacilityType. Returns 0 if the guild lacks the facility.
  uint32_t GetLevelById(uint32_t facilityType) const;
  uint32_t ObeliscLv() const { return GetLevelById(proto::GuildFacilityType::Obelisk); }
  uint32_t CitadelLv() const { return GetLevelById(proto::GuildFacilityType::Citadel); }
  uint32_t MarketLv() const { return GetLevelById(proto::GuildFacilityType::Market); }
  uint32_t DormitoryLv() const { return GetLevelById(proto::GuildFacilityType::Dormitory); }
  uint32_t TrainingCenterLv() const { return GetLevelById(proto::GuildFacilityType::TrainingCenter); }
  uint32_t MagicAcademyLv() const { return GetLevelById(proto::GuildFacilityType::MagicAcademy); }
  uint32_t TempleLv() const { return GetLevelById(proto::GuildFacilityType::Temple); }
  uint32_t GuildHallLv() const { return GetLevelById(proto::GuildFacilityType::GuildHall); }

  void WriteTo(WireWriter& wire) const;
  void ReadFrom(WireReader& wire);

  uint64_t guildId = 0;
  uint64_t guildMaster = 0;  // not sent by the server
  eTeam team{};
  std::string name;
  uint32_t level = 0;
  GuildSymbol symbol;
  bool isDummyGuild = false;
  uint32_t biddingNum = 0;
  bool isLeaderGuild = false;
  std::map<uint32_t, uint32_t> facilityLvs;
};

}  // namespace gvg
