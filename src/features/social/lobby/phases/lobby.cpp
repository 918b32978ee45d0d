#include "features/social/lobby/phases/lobby.h"

#include "app/text/localized_format_string.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/social/lobby/screen/field_lobby_root_behaviour.h"
#include "features/social/party/rules/party_instance.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"

namespace social {

using engine::Task;
using party::RoomProperty;

Lobby::Lobby(party::PartyInstance& party, FieldLobbyRootBehaviour& view, bool comesBack)
    : party(party),
      view(view),
      chat(party),
      talk(chat),
      battle(party, comesBack),
      around(party, view.AroundButton()),
      leave(party),
      raids(party, view.RaidViews()) {}

party::PlayerProperty& Lobby::Own() const { return party.LocalPlayer()->Property(); }

void Lobby::SendOwn() const {
  if (party.IsInRoom()) party.UpdatePlayerPropertyAsync().Forget();
}

Task<> Lobby::SetState(int32_t value) const {
  if (!party.IsLeader() || party.CurrentRoom()->Property().State() == value) co_return;
  party.CurrentRoom()->SetState(value);
  co_await party.UpdateRoomPropertyAsync();
}

void Lobby::CallOff() { Run(MakeUsual()); }

Task<> Lobby::MakeUsual() const {
  co_await SetState(RoomProperty::StateNone);
  if (party.IsInRoom() && party.CurrentRoom()->Property().IsAutoMatchCompleted())
    co_await party.AutoMatchingRoomBreakAsync();
}

// During repeat battles no dialog opens, because nobody may be there to close it.
void Lobby::TellCantChallenge(int code, const std::string& names) const {
  const auto text = engine::Format("{0}\n[ERROR CODE]：{1}", app::Term("Lobby/MemberCantChallenge", names), code);
  battle::RepeatRun::IsActive() ? ui::GeneralMessage::Instance().PostNoticeDialog(text) : void(ui::OpenOk(text));
}

}  // namespace social
