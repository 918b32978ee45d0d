// Gauges with two current values: what the server last reported, and what the screen shows. The shown value follows hit
// by hit and never passes the server's.

#pragma once

#include <cstdint>
#include <string>

#include "engine/rx/property.h"

namespace battle {

class Life {
 public:
  Life(int32_t current, int32_t max) : server(current), display(current), max(max) {}
  virtual ~Life() = default;

  int32_t Current() const { return display.Value(); }  // the shown value
  int32_t ServerValue() const { return server.Value(); }
  int32_t Max() const { return max.Value(); }
  float DisplayRatio() const;
  bool IsEmpty() const { return ServerValue() < 1; }
  bool IsDisplayEmpty() const { return Current() < 1; }

  // The server's side.
  void SetCurrent(int32_t value);
  void SetMax(int32_t value);

  // The shown side.
  void DisplayAdd(int32_t value);
  void DisplaySubtract(int32_t value);
  void DisplaySync();

  // The current value first, then changes.
  rx::Observable<int32_t> ObserveCurrentValueChanged() const { return server; }
  rx::Observable<int32_t> ObserveCurrentChanged() const { return display; }
  rx::Observable<int32_t> ObserveMaxChanged() const { return max; }
  // Later changes of the shown value or the maximum.
  rx::Observable<rx::Unit> ObserveValueChanged() const;
  rx::Observable<rx::Unit> ObserveEmpty() const;
  rx::Observable<rx::Unit> ObserveNotEmpty() const;

  std::string ToString() const;  // "50(70)/100": server, shown, maximum

 protected:
  // Like ObserveEmpty, and also when the server emptied the gauge again while the display stayed at 0.
  rx::Observable<rx::Unit> ObserveEmptied() const { return ObserveEmpty().Merge(emptiedAgain); }
  virtual void OnDisplayStep(bool /*rising*/) {}

 private:
  void WriteDisplay(int64_t value);
  void NoticeEmptied(int32_t displayBefore);

  rx::ReactiveProperty<int32_t> server;
  rx::ReactiveProperty<int32_t> display;
  rx::ReactiveProperty<int32_t> max;
  rx::Subject<rx::Unit> emptiedAgain;
  bool isNoticePending = false;
};

// Decides when a character's death is shown: once for each death on the server.
class LifeHp final : public Life {
 public:
  using Life::Life;

  rx::Observable<rx::Unit> ObserveDeath() const;

  // Holds the death back while a multi-hit skill is shown; releasing it shows a death that was held.
  bool IsDisapprovalDeath() const { return isDisapprovalDeath; }
  void SetDisapprovalDeath(bool hold);

 private:
  rx::Subject<rx::Unit> heldDeath;
  bool isDisapprovalDeath = false;
};

class BreakPoint final : public Life {
 public:
  BreakPoint(int32_t current, int32_t max, float recoverTime, float currentRecoveryTime);

  rx::Observable<rx::Unit> ObserveBreak() const { return ObserveEmptied(); }
  rx::Observable<rx::Unit> ObserveReturnBreak() const { return ObserveNotEmpty(); }
  // The display ratio after each step down or up.
  rx::Observable<float> ObserveSubtruct() const { return subtracted; }
  rx::Observable<float> ObserveAdd() const { return added; }

  float breakRecoverTime;  // seconds that a break lasts
  rx::ReactiveProperty<float> currentRecoveryTime;

 private:
  void OnDisplayStep(bool rising) override { (rising ? added : subtracted).OnNext(DisplayRatio()); }

  rx::Subject<float> subtracted;
  rx::Subject<float> added;
};

}  // namespace battle
