#include "features/goals/events/rules/event_system.h"

#include "app/clock/app_date_time.h"
#include "master/master_util.h"
#include "pmaster/event.pb.h"

namespace goals {

IEventSystem::IEventSystem(const pmaster::Event& event)
    : event(&event),
      open(app::AppDateTime::ParseDateTime(event.open_date())),
      close(app::AppDateTime::ParseDateTime(event.close_date())) {}

uint32_t IEventSystem::Id() const { return event->id(); }
std::string IEventSystem::Name() const { return master::MasterUtil::GetText(event->text_name()); }

}  // namespace goals
