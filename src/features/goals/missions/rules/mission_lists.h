// Builds the lists of missions from the master data and the player's records, in display order.

#pragma once

#include <map>

#include "features/goals/missions/rules/mission_data.h"
#include "master/master_data.h"

namespace pmaster {
class ImportantMissionGroup;
}
namespace pmisc {
class GuildMember;
class GuildPersonalMissionList;
}  // namespace pmisc
namespace proto {
class GuildSharedMissionResult;
}

namespace goals {

// For the kinds that need nothing but the stored data: not for events and guilds.
MissionList BuildMissionList(MissionType type);

// ---- important missions

// Groups that the master data lacks don't count.
master::RowPtr<pmaster::ImportantMissionGroup> FindImportantGroupInProgress();

// What the group's guide says; empty without a guide.
struct ImportantMissionVoices {
  static ImportantMissionVoices Of(const pmaster::ImportantMissionGroup& group);
  std::string tab, missionReceived, groupReceived;
};

// ---- event missions

// One entry for each chain, which advances by at most one step a day. Empty while the group isn't open.
MissionList BuildEventMissionList(uint32_t groupId, const pmisc::GuildMember* guildMember);
// The latest event first.
master::List<pmaster::EventMissionGroup> OpenEventMissionGroups();

// Which step of its chain a mission is.
struct EventMissionPage {
  static EventMissionPage Of(const pmaster::EventMission& mission);
  uint32_t page, total;
};

// ---- guild missions

struct GuildStanding {
  uint64_t guildId = 0;
  uint32_t facilityLevel = 0;  // of the citadel, which opens missions
  uint32_t role = 0;
};
using MemberNames = std::map<uint64_t, std::string>;

MissionList BuildGuildPersonalList(const pmisc::GuildPersonalMissionList& records, const GuildStanding& guild,
                                   const MemberNames& names = {});
MissionList BuildGuildSharedList(const proto::GuildSharedMissionResult& result, const GuildStanding& guild,
                                 const MemberNames& names = {});

}  // namespace goals
