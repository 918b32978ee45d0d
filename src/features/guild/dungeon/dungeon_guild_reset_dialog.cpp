#include "features/guild/dungeon/dungeon_guild_reset_dialog.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "engine/ui/toggle.h"
#include "features/dungeons/stages/detail/dungeon_difficulty_icon_view.h"
#include "master/queries/boosts.h"
#include "proto/enum_battle.pb.h"
#include "ui/buttons/buttons.h"
#include "ui/confirmations/ask_for_price.h"
#include "ui/dialogs/open_closable.h"

namespace guild {

using app::Currency;
using app::Term;

uint64_t CurrentResetPrice(uint64_t price) {
  const auto boosts =
      master::BoostMaster::GetBoosts(app::StoredContext::Instance(), proto::BoostSourceMain::GuildDungeonResetCost);
  return BoostedResetPrice(price, boosts.empty() ? nullptr : boosts.front());
}

std::string ResetPriceText(uint64_t price) {
  return app::ToCommaString(static_cast<int64_t>(CurrentResetPrice(price)));
}

// ---- a row

DungeonGuildResetListNodeView::DungeonGuildResetListNodeView() = default;
DungeonGuildResetListNodeView::~DungeonGuildResetListNodeView() = default;

void DungeonGuildResetListNodeView::Show(const DungeonGuildBossGroup& group, bool isChosen) {
  const auto& stage = *group.ViewDungeonStage();
  checkBox->SetOn(isChosen);
  difficultyIcon->SetDifficultType(stage.DifficultType());
  difficultyText->SetText(stage.ViewName());
  textResetCost->SetText(ResetPriceText(group.ResetPrice()));
}

rx::Observable<bool> DungeonGuildResetListNodeView::ObserveChosen() const { return checkBox->ObserveOn(); }

// ---- the dialog

engine::Task<std::vector<uint32_t>> DungeonGuildResetDialogView::Ask(GuildAreaPtr area,
                                                                     std::shared_ptr<const pmisc::Guild> guild) {
  co_return co_await ui::AskClosable<DungeonGuildResetDialogView>(
      [area, guild](auto& view) { view.Setup(*area, guild); });
}

DungeonGuildResetDialogView::DungeonGuildResetDialogView() = default;
DungeonGuildResetDialogView::~DungeonGuildResetDialogView() = default;

void DungeonGuildResetDialogView::Created() {
  subscriptions << ObserveCloseClicked().Merge(buttonCancel->ObserveClick()).Subscribe([this](auto) { SendResult(); });
  RunOn(buttonReset->ObserveClick(), [this] { return Reset(); });
}

void DungeonGuildResetDialogView::Setup(const DungeonGuildArea& area, std::shared_ptr<const pmisc::Guild> value) {
  guild = std::move(value);
  std::ranges::copy_if(area.BossGroupList(), std::back_inserter(resettable),
                       [](const BossGroupPtr& group) { return group->IsEnableResetButton(); });
  textDungeonName->SetText(area.Name());
  textPossessionMoon->SetText(app::ToCommaString(static_cast<int64_t>(guild->moon())));
  buttonReset->SetCurrencyType(static_cast<uint32_t>(Currency::GuildSandMoon));

  const auto show = [this](DungeonGuildResetListNodeView& row, const BossGroupPtr& group) {
    row.Show(*group, std::ranges::count(chosen, group) > 0);
  };
  const auto listen = [this](DungeonGuildResetListNodeView& row, const BossGroupPtr&) {
    choices << row.ObserveChosen().Subscribe([this, &row](bool isChosen) {
      if (const auto* pair = list->GetPair(row)) Choose(pair->model, isChosen);
    });
  };
  list.emplace(*scrollView).SetList(resettable, show, listen);
  ShowTotal();
}

void DungeonGuildResetDialogView::Choose(const BossGroupPtr& group, bool isChosen) {
  std::erase(chosen, group);
  if (isChosen) chosen.push_back(group);
  ShowTotal();
}

uint64_t DungeonGuildResetDialogView::Total() const {
  uint64_t total = 0;
  for (const auto& group : chosen) total += group->ResetPrice();
  return CurrentResetPrice(total);
}

void DungeonGuildResetDialogView::ShowTotal() {
  const uint64_t total = Total();
  const std::string text = app::ToCommaString(static_cast<int64_t>(total));
  textTotalCost->SetText(text);
  textTotalCost->SetColor(engine::ThemeColor(total > guild->moon() ? "bad" : total != 0 ? "good" : "text"));
  buttonReset->SetPriceText(text);
  buttonReset->SetInteractable(total != 0 && total <= guild->moon());
}

engine::Task<> DungeonGuildResetDialogView::Reset() {
  const ui::CurrencyPayment payment{.currency = Currency::GuildSandMoon, .price = Total(), .guild = guild};
  if (!co_await ui::AskForPrice(
          {.body = Term("Dungeon/GuildResetConfirm"), .payment = payment, .positiveText = Term("Reset")}))
    co_return;
  std::vector<uint32_t> ids;
  for (const auto& group : resettable) {
    if (std::ranges::count(chosen, group) > 0) ids.push_back(group->Id());
  }
  SendResult(ids);
}

}  // namespace guild
