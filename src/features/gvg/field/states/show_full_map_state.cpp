#include "features/gvg/field/states/show_full_map_state.h"

#include "features/gvg/field/states/idle_state.h"
#include "scene/back_key_event.h"

namespace gvg {

void ShowFullMapState::OnStateEnter() {
  uiManager->Object().SetActive(false);
  map->ShowMap();
  disposable << map->CloseButton().ObserveClick().Subscribe([this](auto) { ChangeState<IdleState>(); });
  disposable << scene::BackKeyEvent::RedirectTo(map->CloseButton());
}

void ShowFullMapState::OnStateExit() {
  map->HideMap();
  uiManager->Object().SetActive(true);
}

}  // namespace gvg
