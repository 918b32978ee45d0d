// The "connecting" sign, with a bit for each reason to show it.

#pragma once

#include <cstdint>

#include "app/singleton.h"
#include "engine/rx/property.h"

namespace app {

enum class ConnectIndicatorMask : uint64_t {
  None = 0,
  Connecting = 0x100,  // a request to the server
  SceneChange = 0x200,
  BattleEnter = 0x400,
  PartyConnection = 0x40000,
  Realtime = 0x80000,  // a request to the chat relay
  Hide = 1 << 30,      // hides it, whatever else is set
};

class ConnectIndicator : public Singleton<ConnectIndicator> {
 public:
  // Sets the bits until the guard is released. They aren't counted: if two guards share a bit, the first release clears
  // it.
  rx::Guard On(ConnectIndicatorMask bits);
  void Off(ConnectIndicatorMask bits);
  void Clear() { mask->Set(ConnectIndicatorMask::None); }

  ConnectIndicatorMask GetMask() const { return mask->Value(); }
  // True while any reason is set, even if the sign is hidden.
  bool IsBusy() const;
  rx::Observable<bool> ObserveShown() const;

 private:
  using Property = rx::ReactiveProperty<ConnectIndicatorMask>;
  std::shared_ptr<Property> mask = std::make_shared<Property>();  // guards may outlive the indicator
};

}  // namespace app
