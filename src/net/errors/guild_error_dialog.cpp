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

struct NoMemberAlert : app::Singleton<NoMemberAlert> {
  engine::Task<> shown;
};

}  // namespace

engine::Task<> GuildErrorDialog::NoMember() {
  if (!IsNoMemberOpen()) NoMemberAlert::Instance().shown = Show("Guild/GuildUnaffiliatedError");
  return NoMemberAlert::Instance().shown;
}

bool GuildErrorDialog::IsNoMemberOpen() {
  const auto& shown = NoMemberAlert::Instance().shown;
  return shown && !shown.IsDone();
}

void GuildErrorDialog::NotExistBackField() { ShowThenGoHome("Guild/ErrorNotExist").Forget(); }

}  // namespace net
