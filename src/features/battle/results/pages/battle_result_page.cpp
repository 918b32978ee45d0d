#include "features/battle/results/pages/battle_result_page.h"

#include "ui/effects/appear_animation.h"

namespace battle {

engine::Task<> BattleResultPage::Show() {
  Object().SetActive(true);
  co_await ui::UntilAppeared(Object());
  co_await Reveal();
}

}  // namespace battle
