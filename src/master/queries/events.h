// Queries on events, and on the games and exchanges that belong to them.

#pragma once

#include <string>

#include "engine/values/date_time.h"
#include "master/master_data.h"

namespace pmaster {
class AprilFool;
class AprilFoolMember;
class Event;
class EventExchange;
class EventMissionGroup;
class EventRoulette;
class EventRouletteReward;
class EventSugoroku;
class EventSugorokuReward;
class Exchange;
class ExchangeGroup;
class Reward;
}  // namespace pmaster

namespace master {

struct EventMaster {
  static Rows<pmaster::Event> FindAll();
  static List<pmaster::Event> FindAllInPeriod(engine::DateTime now);
};

struct EventExchangeMaster {
  static Rows<pmaster::EventExchange> FindAll();
  static RowPtr<pmaster::EventExchange> FindById(uint32_t eventId);
};

struct EventRouletteMaster {
  static RowPtr<pmaster::EventRoulette> FindByEventId(uint32_t eventId);
};

// The event's board game.
struct EventSugorokuMaster {
  static RowPtr<pmaster::EventSugoroku> FindByEventId(uint32_t eventId);
};
struct EventSugorokuRewardMaster {
  static Rows<pmaster::EventSugorokuReward> FindAllByEventId(uint32_t eventId);
  // The rewards of the squares, and those for completed laps.
  static List<pmaster::EventSugorokuReward> FindAllSquareRewardByEventId(uint32_t eventId);
  static List<pmaster::EventSugorokuReward> FindAllLapRewardByEventId(uint32_t eventId);
};

struct ExchangeMaster {
  static Rows<pmaster::Exchange> FindAll();
};

// On April Fools' Day some characters look like others.
struct AprilFoolMaster {
  static RowPtr<pmaster::AprilFool> FindInSession();
  static RowPtr<pmaster::AprilFoolMember> FindMember(uint32_t groupId, uint32_t memberId);
  static RowPtr<pmaster::AprilFoolMember> FindMemberInSession(uint32_t memberId);
};

// Tells whether the event has its own screen.
bool IsDisplayedEventScene(const pmaster::Event& event);
// The first reward of the row's group; null if it is empty.
RowPtr<pmaster::Reward> GetReward(const pmaster::EventSugorokuReward& row);
RowPtr<pmaster::Reward> GetReward(const pmaster::EventRouletteReward& row);
// The materials that an exchange takes, and the things that it gives.
Rows<pmaster::ExchangeGroup> GetMaterialList(const pmaster::Exchange& exchange);
Rows<pmaster::ExchangeGroup> GetResultList(const pmaster::Exchange& exchange);
// The name of the event to which the missions belong.
std::string GetName(const pmaster::EventMissionGroup& group);

}  // namespace master
