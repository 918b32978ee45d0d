// Contents (the game's modes), their areas, prices and opening hours.

#pragma once

#include <string>

#include "app/clock/app_date_time.h"
#include "master/master_data.h"

namespace pmaster {
// Declarations are enough here, as the signatures only name the row types. Code that reads a row's
// fields must include its pb.h file.
class Area;
class Contents;
class ContentsCost;
class ContentsResource;
class PlayableTime;
class Stage;
}  // namespace pmaster

namespace master {

// Each of these queries reads the clock when called, so a stored result can go out of date when a
// period starts or ends.
struct ContentsMaster {
  static List<pmaster::Contents> FindAllInPeriod();
  static RowPtr<pmaster::Contents> FindInPeriodByType(uint32_t type);  // a proto::ContentsType::Enum
  static List<pmaster::Contents> FindAllByType(uint32_t type);         // currently open ones
};

struct ContentsCostMaster {
  static Rows<pmaster::ContentsCost> FindAllByGroupId(uint32_t groupId);
  static RowPtr<pmaster::ContentsCost> FindByGroupIdByChallengeCount(uint32_t groupId, uint32_t challengeCount);
};

struct ContentsResourceMaster {
  static Rows<pmaster::ContentsResource> FindAll();
  static Rows<pmaster::ContentsResource> FindAllById(uint32_t id);
};

struct PlayableTimeMaster {
  static Rows<pmaster::PlayableTime> FindAllByGroupId(uint32_t groupId);
};

// The first query includes closed areas, while the other two filter its result by the current
// time.
struct AreaMaster {
  static Rows<pmaster::Area> FindAllByContentsId(uint32_t contentsId);
  static List<pmaster::Area> FindAllInPeriodByContentsId(uint32_t contentsId);
  static RowPtr<pmaster::Area> FindInPeriodByContentsId(uint32_t contentsId);
};

// ---- One content.

const std::string& Name(const pmaster::Contents& contents);
// Includes closed areas. In this header, queries that ignore the period return Rows, and those
// that filter several rows by it return a List.
Rows<pmaster::Area> FindAllArea(const pmaster::Contents& contents);
List<pmaster::Area> FindAllInPeriodArea(const pmaster::Contents& contents);
RowPtr<pmaster::Area> FindArea(const pmaster::Contents& contents);  // the first one that is currently open
Rows<pmaster::ContentsCost> FindAllContentsCost(const pmaster::Contents& contents);
Rows<pmaster::ContentsCost> FindAllContentsSpecialCost(const pmaster::Contents& contents);
Rows<pmaster::PlayableTime> FindAllPlayableTime(const pmaster::Contents& contents);

// ---- One area.

RowPtr<pmaster::Contents> FindContents(const pmaster::Area& area);
List<pmaster::Stage> FindStageList(const pmaster::Area& area);  // currently open ones
// Empty if the area has group 0, which means no limit on the hours.
Rows<pmaster::PlayableTime> FindAllPlayableTime(const pmaster::Area& area);

}  // namespace master
