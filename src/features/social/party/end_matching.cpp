#include "features/social/party/end_matching.h"

#include "app/text/localized_format_string.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "ui/alerts/alert_dialog.h"

namespace social::party {

engine::Task<bool> EndMatching() {
  auto& party = CurrentParty::Get();
  if (party.IsInRoom() || !party.Matching().IsRunning()) co_return true;
  if (!co_await ui::Confirm(app::Term("Party/EndMatchingFirst"), app::Term("Dungeon/AutoMatchingStop")))
    co_return false;
  co_return co_await party.AutoMatchingEndAsync();
}

}  // namespace social::party
