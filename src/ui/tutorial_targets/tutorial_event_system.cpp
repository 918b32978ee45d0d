/*
 * Keeps one process-wide registry that joins screens and tutorials by code. Targets are shared,
 * while guides are borrowed as plain pointers; each is removed by the handle that its registration
 * returned, which does nothing once the registry is gone. Notifications are not stored, so a
 * tutorial must subscribe before the screen reports the event.
 */
#include "ui/tutorial_targets/tutorial_event_system.h"

#include <map>

#include "app/singleton.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "ui/tutorial_targets/tutorial_events.h"

namespace ui {
namespace {

using Code = TutorialEvCode::Enum;

struct TargetRegistry : app::Singleton<TargetRegistry, app::Lifetime::Process> {
  std::map<Code, std::shared_ptr<ITutorialEvent>> events;
  std::map<Code, ITutorialGuide*> guides;
  rx::Subject<Code> notifications;
};

struct NoGuide final : ITutorialGuide {
  void Play() override {}
};

std::string WithCode(std::string_view message, Code code) {
  return engine::Format("{0} code:{1}.", message, engine::EnumName(code));
}

}  // namespace

Code ParseTutorialEvCode(const std::string& name) {
  Code code{};
  if (!TutorialEvCode::Enum_Parse(name, &code))
    throw engine::FormatError("\"" + name + "\" is no tutorial event code.");
  return code;
}

rx::Disposable TutorialEventSystem::Add(Code code, std::shared_ptr<ITutorialEvent> event) {
  if (!event) throw engine::ArgumentNull("event");
  if (Contains(code)) throw engine::InvalidOperation(WithCode("Event already added.", code));
  // Assigns instead of emplacing, because the entry of a destroyed control may still hold this
  // code.
  TargetRegistry::Instance().events[code] = event;
  return rx::Disposable([event] {
    if (!TargetRegistry::Exists()) return;
    // Matches the event, not the code. If control B took over the code of the destroyed control A,
    // disposing A's handle later finds no entry with A's event and leaves B registered.
    std::erase_if(TargetRegistry::Instance().events, [&event](const auto& entry) { return entry.second == event; });
  });
}

// A destroyed control is unregistered at the end of the frame, but its replacement may be registered earlier.
bool TutorialEventSystem::Contains(Code code) {
  const auto& events = TargetRegistry::Instance().events;
  const auto found = events.find(code);
  return found != events.end() && found->second->Rectangle();
}

std::shared_ptr<ITutorialEvent> TutorialEventSystem::Get(Code code) {
  // Also throws if the target is registered but its control was destroyed.
  if (!Contains(code)) throw engine::ArgumentError(WithCode("Event code does not exists.", code), "code");
  return TargetRegistry::Instance().events.at(code);
}

void TutorialEventSystem::Notify(Code code) { TargetRegistry::Instance().notifications.OnNext(code); }

rx::Observable<rx::Unit> TutorialEventSystem::ObserveTakeOne(Code code) {
  return TargetRegistry::Instance().notifications.Observe().First([code](Code sent) { return sent == code; }).AsUnit();
}

rx::Observable<rx::Unit> TutorialEventSystem::ObserveTakeOne(Code code, engine::Entity& owner) {
  return ObserveTakeOne(code).TakeUntil(owner.ObserveDestroyed());
}

rx::Disposable TutorialEventSystem::AddGuide(Code code, ITutorialGuide& guide) {
  // A failed emplace leaves the existing guide in place. As no second guide can take the code, the
  // handle can remove by code alone.
  if (!TargetRegistry::Instance().guides.emplace(code, &guide).second)
    throw engine::InvalidOperation(WithCode("Guide already added.", code));
  return rx::Disposable([code] {
    if (TargetRegistry::Exists()) TargetRegistry::Instance().guides.erase(code);
  });
}

ITutorialGuide& TutorialEventSystem::GetGuide(Code code) {
  // Lets callers play a guide without checking that there is one.
  static NoGuide none;
  const auto& guides = TargetRegistry::Instance().guides;
  const auto found = guides.find(code);
  return found == guides.end() ? none : *found->second;
}

rx::Disposable TutorialEventMaker::BindToButton(engine::Button& button, Code code, std::function<void()> unbound) {
  return BindToButton(button.Rectangle(), button, code, std::move(unbound));
}

rx::Disposable TutorialEventMaker::BindToButton(engine::RectTransform& rectangle, engine::Button& button, Code code,
                                                std::function<void()> unbound) {
  const auto registration = TutorialEventSystem::Add(code, std::make_shared<TutorialClick>(rectangle, button));
  return rx::Disposable([registration, unbound = std::move(unbound)] {
    // Runs before the entry is removed. An empty function is skipped, as calling it would throw.
    if (unbound) unbound();
    registration.Dispose();
  });
}

}  // namespace ui
