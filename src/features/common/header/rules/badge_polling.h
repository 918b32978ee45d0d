// The badges of all contents: one number for each, 0 for no badge. Menus read them. The table in
// home/hub/rules/main_menu_badges_updater.cpp sets them, and so do screens that learn a state from the server.
//
//   BadgePolling::Instance().SetState(ContentType::PresentBox, presentsLeft);

#pragma once

#include <map>

#include "app/clock/clock.h"
#include "app/singleton.h"
#include "features/common/unlocks/rules/content_type.h"

namespace common {

class BadgePolling : public app::Singleton<BadgePolling> {
 public:
  BadgePolling();

  // The content's number: a count where its writer has one, otherwise 1.
  int GetBadgeState(ContentType::Enum type) { return states[type].Value(); }
  rx::Observable<int> ObserveState(ContentType::Enum type) { return states[type]; }

  void SetState(ContentType::Enum type, int state) { states[type] = state; }
  // Keeps a greater state unless it is forced or cleared with 0.
  void SetStateWhenBigger(ContentType::Enum type, int state, bool isSetForce = false);

  // Emits the server's time, for badges that depend on it.
  rx::Observable<engine::DateTime> ObserveEverySecond() const { return clock->ObserveEverySecond(); }
  // Pauses that stream, for battles. Releasing any one guard resumes it.
  rx::Guard SuspendScope();

 private:
  std::map<ContentType::Enum, rx::ReactiveProperty<int>> states;
  std::shared_ptr<app::Clock> clock;  // guards may outlive the singleton
  rx::CompositeDisposable subscriptions;
};

}  // namespace common
