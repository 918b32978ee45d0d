// Judges the war's connection once a second, by its pings.

#pragma once

namespace gvg {

class ConnectionHealth {
 public:
  enum class Verdict { Good, Slow, Lost };

  // `answeredPings` since the connection was opened; `roundTrip` of the last one, in milliseconds.
  Verdict Check(int answeredPings, int roundTrip, bool isDisconnected);

 private:
  int connectionDelayCnt = 0;  // bad seconds in a row
  int lastRttCnt = 0;
};

}  // namespace gvg
