// Gauges with two current values: the last one from the server, and the one on the screen. The displayed value changes
// with each hit, and never passes the server's value.

#pragma once

#include <cstdint>
#include <string>

#include "engine/rx/property.h"

namespace battle {

class Life {
 public:
  Life(int32_t current, int32_t max) : server(current), display(current), max(max) {}
  virtual ~Life() = default;

  int32_t Current() const { return display.Value(); }  // the displayed value
  int32_t ServerValue() const { return server.Value(); }
  int32_t Max() const { return max.Value(); }
  float DisplayRatio() const;
  bool IsEmpty() const { return ServerValue() < 1; }
  bool IsDisplayEmpty() const { return Current() < 1; }

  // ---- the server's value
  void SetCurrent(int32_t value);
  void SetMax(int32_t value);

  // ---- the displayed value
  void DisplayAdd(int32_t value);
  void DisplaySubtract(int32_t value);
  void DisplaySync();

  // Emits the current value, then changes.
  rx::Observable<int32_t> ObserveCurrentValueChanged() const { return server; }
  rx::Observable<int32_t> ObserveCurrentChanged() const { return display; }
  rx::Observable<int32_t> ObserveMaxChanged() const { return max; }
  // Emits later changes of the displayed value and of the maximum.
  rx::Observable<rx::Unit> ObserveValueChanged() const;
  rx::Observable<rx::Unit> ObserveEmpty() const;
  rx::Observable<rx::Unit> ObserveNotEmpty() const;

  std::string ToString() const;  // for example "50(70)/100" for the server's value, the displayed value and the maximum

 protected:
  // Like ObserveEmpty, but also emits if the server has filled and emptied the gauge while the displayed value was 0.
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

// HP that decide when a death is shown: once for each death on the server.
class LifeHp final : public Life {
 public:
  using Life::Life;

  rx::Observable<rx::Unit> ObserveDeath() const;

  // While this is set, during a skill with several hits, deaths are delayed. Clearing it shows a delayed death.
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
  // Emit the displayed ratio after each step down or up.
  rx::Observable<float> ObserveSubtruct() const { return subtracted; }
  rx::Observable<float> ObserveAdd() const { return added; }

  float breakRecoverTime;  // the duration of a break in seconds
  rx::ReactiveProperty<float> currentRecoveryTime;

 private:
  void OnDisplayStep(bool rising) override { (rising ? added : subtracted).OnNext(DisplayRatio()); }

  rx::Subject<float> subtracted;
  rx::Subject<float> added;
};

}  // namespace battle
