// One page of the result screen. It is hidden until its turn, and is set up at most once.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/text.h"
#include "features/battle/results/rules/battle_result_model.h"

namespace battle {

// How the result view treats a page.
struct PageFlow {
  // A page that replaces the others and is held; or none, for want of data.
  static PageFlow OwnScreenIf(bool hasData) { return {.shouldShow = hasData, .shouldWait = true, .shouldClear = true}; }
  static PageFlow PopupIf(bool hasData) { return {.shouldShow = hasData, .shouldWait = true, .isPopup = true}; }

  bool shouldShow = true;
  bool shouldWait = false;    // held until a tap or the automatic wait
  bool shouldClear = false;   // the panels shown so far are hidden first
  bool shouldProceed = true;  // "tap to continue" is offered while it is held
  bool isPopup = false;       // over the panels, which take no touches meanwhile
};

class BattleResultPage : public engine::Component {
 public:
  virtual PageFlow Setup(const BattleResultModel& model) = 0;
  // Done when the page is fully shown.
  engine::Task<> Show();
  void Hide() { Object().SetActive(false); }
  virtual void Clear() {}  // closes what the player has opened on it

 private:
  // What plays once the page has appeared.
  virtual engine::Task<> Reveal() { return engine::Finished(); }
};

}  // namespace battle
