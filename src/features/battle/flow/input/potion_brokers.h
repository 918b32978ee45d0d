// Connects the potion menu to the server and to the potion button.

#pragma once

#include <memory>

#include "engine/rx/subject.h"
#include "features/battle/state/rules/commands/potion.h"
#include "realtime/messages/skill_messages.h"

namespace battle {

struct PotionSettingBroker {
  static bool PublishSetting(const realtime::messages::PotionSettingInput& input);  // returns whether it was sent
  static rx::Observable<std::shared_ptr<const realtime::messages::PotionSettingInput>> ObservableSetting();
};

// The potion button and the menu share one object for each battle.
class PotionMenuBroker {
 public:
  void Open(PotionType type) { opened.OnNext(type); }
  void Close(PotionType type) { closed.OnNext(type); }
  rx::Observable<PotionType> ObservableOpen() const { return opened; }
  rx::Observable<PotionType> ObservableClose() const { return closed; }

 private:
  rx::Subject<PotionType> opened, closed;
};

}  // namespace battle
