#include "net/errors/error_dialogs.h"

#include "engine/errors.h"

namespace net {
namespace {

std::shared_ptr<ErrorDialogs>& Used() {
  static std::shared_ptr<ErrorDialogs> dialogs;
  return dialogs;
}

}  // namespace

ErrorDialogs& ErrorDialogs::Current() {
  if (!Used()) throw engine::InvalidOperation("Nobody shows errors yet; call ErrorDialogs::Use() at boot.");
  return *Used();
}

void ErrorDialogs::Use(std::shared_ptr<ErrorDialogs> dialogs) { Used() = std::move(dialogs); }

}  // namespace net
