/*
 * Receives login bonuses one after the other. The procedure sorts them and, for each, either just
 * sends the request or opens the dialog, which shows the calendar, sends the request itself,
 * stamps the day and waits for the player to close it. The dialog reports a failure in its result,
 * which then becomes a Cancelled exception and ends the whole sequence.
 */
#include "features/home/hub/login_bonus/login_bonus_dialog_view.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "audio/voice_helper.h"
#include "engine/task/waits.h"
#include "engine/ui/text.h"
#include "features/home/hub/login_bonus/login_bonus_board_view.h"
#include "net/api/bonus_api.h"
#include "net/errors/error_handlers.h"
#include "pmaster/mission.pb.h"
#include "proto/reward.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/open_closable.h"

namespace home {
namespace {

constexpr uint32_t kLoginBonusVoice = 20016;

std::string ReceivedText(const LoginBonus& bonus, const proto::LoginBonusReceiveList& receipt) {
  std::string names;
  // The bonus still has the position from before the request, so this is the day just received.
  for (const auto& reward : bonus.GetBonusList(bonus.CurrentSequence())) {
    names +=
        (names.empty() ? "" : ", ") + app::Term("Field/LoginBonusReward", reward.Name(), reward.quantity).ToString();
  }
  // A single entry in the list is enough to choose the present box text for all the names.
  return receipt.present_receive_list().empty() ? app::Term("Field/LoginBonusReceived", names)
                                                : app::Term("Field/LoginBonusInPresentBox", names);
}

engine::Task<LoginBonusReceipt> ShowLoginBonusDialog(LoginBonus bonus) {
  using View = LoginBonusDialogView;
  const LoginBonusResult result = co_await ui::AskClosable<View>([bonus](auto& view) { return view.Setup(bonus); });
  if (result.isRefused) throw engine::Cancelled();
  co_return result.receipt;
}

}  // namespace

LoginBonusDialogView::LoginBonusDialogView() = default;
LoginBonusDialogView::~LoginBonusDialogView() = default;

rx::Disposable LoginBonusDialogView::Setup(const LoginBonus& bonus) {
  board->Show(bonus);
  return Receive(bonus).Owned();
}

// Takes a copy, because the coroutine goes on after the reference given to Setup may have ended.
engine::Task<> LoginBonusDialogView::Receive(LoginBonus bonus) {
  // Created before the request, so that a tap during the request isn't lost.
  const engine::Task<> tapped = engine::EndOf(ObserveCloseClicked().First());
  LoginBonusResult result;
  std::exception_ptr problem;
  try {
    result.receipt = co_await Request(bonus);
  } catch (const std::exception&) {
    // A catch block can't contain co_await, so the exception is kept and reported after it.
    problem = std::current_exception();
  }
  if (problem) co_await net::ReportFailure(problem);
  if (IsDestroyed()) co_return;
  result.isRefused = problem != nullptr;

  // Without a receipt, after an expiry or a failure, the dialog has nothing to show and sends its
  // result without waiting for a tap.
  if (result.receipt) {
    receivedText->SetText(ReceivedText(bonus, *result.receipt));
    // Kept but not awaited: the tap alone decides when the dialog ends, even in the middle of the
    // animation.
    const auto stamping = board->Today() ? board->Today()->PlayClearAnimationAsync() : engine::Finished();
    co_await tapped;
  }
  SendResult(result);
}

engine::Task<LoginBonusReceipt> LoginBonusDialogView::Request(LoginBonus bonus) {
  co_await engine::NextFrame();  // the dialog subscribes to the result only after Setup()
  // A StartDash bonus is requested whatever its group's period says.
  if (bonus.Type() != proto::LoginBonusGroupType::StartDash && bonus.IsExpired(app::AppDateTime::Now())) {
    co_await ui::Inform(app::Term("Dialog/LoginBonusExpired", bonus.Name()));
    co_return nullptr;
  }
  co_return co_await net::LoginBonusApi::ReceiveAsync(bonus.GroupMaster().id());
}

engine::Task<std::vector<LoginBonusReceipt>> LoginBonusProcedure::ExecuteAsync(std::vector<LoginBonus> bonuses) {
  // Bonuses with equal order numbers keep the order in which they came.
  std::ranges::stable_sort(bonuses, {}, [](const LoginBonus& bonus) { return bonus.GroupMaster().order_num(); });
  if (!bonuses.empty()) audio::VoiceHelper::Play(kLoginBonusVoice);

  std::vector<LoginBonusReceipt> receipts;
  for (const LoginBonus& bonus : bonuses) {
    const auto& group = bonus.GroupMaster();
    // These are requested before their type is looked at, so even an undefined type is received
    // here.
    if (group.display_flag() == 0) {
      receipts.push_back(co_await net::LoginBonusApi::ReceiveAsync(group.id()));
    } else if (bonus.Type() == proto::LoginBonusGroupType::None) {
      // Only this bonus is skipped, and the loop goes on with the next.
      engine::LogError(engine::Format("Undefined type({0}). LoginBonusGroupMaster.id={1}", group.type(), group.id()));
    } else if (const auto receipt = co_await ShowLoginBonusDialog(bonus)) {
      // An expired bonus gives a null receipt and is left out of the list.
      receipts.push_back(receipt);
    }
  }
  co_return receipts;
}

}  // namespace home
