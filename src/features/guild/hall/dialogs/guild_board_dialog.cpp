/*
 * Lets members read the guild's boards and, with the right to edit settings, change their texts
 * and the places where they are shown. Open loads the own guild first, because Setup fills the
 * nodes from it. After that each node reports saves and taps on places to this dialog, which sends
 * them to the server and updates the nodes only when the server has accepted the change.
 */
#include "features/guild/hall/dialogs/guild_board_dialog.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "app/text/text_verifier.h"
#include "engine/text/blank.h"
#include "engine/text/characters.h"
#include "engine/ui/scroll_area.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "master/master_util.h"
#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/open_closable.h"

namespace guild {
namespace {

using app::Term;
using engine::Task;
using net::ApiErrorCode;
using Text = GuildBoardNodeView::Text;
using Place = GuildBoardNodeView::Place;

bool CanEdit() { return GuildUtils::May(GuildRight::EditSettings); }

// Empty texts clear the board.
std::string ObjectionTo(const std::string& text, size_t maxLength) {
  // Counts characters rather than bytes; a text of exactly maxLength passes.
  if (engine::CountCharacters(text) > maxLength) return Term("Guild/ErrorBoardTextLimit", maxLength);
  if (!app::TextVerifierWithCanNotUse::IsValidText(text)) return Term("Dialog/ErrorCanNotUseCharacter");
  if (!app::TextVerifierWithNgWords::Instance().IsValidText(text)) return Term("Dialog/ErrorNGWordText");
  return {};
}

}  // namespace

Task<> GuildBoardDialogView::Open() {
  co_await LoadOwnGuild();
  co_await ui::ShowClosable<GuildBoardDialogView>([](auto& view) { view.Setup(); });
}

// The number of nodes is fixed here, before the guild's boards are read. Setup hides the nodes
// left over, and boards beyond that number aren't shown.
GuildBoardDialogView::GuildBoardDialogView()
    : boards(this, "boards", master::MasterUtil::GetConstantValue<int32_t>("guild_chat_limit_value", 6)) {}
GuildBoardDialogView::~GuildBoardDialogView() = default;

void GuildBoardDialogView::Created() {
  RunOn(ObserveCloseClicked(), [this] { return Exit(); });
}

void GuildBoardDialogView::Setup() {
  const proto::GuildDetail& detail = *GuildUtils::OwnGuild();
  std::vector<pmisc::GuildBoard> sorted(detail.guild_boards().begin(), detail.guild_boards().end());
  // The reply's order isn't relied on: the boards with the lowest seq come first and take the
  // first nodes.
  std::ranges::sort(sorted, {}, &pmisc::GuildBoard::seq);
  notEditMessage->SetActive(!CanEdit());
  guildAnnouncementUpdateNote->SetActive(CanEdit());
  for (size_t i = 0; i < boards.size(); ++i) {
    GuildBoardNodeView& node = *boards[i];
    node.Object().SetActive(i < sorted.size());
    if (i >= sorted.size()) continue;
    node.Set(sorted[i], CanEdit());
    RunOn(node.ObserveSave(), [this, &node](Text kind) { return SaveText(node, kind); });
    RunOn(node.ObservePlaceTap(), [this, &node](Place place) { return ChangePlace(node, place); });
  }
}

Task<> GuildBoardDialogView::Exit() {
  bool isChanged = false;
  for (const auto& node : boards) isChanged |= node->IsChanged();
  // Asks only if a node has unsaved changes; a refusal leaves the dialog open with the typed
  // texts.
  if (isChanged && !co_await ui::Confirm(Term("Guild/GuildOperationBoardYesNo"))) co_return;
  SendResult();
}

Task<> GuildBoardDialogView::SaveText(GuildBoardNodeView& node, Text kind) {
  const std::string typed = node.TextOf(kind);
  const std::string_view shown = engine::Trim(typed);
  // Runs from the start of the typed text to the end of the trimmed one, so spaces at the front
  // stay: "  hi  " becomes "  hi". It points into typed, which must outlive it.
  std::string text(typed.data(), shown.data() + shown.size());  // without spaces at its end
  if (const auto objection = ObjectionTo(text, GuildBoardNodeView::kMaxLength[static_cast<size_t>(kind)]);
      !objection.empty())
    co_return co_await ui::Inform(objection);
  // Added after the length check, so the ending doesn't count towards the limit. An empty message
  // gets none, as it would no longer clear the board.
  if (kind == Text::Message && !text.empty()) text += GuildBoardNodeView::kMessageEnd;

  const auto reply = co_await (kind == Text::Title ? net::GuildApi::UpdateBoardTitle(node.Seq(), text)
                                                   : net::GuildApi::UpdateBoardMessage(node.Seq(), text));
  const auto code = ApiErrorCode::Get(reply->error());
  if (code == ApiErrorCode::None) co_return node.SetSaved(kind, text);
  // These errors mean that the member may no longer edit, so the node is locked; other errors
  // leave it open for another try.
  if (code == ApiErrorCode::GuildPermissionError || code == ApiErrorCode::NoGuildMemberError) node.EnableEdit(false);
  co_await ui::Inform(Term("Guild/ErrorBoardUpdate"));
}

// Each place shows one board. Only the announcement can be removed by a second tap.
Task<> GuildBoardDialogView::ChangePlace(GuildBoardNodeView& node, Place place) {
  // Read before the request, since the loop at the end clears the mark on this node too.
  const bool wasShown = node.IsShownAt(place);
  if (wasShown && place != Place::GuildAnnouncement) co_return;
  // Indexed by the value of Place, so the order here must match that enum.
  constexpr proto::GuildBoardType::Enum kTypes[] = {proto::GuildBoardType::GuildTop, proto::GuildBoardType::GveTop,
                                                    proto::GuildBoardType::GuildAnnouncement};
  const auto reply = co_await net::GuildApi::UpdateBoardShow(node.Seq(), kTypes[static_cast<size_t>(place)]);
  if (ApiErrorCode::Get(reply->error()) != ApiErrorCode::None)
    co_return co_await ui::Inform(Term("Guild/ErrorBoardUpdate"));
  // Clearing the place on all boards first keeps it to one board. For a second tap on the
  // announcement, wasShown is true, so the last line leaves it cleared everywhere.
  for (const auto& each : boards) each->ShowAt(place, false);
  node.ShowAt(place, !wasShown);
}

}  // namespace guild
