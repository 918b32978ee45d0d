#include "net/errors/guild_error_dialog.h"

#include "app/singleton.h"
#include "net/errors/error_dialogs.h"

namespace net {
namespace {

engine::Task<> Show(const char* term) {
  co_await ErrorDialogs::Current().Show(
      {.body = app::Term(term), .positive = app::Term("Close"), .isBoundToScene = true});
}

engine::Task<> ShowThenGoHome(const char* term) {
  co_await Show(term);
  ErrorDialogs::Current().Jump("field_normal");
}

struct Alerts : app::Singleton<Alerts> {
  engine::Task<> noMember, notExist;
};

bool IsOpen(const engine::Task<>& alert) { return alert && !alert.IsDone(); }

}  // namespace

engine::Task<> GuildErrorDialog::NoMember() {
  auto& alert = Alerts::Instance().noMember;
  if (!IsOpen(alert)) alert = Show("Guild/GuildUnaffiliatedError");
  return alert;
}

bool GuildErrorDialog::IsNoMemberOpen() { return IsOpen(Alerts::Instance().noMember); }

void GuildErrorDialog::NotExistBackField() {
  auto& alert = Alerts::Instance().notExist;
  if (!IsOpen(alert)) alert = ShowThenGoHome("Guild/ErrorNotExist");
}

}  // namespace net
