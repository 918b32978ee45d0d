#include "ui/indicators/connect_sign.h"

#include "app/busy/connect_indicator.h"
#include "app/text/localized_format_string.h"
#include "engine/ui/text.h"
#include "ui/messages/shown_view.h"

namespace ui {

ConnectSignView::ConnectSignView() = default;
ConnectSignView::~ConnectSignView() = default;

void ConnectSignView::Created() { text->SetText(app::Term("Connecting")); }

ConnectSign::~ConnectSign() {
  if (view) view->Object().Destroy();
}

void ConnectSign::Setup() {
  auto* const layer = FindLayer(scene::Window::Hierarchy::IndicatorUI);
  if (view || !layer) return;
  view = engine::Instantiate(ResidentView<ConnectSignView>(), layer);
  view->Subscriptions() << app::ConnectIndicator::Instance().ObserveShown().Subscribe(
      [object = engine::Weak<engine::SceneObject>(view->Object())](bool isShown) {
        if (object) object->SetActive(isShown);
      });
}

}  // namespace ui
