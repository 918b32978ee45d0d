#include "net/errors/guild_error_dialog.h"

#include "net/errors/error_dialogs.h"

namespace net {
namespace {

engine::Task<> ShowThen(Alert alert, std::function<void()> closed) {
  co_await ErrorDialogs::Current().Show(alert);
  if (closed) closed();
}

}  // namespace

void GuildErrorDialog::NoMember(std::function<void()> closed) {
  ShowThen({.body = app::Term("Guild/GuildUnaffiliatedError"), .positive = app::Term("Close"), .isBoundToScene = true},
           std::move(closed))
      .Forget();
}

void GuildErrorDialog::NotExistBackField() {
  ShowThen({.body = app::Term("Guild/ErrorNotExist"), .positive = app::Term("Close"), .isBoundToScene = true}, [] {
    ErrorDialogs::Current().Jump("field_normal");
  }).Forget();
}

}  // namespace net
