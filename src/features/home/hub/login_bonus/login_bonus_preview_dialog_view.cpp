/*
 * Shows the running login bonuses as pages of a carousel. Open requests the list and opens the
 * dialog only if there is something to show. Setup measures every calendar, gives the carousel the
 * greatest height and then starts it, and each page is filled when it appears.
 */
#include "features/home/hub/login_bonus/login_bonus_preview_dialog_view.h"

#include "engine/checked.h"
#include "engine/scene/instantiate.h"
#include "engine/ui/box.h"
#include "engine/ui/layout_element.h"
#include "features/home/hub/login_bonus/login_bonus_board_view.h"
#include "net/api/bonus_api.h"
#include "proto/reward.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/carousel/carousel.h"
#include "ui/dialogs/open_closable.h"

namespace home {

engine::Task<> LoginBonusPreviewDialogView::Open() {
  const auto reply = co_await net::LoginBonusApi::GetListAsync();
  const auto running = LoginBonus::ListOf(reply->list());
  if (running.empty()) co_return co_await ui::Inform(app::Term("NoLoginBonus"));

  co_await ui::ShowClosable<LoginBonusPreviewDialogView>([running](auto& view) { view.Setup(running); });
}

LoginBonusPreviewDialogView::LoginBonusPreviewDialogView() = default;
LoginBonusPreviewDialogView::~LoginBonusPreviewDialogView() = default;

float LoginBonusPreviewDialogView::HeightOf(const LoginBonus& bonus) const {
  auto& measured = engine::Instantiate(*board, &Object());
  measured.Show(bonus);
  const float height = engine::WantedSize(measured.Object(), engine::Axis::Vertical);
  // Destroyed at once rather than later, so that the boards used for measuring don't gather in the
  // dialog.
  measured.Object().DestroyNow();
  return height;
}

void LoginBonusPreviewDialogView::Setup(std::vector<LoginBonus> running) {
  // Read now, because the list is moved into the subscription below.
  const int count = static_cast<int>(running.size());
  float height = 0;  // the height of the highest page, used for all
  for (const LoginBonus& bonus : running) height = std::max(height, HeightOf(bonus));
  carousel->Object().GetOrAdd<engine::LayoutElement>().SetPreferredHeight(height);
  // Subscribes before the carousel is set up, so that the first pages to appear are filled too.
  subscriptions << carousel->ObserveIndexOfAppearedNode().Subscribe([this, bonuses = std::move(running)](auto& page) {
    if (page.node && page.index >= 0) ShowPage(*page.node, engine::At(bonuses, page.index));
  });
  carousel->Setup(count, 0);
}

void LoginBonusPreviewDialogView::ShowPage(engine::SceneObject& node, const LoginBonus& bonus) const {
  // A node that appears again keeps its board, which is only filled anew.
  auto* shown = node.GetInChildren<LoginBonusBoardView>();
  if (!shown) shown = &engine::InstantiateChild(*board, node);
  // Goes back one day so that the last received day takes the place of today and can be stamped.
  // At sequence 3 the board shows index 2, labelled 3, with the stamp. If nothing has been
  // received, the bonus shows as it is, without a stamp.
  const auto received = bonus.AtLastReceivedDay();
  shown->Show(received.value_or(bonus));
  if (received && shown->Today()) shown->Today()->Stamp();
}

}  // namespace home
