#include "features/home/hub/login_bonus/login_bonus_preview_dialog_view.h"

#include "engine/ui/text.h"
#include "features/home/hub/login_bonus/login_bonus_board_view.h"
#include "net/api/bonus_api.h"
#include "proto/reward.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/until_closed.h"

namespace home {

engine::Task<> LoginBonusPreviewDialogView::Open() {
  const auto reply = co_await net::LoginBonusApi::GetListAsync();
  const auto running = LoginBonus::ListOf(reply->list());
  if (running.empty()) co_return co_await ui::Inform(app::Term("NoLoginBonus"));

  using View = LoginBonusPreviewDialogView;
  ui::ClosableDialog<View>::Builder builder(ui::ResidentView<View>(), [running](View& view) { view.Setup(running); });
  co_await ui::UntilClosed(builder.SetSpawner(ui::NoObjectPooling).BuildOnWindow());
}

LoginBonusPreviewDialogView::LoginBonusPreviewDialogView()
    : board(this, "board"),
      pager(this, "pager"),
      previousButton(this, "previousButton"),
      nextButton(this, "nextButton"),
      pageText(this, "pageText") {}
LoginBonusPreviewDialogView::~LoginBonusPreviewDialogView() = default;

void LoginBonusPreviewDialogView::Created() {
  InformationDialogView::Created();
  subscriptions << previousButton->ObserveClick().Subscribe([this](auto) { ShowPage(page + bonuses.size() - 1); });
  subscriptions << nextButton->ObserveClick().Subscribe([this](auto) { ShowPage(page + 1); });
}

void LoginBonusPreviewDialogView::Setup(std::vector<LoginBonus> running) {
  bonuses = std::move(running);
  pager->SetActive(bonuses.size() > 1);
  ShowPage(0);
}

void LoginBonusPreviewDialogView::ShowPage(size_t index) {
  page = index % bonuses.size();
  pageText->SetText(app::Term("Field/CountOf", page + 1, bonuses.size()));

  const auto received = bonuses[page].AtLastReceivedDay();
  board->Show(received.value_or(bonuses[page]));
  if (received && board->Today()) board->Today()->Stamp();
}

}  // namespace home
