#include "features/battle/flow/endings/battle_dialog.h"

#include "app/text/localized_format_string.h"
#include "features/battle/flow/endings/battle_party.h"
#include "proto/enum_battle.pb.h"
#include "scene/links/content_scene_transition.h"
#include "ui/alerts/alert_countdown.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/until_closed.h"

namespace battle {

using app::Term;

engine::Task<bool> BattleDialog::ConfirmRetire(proto::ContentsType::Enum contents) {
  if (contents == proto::ContentsType::Arena) return ui::Confirm(Term("Battle/RetireArenaBody"), Term("GiveUp"));
  const bool losesParty = BattleParty::IsInRoom() && !BattleParty::IsForRaid();
  const char* const text = scene::IsRaid(contents)
                               ? (losesParty ? "Battle/RetireRaidPartyBody" : "Battle/RetireRaidBody")
                               : (losesParty ? "Battle/RetireDialogPartyBody" : "Battle/RetireDialogBody");
  return ui::Confirm(Term(text), Term("GiveUp"));
}

engine::Task<bool> BattleDialog::ConfirmGvgRetire() {
  return ui::Confirm(Term("Gvg/GvGRetireDialogBody"), Term("GiveUp"));
}

engine::Task<> BattleDialog::ShowForceQuit() {
  const auto countdown = std::make_shared<ui::AlertDialogCountdown>(
      [](int secondsLeft) -> std::string { return Term("Battle/DialogForceQuitCountdown", secondsLeft); });
  const auto dialog =
      ui::AlertDialog::Builder([countdown](ui::AlertDialogView& view) { return countdown->Start(view); })
          .SetPositiveButton(Term("Close"))
          .SetBackKeyButton(ui::BackKeyButton::Positive)
          .BuildOnWindow();
  countdown->OnCompleted([weakDialog = std::weak_ptr(dialog)] {
    if (const auto open = weakDialog.lock()) open->Close();
  });
  return ui::UntilClosed(dialog);
}

}  // namespace battle
