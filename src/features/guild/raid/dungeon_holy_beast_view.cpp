#include "features/guild/raid/dungeon_holy_beast_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/ui/theme.h"
#include "features/common/rewards/popups/item_detail_popup.h"
#include "features/dungeons/stages/detail/dungeon_ranking_bonus_popup.h"
#include "features/guild/hall/requests/own_guild.h"

namespace guild {

using app::Term;
using dungeons::StagePtr;

void DungeonHolyBeastAreaListItemView::SetDungeonArea(dungeons::AreaPtr value) {
  ticks = dungeons::DungeonClock::ClockObservable().Subscribe([this, value](auto) {
    markOnHolyBeastLiving->SetActive(static_cast<const DungeonHolyBeastArea&>(*value).ContainsActiveBattle());
  });
  DungeonAreaListItemView::SetDungeonArea(std::move(value));
}

void DungeonHolyBeastStageButtonView::SetDungeonStage(StagePtr value) {
  states = ToHolyBeastStage(value).RaidBattle()->ObserveState().Subscribe(
      [this](RaidBattleState state) { markOnHolyBeastLiving->SetActive(state != RaidBattleState::Unavailable); });
  DungeonStageButtonView::SetDungeonStage(std::move(value));
}

// ---- the start button

void ButtonToStartHolyBeastBattle::SetStage(const StagePtr& stage) {
  const auto guildChanges = ObserveOwnGuild().AsUnit();
  states =
      ToHolyBeastStage(stage).RaidBattle()->ObserveState().AsUnit().Merge(guildChanges).Subscribe([this, stage](auto) {
        Refresh(stage);
      });
}

void ButtonToStartHolyBeastBattle::Refresh(const StagePtr& stage) {
  using Kind = dungeons::StageEvent::Kind;
  const auto& beast = ToHolyBeastStage(stage);
  if (beast.RaidBattle()->IsLiving())
    SetState(State::Interactable(Term("Dungeon/LabelStart"), {Kind::EventToPlay, stage}));
  else if (beast.IsTicketShort())
    SetState(State::NotInteractable(Term("Dungeon/NotEnoughSummonsItem")));
  else
    SetState(State::Interactable(Term("Dungeon/LabelSummon"), {Kind::EventToSummon, stage}));
}

// ---- tickets

void DungeonHolyBeastTicketStatusView::Created() {
  subscriptions << buttonIcon->ObserveClick().Subscribe([this](auto) {
    if (cost && cost->ticket)
      popup = common::ItemDetailPopup::Create(icon->Rectangle(), *cost->ticket, cost->Quantity());
  });
}

void DungeonHolyBeastTicketStatusView::SetCost(const CostElement& value) {
  cost = value;
  icon->SetAssetPath(cost->ticket ? cost->ticket->iconAssetPath : assets::AssetPath());
  nameText->SetText(cost->ticket ? cost->ticket->name : "");
  quantities = ObserveOwnGuild().Subscribe([this](const auto&) {
    countText->SetText(Term("Dungeon/BattleButtonOptionItemValue", app::ToPlusStringIfReachMax(cost->Quantity(), 9999),
                            cost->requiredQuantity));
    countText->SetColor(engine::ThemeColor(cost->IsEnough() ? "text" : "bad"));
  });
}

// ---- the menu

void DungeonHolyBeastView::Created() {
  DungeonMenu::Created();
  subscriptions << AreaView().ObserveStage().Subscribe([this](const StagePtr& stage) { ShowStage(stage); })
                << buttonToDisplayRewardsDetails->ObserveClick().Subscribe([this](auto) {
                     rewardsDetails = dungeons::DungeonRankingBonusPopup::Create(
                         buttonToDisplayRewardsDetails->Rectangle(), Term("Dungeon/RankingRewardTitleDamage"),
                         ToHolyBeastStage(SelectedStage()).RankingBonusList());
                   });
}

void DungeonHolyBeastView::ShowArea(const dungeons::AreaPtr& area) {
  DungeonMenu::ShowArea(area);
  footer->SetActive(SelectedStage() != nullptr);
}

void DungeonHolyBeastView::ShowStage(const StagePtr& stage) {
  const auto& beast = ToHolyBeastStage(stage);
  tickets->ForEach(beast.SummoningCost(),
                   [](DungeonHolyBeastTicketStatusView& row, const CostElement& cost) { row.SetCost(cost); });
  timeRemainingView->SetStatus(beast.RaidBattle());
  buttonToDisplayRewardsDetails->Object().SetActive(!beast.RankingBonusList().empty());
  states = beast.RaidBattle()->ObserveState().Subscribe([this, stage](RaidBattleState state) {
    const bool isFree = ToHolyBeastStage(stage).SummoningCost().empty();
    ticketsView->SetActive(state == RaidBattleState::Unavailable && !isFree);
  });
}

}  // namespace guild
