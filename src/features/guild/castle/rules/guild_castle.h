// The facilities of the player's guild: how far they are, what they cost, and what the player can do there.

#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "master/master_data.h"
#include "net/api/enumerations.h"
#include "pmisc/guild.pb.h"
#include "pmisc/guild_facility.pb.h"
#include "proto/enum_guild.pb.h"

namespace pmaster {
class GuildFacilityLv;
}
namespace proto {
class GuildFacilityList;
}  // namespace proto

namespace guild {

using Facility = proto::GuildFacilityType::Enum;  // also the id of its master row
inline constexpr size_t kFacilityCount = proto::GuildFacilityType::GuildHall;
constexpr Facility FacilityAt(size_t place) { return static_cast<Facility>(place + 1); }  // in the castle

inline constexpr char kBuilding[] = "building", kFinished[] = "finished";  // pmisc::GuildFacility::status

// ---- rules that the server has, too

bool IsEnoughMaterial(const pmisc::Guild& guild, const pmaster::GuildFacilityLv& level);
// The guild's level for the obelisk, and the obelisk's for all others.
uint32_t LevelCap(Facility facility, uint32_t guildLevel, uint32_t obeliskLevel);

// The skill points that the training centre has ready for a member.
struct Training {
  uint32_t points = 0;
  float progress = 0;  // towards the next one; 1 when there are as many as it holds
};
Training TrainingAfter(double seconds, const pmaster::GuildFacilityLv& level);

// ---- the castle

class GuildCastle {
 public:
  void SetFacilityList(const proto::GuildFacilityList& list);
  void SetMemberInfo(const pmisc::GuildMember& member) { this->member = member; }

  // As app::GuildContext knows it.
  static const pmisc::Guild& Guild();
  static uint32_t GetGuildLv();

  static std::string GetFacilityName(Facility facility);
  // What the guild's level must be for a facility that isn't there yet; 0 for the others.
  uint32_t GetReleaseFacilityLv(Facility facility) const;
  const pmisc::GuildFacility* GetFacilityState(Facility facility) const;  // null: it isn't there yet
  // A build that is over counts before the server's list says so.
  uint32_t GetFacilityLv(Facility facility) const;
  static uint32_t GetFacilityMaxlv(Facility facility);
  uint32_t GetLevelCap(Facility facility) const;

  // Until its build ends; 0 when that is over and the list is outdated. None if it doesn't build.
  std::optional<double> RemainingBuildSeconds(Facility facility) const;
  bool IsBuilding(Facility facility) const;
  bool IsAnyBuilding(Facility facility) const;  // another one: the guild builds one at a time
  // From 0 to 1.
  float BuildProgress(Facility facility) const;

  // Why its next level can't be started: a term, or null. The cap isn't asked.
  const char* FindLevelUpFault(Facility facility, net::GuildMemberType role) const;

  Training GetTraining() const;
  // Whether a member of that role can do something there.
  bool HasBadge(Facility facility, net::GuildMemberType role) const;

 private:
  master::RowPtr<pmaster::GuildFacilityLv> NextLevel(Facility facility) const;  // of the server's level
  bool IsAffordable(const pmaster::GuildFacilityLv& level) const;

  std::map<uint32_t, pmisc::GuildFacility> facilities;  // by Facility
  pmisc::GuildMember member;
};

}  // namespace guild
