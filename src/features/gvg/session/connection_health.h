// Rates the connection to the war server once a second by its pings.

#pragma once

namespace gvg {

class ConnectionHealth {
 public:
  enum class Verdict { Good, Slow, Lost };

  // `answeredPings` counts since the connection was opened; `roundTrip` is that of the last ping, in milliseconds.
  Verdict Check(int answeredPings, int roundTrip, bool isDisconnected);

 private:
  int connectionDelayCnt = 0;  // consecutive seconds with a bad connection
  int lastRttCnt = 0;
};

}  // namespace gvg
