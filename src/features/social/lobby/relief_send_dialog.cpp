#include "features/social/lobby/relief_send_dialog.h"

#include <algorithm>

#include "features/social/lobby/rules/relief_point_util.h"

namespace social {

ui::AlertDialogPtr OpenReliefSendDialog(uint64_t playerId, const std::string& nickname, ui::AlertAction send) {
  using app::Term;
  const int sent = ReliefPointUtil::GetTodayRelieSent();
  const int remain = std::max(0, ReliefPointUtil::GetDailyRelieLimit() - sent);
  const std::string sentText = Term("Dialog/ReliefSentCountFormat", sent);
  const std::string remainText = Term("Dialog/ReliefSendRemainFormat", remain);
  const auto withCounts = [&](const std::string& text) { return text + "\n\n" + sentText + "   " + remainText; };

  if (ReliefPointUtil::IsTodayRelieSent(playerId))
    return ui::OpenOk(withCounts(Term("Dialog/ReliefMessageErrorSent", nickname)), Term("OK"));
  if (remain == 0) return ui::OpenOk(withCounts(Term("Dialog/ReliefMessageErrorSendLimit")), Term("OK"));

  const std::string question = Term("Dialog/ReliefMessageSend", nickname);
  const std::string worth = Term("Dialog/ReliefSentPointFormat", ReliefPointUtil::GetSentReliefPoint());
  return ui::OpenOkCancel(withCounts(question + "\n" + worth), Term("Yes"), Term("No"), std::move(send));
}

}  // namespace social
