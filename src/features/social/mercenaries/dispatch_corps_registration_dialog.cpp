/*
 * Lets the player register, change or withdraw their own entry. Setup reads the stored entry once,
 * sets the buttons and notices to match, and connects each button to a coroutine. Register sends
 * the chosen limit, Cancel asks first, and both end with SendResult once their request is through.
 */
#include "features/social/mercenaries/dispatch_corps_registration_dialog.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "features/social/mercenaries/rules/mercenaries.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"

namespace social {

using app::Term;
using engine::Task;
using net::MercenaryLimit;

void DispatchCorpsRegistrationDialogView::Open() {
  ui::OpenClosable<DispatchCorpsRegistrationDialogView>([](auto& view) { view.Setup(); }).Forget();
}

DispatchCorpsRegistrationDialogView::~DispatchCorpsRegistrationDialogView() = default;

void DispatchCorpsRegistrationDialogView::Setup() {
  const auto& stored = app::StoredContext::Instance();
  const bool isRegistered = Mercenary::IsRegistered(stored);
  // One flag drives both pairs, so entry and update are not shown together. Withdrawing needs an
  // existing registration.
  entryButton->Object().SetActive(!isRegistered);
  entryNotice->SetActive(!isRegistered);
  updateButton->Object().SetActive(isRegistered);
  updateNotice->SetActive(isRegistered);
  cancelButton->SetInteractable(isRegistered);

  limits.emplace(*limitButtonGroup);
  limits->Setup({limits->CreateTabNode(MercenaryLimit::Someone, Term("DispatchCorps/LimitSomeone")),
                 limits->CreateTabNode(MercenaryLimit::FriendOnly, Term("DispatchCorps/LimitFriendOnly")),
                 limits->CreateTabNode(MercenaryLimit::GuildMemberOnly, Term("DispatchCorps/LimitGuildMemberOnly")),
                 limits->CreateTabNode(MercenaryLimit::FriendAndGuild, Term("DispatchCorps/LimitFriendAndGuild"))});
  // The stored limit serves as a tab position, so the order of the tabs above has to match its
  // numbers. Four tabs allow 0 to 3. A withdrawn entry still preselects its limit, as only its
  // presence is checked.
  if (const auto own = stored.Get<proto::StoredMercenary>(); own && own->limit() < 4) limits->SelectAt(own->limit());

  RunOn(entryButton->ObserveClick(), [this] { return Register("DispatchCorps/MessageRegistration"); });
  RunOn(updateButton->ObserveClick(), [this] { return Register("DispatchCorps/MessageUpdate"); });
  RunOn(cancelButton->ObserveClick(), [this] { return Cancel(); });
}

// Both buttons send the same request and differ only in the message key. The pointer is used after
// the wait, so it has to outlive it, as the string literals in Setup do.
Task<> DispatchCorpsRegistrationDialogView::Register(const char* message) {
  co_await net::MercenaryApi::Register(limits->Selected());
  ui::GeneralMessage::Instance().Post(Term(message));
  SendResult();
}

Task<> DispatchCorpsRegistrationDialogView::Cancel() {
  // A refusal leaves before SendResult, with nothing changed.
  if (!co_await ui::Confirm(Term("DispatchCorps/DialogConfirmCancellation"))) co_return;
  co_await net::MercenaryApi::Cancel();
  ui::GeneralMessage::Instance().Post(Term("DispatchCorps/MessageCancellation"));
  SendResult();
}

}  // namespace social
