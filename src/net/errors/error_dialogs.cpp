#include "net/errors/error_dialogs.h"

#include "app/singleton.h"
#include "engine/errors.h"

namespace net {
namespace {

struct Used : app::Singleton<Used, app::Lifetime::Process> {
  std::shared_ptr<ErrorDialogs> dialogs;
};

}  // namespace

ErrorDialogs& ErrorDialogs::Current() {
  const auto& dialogs = Used::Instance().dialogs;
  if (!dialogs) throw engine::InvalidOperation("Nobody shows errors yet; call ErrorDialogs::Use() at boot.");
  return *dialogs;
}

void ErrorDialogs::Use(std::shared_ptr<ErrorDialogs> dialogs) { Used::Instance().dialogs = std::move(dialogs); }

}  // namespace net
