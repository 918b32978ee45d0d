// A page of the result screen. It is hidden until its turn, and Setup is called at most once.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/text.h"
#include "features/battle/results/rules/battle_result_model.h"

namespace battle {

// Tells the result view how to show a page.
struct PageFlow {
  // A page that replaces the others and waits for a tap. It isn't shown without data.
  static PageFlow OwnScreenIf(bool hasData) { return {.shouldShow = hasData, .shouldWait = true, .shouldClear = true}; }
  static PageFlow PopupIf(bool hasData) { return {.shouldShow = hasData, .shouldWait = true, .isPopup = true}; }

  bool shouldShow = true;
  bool shouldWait = false;    // wait for a tap or for the automatic wait
  bool shouldClear = false;   // hide the earlier panels first
  bool shouldProceed = true;  // show "tap to continue" while waiting
  bool isPopup = false;       // lies over the panels and blocks their touches
};

class BattleResultPage : public engine::Component {
 public:
  virtual PageFlow Setup(const BattleResultModel& model) = 0;
  // Returns when the page is fully visible.
  engine::Task<> Show();
  void Hide() { Object().SetActive(false); }
  virtual void Clear() {}  // closes dialogs that the player has opened from the page

 private:
  // Plays the page's animations after it has appeared.
  virtual engine::Task<> Reveal() { return engine::Finished(); }
};

}  // namespace battle
