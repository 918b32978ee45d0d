// The facilities of the player's guild: levels, costs, and the actions that the player can take.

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

// ---- rules that the server uses, too

bool IsEnoughMaterial(const pmisc::Guild& guild, const pmaster::GuildFacilityLv& level);
// Returns the highest level that a facility can have now: the guild's level for the obelisk, and the obelisk's level
// for all others.
uint32_t LevelCap(Facility facility, uint32_t guildLevel, uint32_t obeliskLevel);

// The skill points that a member can collect at the training centre.
struct Training {
  uint32_t points = 0;
  float progress = 0;  // towards the next point; 1 at the maximum
};
Training TrainingAfter(double seconds, const pmaster::GuildFacilityLv& level);

// ---- the castle

class GuildCastle {
 public:
  void SetFacilityList(const proto::GuildFacilityList& list);
  void SetMemberInfo(const pmisc::GuildMember& member) { this->member = member; }

  // From the latest reply (app::GuildContext).
  static const pmisc::Guild& Guild();
  static uint32_t GetGuildLv();

  static std::string GetFacilityName(Facility facility);
  // Returns the guild level that opens the facility; 0 if it is open.
  uint32_t GetReleaseFacilityLv(Facility facility) const;
  const pmisc::GuildFacility* GetFacilityState(Facility facility) const;  // null: not open yet
  // Returns the level. A finished build counts even before the next reply.
  uint32_t GetFacilityLv(Facility facility) const;
  static uint32_t GetFacilityMaxlv(Facility facility);
  uint32_t GetLevelCap(Facility facility) const;

  // Returns the remaining time of a build; 0 if it is over but the reply is older. None without a build.
  std::optional<double> RemainingBuildSeconds(Facility facility) const;
  bool IsBuilding(Facility facility) const;
  bool IsAnyBuilding(Facility facility) const;  // whether another facility is being built; only one can be at a time
  // From 0 to 1.
  float BuildProgress(Facility facility) const;

  // Returns the term for the reason why the next level can't be built, or null. Doesn't check the level cap.
  const char* FindLevelUpFault(Facility facility, net::GuildMemberType role) const;

  Training GetTraining() const;
  // Tells whether a member with that role can build or collect something there.
  bool HasBadge(Facility facility, net::GuildMemberType role) const;

 private:
  master::RowPtr<pmaster::GuildFacilityLv> NextLevel(Facility facility) const;  // after the level of the latest reply
  bool IsAffordable(const pmaster::GuildFacilityLv& level) const;

  std::map<uint32_t, pmisc::GuildFacility> facilities;  // by Facility
  pmisc::GuildMember member;
};

}  // namespace guild
