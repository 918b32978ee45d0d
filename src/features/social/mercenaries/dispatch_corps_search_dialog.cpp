/*
 * Lets the player pick a deck from the search results, inspect it and hire it for a number of
 * hours. Setup receives the shared search, prepares the offers and buttons, and shows the results,
 * requesting them only if none were loaded before. A tap on a row goes through Select, which sets
 * the chosen deck, updates the detail area and redraws the list to move the focus. The handlers
 * for details and hiring read that choice. Hire removes the hired deck from the shared search, so
 * it is also gone when the dialog is opened again.
 */
#include "features/social/mercenaries/dispatch_corps_search_dialog.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/ui/theme.h"
#include "features/character/decks/dialogs/deck_detail_dialog.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "net/api/guild_api.h"
#include "net/api/lobby_api.h"
#include "proto/battle_player.pb.h"
#include "proto/guild.pb.h"
#include "proto/nocontent.pb.h"
#include "schema/enumeration.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/ask_for_price.h"
#include "ui/messages/general_message.h"

namespace social {

using app::Term;
using engine::Task;

void SearchMemberListNode::Set(const DispatchCorpsSearchResult& mercenary, bool isSelected) {
  const auto& summary = *mercenary.player.summary;
  // The icon comes from the player data recorded with the deck, whereas the name and guild come
  // from the separately loaded summary.
  thumbnailPlayerIcon->LoadPlayer(assets::ThumbnailPlayerData::From(mercenary.player.player->player_summary()));
  playerName->SetText(summary.player->nickname());
  // A guild id of 0 means no guild, so the guild view is hidden.
  guildInfoView->Object().SetActive(summary.guild->guild_id() != 0);
  guildInfoView->Setup(summary.guild->name(), assets::GuildSymbolData::FromSummary(*summary.guild),
                       schema::Known<net::GuildMemberType>(summary.player->guild_member_type()));
  combatPower->SetValue(mercenary.player.power);
  hired->SetText(Term("DispatchCorps/HiredTimes", mercenary.hired));
  focus->SetActive(isSelected);
}

void DispatchCorpsSearchDialogView::Open(std::shared_ptr<DispatchCorpsSearch> search) {
  ui::OpenClosable<DispatchCorpsSearchDialogView>([search](auto& view) { view.Setup(search); }).Forget();
}

DispatchCorpsSearchDialogView::~DispatchCorpsSearchDialogView() = default;

void DispatchCorpsSearchDialogView::Setup(std::shared_ptr<DispatchCorpsSearch> value) {
  search = std::move(value);
  // The list controller has to exist before Select, which already draws the list if the search is
  // loaded.
  rows.emplace(*scrollView);
  SetUpOffers();
  ConnectButtons();
  Select(nullptr);
  // Shown once by hand, so that the button or countdown is right before the first tick of the
  // polling.
  ShowReload(app::AppDateTime::Now());
  subscriptions << common::BadgePolling::Instance().ObserveEverySecond().Subscribe(
      [this](engine::DateTime now) { ShowReload(now); });
  // A loaded search is shown again without a request. Otherwise List fetches it and shows it when
  // done.
  if (search->IsLoaded())
    ShowList(true);
  else
    Run(List());
}

void DispatchCorpsSearchDialogView::SetUpOffers() {
  offers = HireOffer::All();
  offerTabs.emplace(*hireSettings);
  std::vector<ui::TabNodePtr> nodes;
  // The value of a tab is the index of its offer: nodes.size() is read before the node is added,
  // giving 0, 1, 2 and so on. ShowCost and Hire look the offer up by it.
  for (const HireOffer& offer : offers)
    nodes.push_back(offerTabs->CreateTabNode(nodes.size(), Term("DispatchCorps/NHours", offer.hours)));
  // Without offers there is no tab to select, and ShowCost would fail at offers.at, so it is not
  // subscribed either.
  if (nodes.empty()) return;
  offerTabs->Setup(nodes);
  offerTabs->SelectAt(HireTime::PreselectedOffer(offers));
  const auto& stored = app::StoredContext::Instance();
  // The cost depends on the tab, and its colour on the player's dodo, so a change of either
  // refreshes it.
  subscriptions << offerTabs->ObserveTabChanged()
                       .AsUnit()
                       .Merge(stored.ObserveStoredDataDelta().AsUnit())
                       .Subscribe([this](auto) { ShowCost(); });
}

void DispatchCorpsSearchDialogView::ConnectButtons() {
  RunOn(reloadButton->ObserveClick(), [this] { return Reload(); });
  RunOn(hireButton->ObserveClick(), [this] { return Hire(); });
  // The rows send their profile taps to this one subject, so the task is connected once for the
  // dialog and not again for each shown row.
  RunOn(rx::Observable<SearchResultPtr>(profiles), [](const SearchResultPtr& mercenary) {
    return PlayerProfileDialogLauncher::LaunchSnapshot(mercenary->player.player);
  });
  subscriptions << deckDetailButton->ObserveClick().Subscribe([this](auto) { OpenDeck(); });
  subscriptions << specialEffectRaceBonusButton->OnClicked().Subscribe([this](auto) {
    // Needs a chosen deck, as do OpenDeck and OpenEquipment: they use selected without checking
    // it.
    details =
        character::SpecialEffectRaceBonusDialogView::Open(selected->player.MainDeck().GetSpecialEffectRaceBonus());
  });
  for (size_t i = 0; i < mainDeck.size(); ++i)
    subscriptions << mainDeck[i]->ObserveClicked().Subscribe([this, i](auto) { OpenEquipment(i); });
}

// ---- the list

Task<> DispatchCorpsSearchDialogView::List() {
  co_await search->List();
  ShowList(true);
}

Task<> DispatchCorpsSearchDialogView::Reload() {
  // Drops the choice first, because List creates new result objects and the rows recognise the
  // chosen one by its pointer.
  Select(nullptr);
  co_await search->Reload();
  // The lock starts with the finished reload, so this swaps the button for the countdown without
  // waiting for the next tick.
  ShowReload(app::AppDateTime::Now());
  ShowList(true);
}

void DispatchCorpsSearchDialogView::ShowReload(engine::DateTime now) {
  const uint32_t left = search->TimeToReload(now);
  reloadButton->Object().SetActive(left == 0);
  countdownRoot->SetActive(left != 0);
  countdown->SetText(Term("DispatchCorps/ReloadIn", left));
}

void DispatchCorpsSearchDialogView::ShowList(bool scrollReset) {
  // The second callback below subscribes to the views anew, so the old subscriptions have to go
  // first or a tap could be handled twice. Clear keeps the container usable, which Dispose would
  // not.
  rowSubscriptions.Clear();
  rows->SetList(
      search->Results(),
      [this](SearchMemberListNode& view, const SearchResultPtr& row) { view.Set(*row, row == selected); },
      [this](SearchMemberListNode& view, const SearchResultPtr&) {
        // Looks up the row at the time of the tap. A view that has been given another row since
        // then thus reports the one it shows.
        rowSubscriptions << view.ObserveSelected().Subscribe(
            [this, &view](auto) { Select(rows->GetPair(view)->model); });
        rowSubscriptions << view.ObserveProfileClicked().Subscribe(
            [this, &view](auto) { profiles.OnNext(rows->GetPair(view)->model); });
      },
      scrollReset);
}

// ---- the chosen deck

void DispatchCorpsSearchDialogView::Select(SearchResultPtr mercenary) {
  selected = std::move(mercenary);
  // Replacing the serial disposable's content disposes the old one, so no detail dialog of the
  // previous deck remains.
  details = rx::Disposable();
  mainDeckRoot->SetActive(selected != nullptr);
  chooseSomebody->SetActive(!selected);
  hireButton->SetInteractable(selected != nullptr);
  // Redraws to move the focus and keeps the scroll position, as scrollReset is false by default.
  // Before the first load there is nothing to draw.
  if (search->IsLoaded()) ShowList();
  if (!selected) return;

  const DispatchCorpsPlayer& player = selected->player;
  const auto deck = player.MainDeck();
  character::ShowDeckIcons(mainDeck, deck, player.totalJobLevel);
  specialEffectRaceBonusButton->SetBonus(deck.GetSpecialEffectRaceBonus());
  // The job comes from the record, so it belongs to the same state of the player as the deck.
  const proto::PlayerSummary& recorded = player.player->player_summary();
  jobIcon->Setup(recorded.job_id(), recorded.job_level());
  combatPower->SetValue(player.power);
}

void DispatchCorpsSearchDialogView::OpenDeck() {
  const DispatchCorpsPlayer& player = selected->player;
  details = character::DeckDetailDialog::Open({.deck = player.MainDeck().Source(),
                                               .find = player.find,
                                               .jobLevel = player.player->player_summary().job_level(),
                                               .totalJobLevel = player.totalJobLevel,
                                               .runes = items::EquipmentDetailDialog::Source::Empty});
}

void DispatchCorpsSearchDialogView::OpenEquipment(size_t slot) {
  using character::DeckConstants;
  const size_t inLine = DeckConstants::EquipmentCategories.size();
  const auto deck = selected->player.MainDeck();
  const auto& piece =
      deck.GetLine(static_cast<int>(slot / inLine)).GetByCategory(DeckConstants::EquipmentCategories[slot % inLine]);
  // An empty slot opens nothing.
  if (piece->HasValue())
    details = ui::Owned(items::EquipmentDetailDialog(items::EquipmentDetailDialog::Source::Empty).Open(piece));
}

// ---- hiring

void DispatchCorpsSearchDialogView::ShowCost() {
  const uint32_t cost = offers.at(offerTabs->Selected()).cost;
  // Having exactly the cost is enough.
  const bool isAffordable = app::StoredContext::Instance().Get<puser::Player>()->dodo() >= cost;
  hireCost->SetText(app::ToCommaString(cost));
  hireCost->SetColor(engine::ThemeColor(isAffordable ? "text" : "bad"));
}

Task<> DispatchCorpsSearchDialogView::Hire() {
  // Deck, offer and name are copied before the first wait, so the question, the request and the
  // message concern the same hire even if the selection or tab changes meanwhile.
  const SearchResultPtr mercenary = selected;
  const HireOffer offer = offers.at(offerTabs->Selected());
  const std::string name = mercenary->player.summary->player->nickname();
  // The limit is checked before the price, so nobody is asked to pay for a hire that has no free
  // place.
  if (!Mercenary::CanHire(app::StoredContext::Instance()))
    co_return co_await ui::Inform(Term("DispatchCorps/DialogLimitHire", Mercenary::MaxHireCount()));
  if (!co_await ui::AskForPrice(
          {.body = Term("DispatchCorps/DialogConfirmHire", name, offer.hours, app::ToCommaString(offer.cost)),
           .payment = {.currency = app::Currency::Dodo, .price = offer.cost}}))
    co_return;

  // If the request throws, the steps below do not run: the deck stays in the list and the
  // remembered hours stay as they were.
  co_await net::MercenaryApi::Hire(mercenary->id, offer.hours);
  ui::GeneralMessage::Instance().PostFront(Term("DispatchCorps/MessageHire", name));
  HireTime::Save(offer.hours);
  search->Remove(mercenary->id);
  // Has to follow Remove, because it redraws the list from the results and so makes the hired deck
  // disappear.
  Select(nullptr);
}

}  // namespace social
