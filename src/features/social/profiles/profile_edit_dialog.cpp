/*
 * Lets the player edit the nickname and the comment. A submitted text goes through a check, the
 * request to the server, the discarding of the own player summary and a closing message; the
 * nickname also asks for confirmation first. The coroutines don't touch the view. It watches the
 * stored data instead and refills a field when the stored text differs from the one it last put
 * there.
 */
#include "features/social/profiles/profile_edit_dialog.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "app/text/text_verifier.h"
#include "engine/ui/text.h"
#include "features/character/growth/rules/nickname.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "master/master_util.h"
#include "master/summaries/player_summaries.h"
#include "net/api/player_api.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/controls/input_text_form.h"
#include "ui/dialogs/open_closable.h"

namespace social {
namespace {

using app::Term;
using engine::Task;

const app::StoredContext& Stored() { return app::StoredContext::Instance(); }

// Read from the stored data at each call, so the check and the display both use the current
// quantity.
uint64_t RenameTickets() {
  return app::GetItemQuantity(Stored(), proto::RewardItemCategory::Item, PlayerProfileEditDialog::RenameTicketItemId);
}

// The time until the player can change the name again. The first change is possible at any time.
engine::TimeSpan NicknameCoolTime() {
  const auto changed = app::AppDateTime::TryParseDateTime(Stored().Get<puser::Player>()->name_changed_at());
  // Without a readable time of the last change there is nothing to wait for, and the result is
  // zero.
  if (!changed) return {};
  const auto minutes = master::MasterUtil::GetConstantValue<uint32_t>("name_change_time_limit");
  // Can be negative. With a limit of 60 minutes and a change at 10:00, the result is 15 minutes at
  // 10:45 and minus 30 at 11:30, so callers have to compare with zero.
  return changed->AddMinutes(minutes) - app::AppDateTime::Now();
}

// These return why a text can't be used; empty if it can.
std::string ObjectionToComment(const std::string& text) {
  if (!app::TextVerifierWithNgWords::Instance().IsValidText(text)) return Term("Dialog/ErrorNGWordText");
  if (!app::TextVerifierWithCanNotUse::IsValidText(text)) return Term("Dialog/ErrorCanNotUseCharacter");
  return {};
}

// The first objection wins: the text itself, then the missing ticket, then the wait. The wait is
// therefore mentioned only to a player who has a ticket and a usable name.
std::string ObjectionToNickname(const std::string& nickname) {
  if (const auto refusal = character::NicknameRefusal(nickname)) return *refusal;
  if (RenameTickets() == 0) return Term("Configurations/EditNickname_Error_ByTicketQuantity");
  const auto wait = NicknameCoolTime();
  if (wait > engine::TimeSpan())
    return Term("Configurations/EditNickname_Error_ByTimeLimitation", FormatTimeSpan(wait));
  return {};
}

// Takes the text by value, because a reference could dangle while the coroutine is suspended. The
// check comes after the confirmation, so the tickets and the wait are judged right before the
// request.
Task<> EditNickname(std::string nickname) {
  if (!co_await ui::Confirm(Term("Configurations/EditNickname_Confirmation_Body"),
                            Term("Configurations/EditNickname_Confirmation_Yes"),
                            Term("Configurations/EditNickname_Confirmation_No")))
    co_return;
  if (const auto objection = ObjectionToNickname(nickname); !objection.empty())
    co_return co_await ui::Inform(objection, Term("OK"));
  // Copied before the request, because the stored player may hold the new name afterwards and the
  // closing message shows both.
  const std::string old = Stored().Get<puser::Player>()->nickname();
  // If this throws, nothing below runs: the summary stays, the party isn't told and no success is
  // shown.
  co_await net::PlayerApi::ChangeNickname(nickname).With(net::RequestOption::Std);
  master::DatabasePlayerSummary::DiscardOwn();
  // Not awaited, so the closing message doesn't wait for the party.
  party::CurrentParty::Get().UpdatePlayerNameAsync(nickname).Forget();
  co_await ui::Inform(Term("Configurations/EditNickname_Completed_Body", old, nickname), Term("OK"));
}

// Unlike the nickname, a comment needs no confirmation, ticket or wait; only its text is checked.
Task<> EditComment(std::string comment) {
  if (const auto objection = ObjectionToComment(comment); !objection.empty())
    co_return co_await ui::Inform(objection, Term("OK"));
  co_await net::PlayerApi::ChangeComment(comment);
  master::DatabasePlayerSummary::DiscardOwn();
  co_await ui::Inform(Term("Configurations/EditComment_Completed_Body"), Term("OK"));
}

}  // namespace

class PlayerProfileEditDialogView : public ui::InformationDialogView {
 private:
  void Created() override {
    InformationDialogView::Created();
    nicknameForm->SetMaxLength(8);
    commentForm->SetMaxLength(20);
    RunOn(nicknameForm->ObserveSubmitted(), EditNickname);
    RunOn(commentForm->ObserveSubmitted(), EditComment);
    // StartWith triggers one Refresh at once, so the fields are filled before any stored data
    // changes.
    subscriptions << Stored().ObserveStoredDataDelta().AsUnit().StartWith({}).Subscribe([this](auto) { Refresh(); });
  }

  // Changes of other stored data must not reset what the player is typing.
  void Refresh() {
    const auto player = Stored().Get<puser::Player>();
    renameTicketQuantity->SetText(app::ToCommaString(static_cast<int64_t>(RenameTickets())));
    // Remembers the stored name and shows it in one step. The optional starts empty and so differs
    // even from an empty name, which makes the first call fill the field. If only the tickets
    // change later, the names are equal and the typed text stays.
    if (nickname != player->nickname()) nicknameForm->SetText(*(nickname = player->nickname()));
    if (comment != player->comment()) commentForm->SetText(*(comment = player->comment()));
  }

  engine::Ref<ui::InputTextForm> nicknameForm{this, "nicknameForm"}, commentForm{this, "commentForm"};
  engine::Ref<engine::Text> renameTicketQuantity{this, "renameTicketQuantity"};
  // The stored texts that were last put into the forms, not what the player is typing.
  std::optional<std::string> nickname, comment;
};

// Needs no setup function, because the view reads everything from the stored data.
rx::Disposable PlayerProfileEditDialog::Open() { return ui::OpenClosable<PlayerProfileEditDialogView>({}); }

std::string FormatTimeSpan(engine::TimeSpan span) {
  // A span below one second counts as one second, so the text is never empty. A full minute has 0
  // seconds here, and that part is left out.
  const int seconds = span.TotalSeconds() >= 1 ? span.Seconds() : 1;
  const std::pair<int, std::string> parts[] = {{span.Days(), Term("Days", span.Days())},
                                               {span.Hours(), Term("Hours", span.Hours())},
                                               {span.Minutes(), Term("Minutes", span.Minutes())},
                                               {seconds, Term("Seconds", seconds)}};
  std::string text;
  for (const auto& [value, part] : parts) {
    // The space goes in front of every part but the first one used, so skipped parts leave no
    // gaps.
    if (value > 0) text += (text.empty() ? "" : " ") + part;
  }
  return text;
}

}  // namespace social
