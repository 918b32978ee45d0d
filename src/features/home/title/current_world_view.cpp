/*
 * Compares the current world's number with the shown one in each Update, so nobody has to report a
 * change.
 */
#include "features/home/title/current_world_view.h"

#include "app/build_information/server_information.h"
#include "engine/scene/scene_object.h"
#include "ui/controls/text_button.h"

namespace home {

CurrentWorldView::CurrentWorldView() = default;
CurrentWorldView::~CurrentWorldView() = default;

rx::Observable<rx::Unit> CurrentWorldView::ObserveClicked() const { return button->ObserveClick(); }
void CurrentWorldView::Show() { Object().SetActive(true); }
void CurrentWorldView::Hide() { Object().SetActive(false); }

void CurrentWorldView::Update() {
  const auto& current = app::ServerInformation::Instance().CurrentApiDomain();
  // The stored number starts without a value, so the first world is shown even if its number is 0.
  if (current.domain.empty() || number == current.number) return;
  number = current.number;
  button->SetText(app::ToWorldName(current.number));
}

}  // namespace home
