/*
 * Hands out the popup's scenario view; the popup itself neither starts nor stops a scenario.
 */
#include "features/story/scenarios/popup_adventure.h"

#include "features/story/scenarios/scenario_view.h"

namespace story {

PopupAdventure::PopupAdventure() = default;
PopupAdventure::~PopupAdventure() = default;

ScenarioView& PopupAdventure::View() const { return *view; }

}  // namespace story
