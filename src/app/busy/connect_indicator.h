// Why the "connecting" sign is shown, if it is.

#pragma once

#include <cstdint>

#include "app/singleton.h"
#include "engine/rx/property.h"

namespace app {

enum class ConnectIndicatorMask : uint64_t {
  None = 0,
  Connecting = 0x100,  // a request to the server
  BattleEnter = 0x400,
  PartyConnection = 0x40000,
  Realtime = 0x80000,  // the chat relay
  Hide = 1 << 30,      // hides it, whatever else is set
};

class ConnectIndicator : public Singleton<ConnectIndicator> {
 public:
  // Sets the bits while the guard lives. They are not counted: the first of two who share a bit clears it for both.
  rx::Guard On(ConnectIndicatorMask bits);
  void Off(ConnectIndicatorMask bits);
  void Clear() { mask->Set(ConnectIndicatorMask::None); }

  ConnectIndicatorMask GetMask() const { return mask->Value(); }
  // Something is under way, even if the sign is hidden.
  bool IsBusy() const;
  rx::Observable<bool> ObserveShown() const;

 private:
  using Property = rx::ReactiveProperty<ConnectIndicatorMask>;
  std::shared_ptr<Property> mask = std::make_shared<Property>();  // handles may outlive the indicator
};

}  // namespace app
