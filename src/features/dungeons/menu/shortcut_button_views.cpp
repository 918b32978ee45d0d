#include "features/dungeons/menu/shortcut_button_views.h"

#include "engine/scene/scene_object.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/unlocks/content_transition.h"
#include "scene/args/economy_args.h"

namespace dungeons {

rx::Disposable ProgressQuestExchangeButtonView::Connect(uint32_t eventId, const rx::Observable<bool>& canExchange) {
  Object().SetActive(eventId != 0);
  if (eventId == 0) return {};
  const auto bindings = std::make_shared<rx::CompositeDisposable>();
  *bindings << canExchange.Subscribe([this](bool can) { can ? badge->Show(0) : badge->Hide(); });
  *bindings << button->ObserveClick().Subscribe([eventId](auto) {
    const auto arg = std::make_shared<scene::EventSceneArgs>();
    arg->focusEvent = true;
    arg->focusEventMasterId = eventId;
    common::ContentTransition::Jump(client::ContentType::Exchange, arg);
  });
  const rx::Disposable connection([bindings] { bindings->Dispose(); });
  subscriptions << connection;
  return connection;
}

void TechnicalTrainingButtonView::Started() {
  subscriptions << button->ObserveClick().Subscribe(
      [](auto) { common::ContentTransition::Jump(client::ContentType::TechnicalTraining); });
  subscriptions << common::BadgePolling::Instance()
                       .ObserveState(client::ContentType::TechnicalTraining)
                       .Subscribe([this](int count) { count > 0 ? badge->Show(0) : badge->Hide(); });
}

}  // namespace dungeons
