/*
 * Lets a member with the right to give choose receivers and a quantity, and sends the gift. Ask()
 * loads the members and builds a PresentChoice from four limits; the dialog then keeps its whole
 * selection in that object. Taps, buttons and slider change the choice first, and ShowChoice() or
 * ShowTotal() then redraws from it, so the views hold no state of their own. Confirm() sends the
 * choice and answers the caller with the outcome.
 */
#include "features/guild/warehouse/present/present_dialog.h"

#include <numeric>

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "audio/se_helper.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "master/master_util.h"
#include "master/queries/guilds.h"
#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"
#include "pmaster/guild.pb.h"
#include "pmaster/item.pb.h"
#include "proto/nocontent.pb.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/open_closable.h"
#include "ui/messages/general_message.h"

namespace guild {
namespace {

using app::Term;
using engine::Task;
using net::ApiErrorCode;

// The highest quantity of an item for one member. Items without a master row are limited by the stock.
uint32_t QuantityLimit(const WarehouseItem& entry) {
  // A row with count 5 gives 5 even if the stock is 3. Ask() passes the stock as a limit of its
  // own.
  const auto limit = master::GuildWarehouseRewardLimitMaster::FindByItemType(entry.item->type());
  return limit ? limit->count() : entry.quantity;
}

// Checks a right, not a rank: whoever may give from the warehouse counts as a leader here.
bool IsLeader() { return GuildUtils::May(GuildRight::GiveFromWarehouse); }

// Both membership errors share one text, and any other error gets the general one.
const char* ResultTerm(ApiErrorCode::Code code) {
  switch (code) {
    case ApiErrorCode::None:
      return "Guild/WarehouseRewardMessageMultiple";
    case ApiErrorCode::NoGuildMemberError:
    case ApiErrorCode::OtherGuildMemberError:
      return "Guild/GuildUnaffiliatedError";
    default:
      return "Guild/WarehouseRewardMessageError";
  }
}

}  // namespace

Task<bool> GuildWarehouseRewardSelectDialogView::Ask(WarehouseItem item, uint32_t remainingPresents) {
  const auto members = co_await net::GuildMemberApi::ListAsync(GuildUtils::OwnGuildId());
  const uint32_t limitPerMember = members->peronal_present_limit();
  const PresentChoice choice(*members, {.presents = remainingPresents,
                                        .perMember = limitPerMember,
                                        .stock = item.quantity,
                                        .quantity = QuantityLimit(item)});
  co_return co_await ui::AskClosable<GuildWarehouseRewardSelectDialogView>(
      [=](auto& view) { view.Setup(item, choice, limitPerMember); });
}

// The header only declares SliderWithButton. The constructor and destructor are defined here,
// where its type is complete.
GuildWarehouseRewardSelectDialogView::GuildWarehouseRewardSelectDialogView() = default;
GuildWarehouseRewardSelectDialogView::~GuildWarehouseRewardSelectDialogView() = default;

void GuildWarehouseRewardSelectDialogView::Created() {
  // Closing answers false, which tells the caller that nothing was given.
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(false); });
  RunOn(buttonOk->ObserveClick(), [this] { return Confirm(); });
  subscriptions << buttonSelectAll->ObserveClick().Subscribe([this](auto) {
    choice.SelectAll();
    ShowChoice();
  }) << buttonClear->ObserveClick().Subscribe([this](auto) {
    choice.Clear();
    ShowChoice();
  });
}

void GuildWarehouseRewardSelectDialogView::Setup(const WarehouseItem& item, PresentChoice members,
                                                 uint32_t limitPerMember) {
  // Must come first, as the methods called below read `choice`.
  choice = std::move(members);
  itemId = item.item->id();
  itemIcon->SetBonus(ItemBonus(*item.item, item.quantity));
  itemIcon->OpenDetailsOnTap();
  itemName->SetText(master::MasterUtil::GetText(item.item->text_name()));
  personalLimit->SetText(Term("Guild/WarehousePersonalLimit", limitPerMember));
  onlyForLeaders->SetActive(!IsLeader());
  ShowMembers();
  subscriptions << sliderQuantity->ObserveValue().Subscribe([this](const ui::SliderValueEvent& value) {
    // Cuts the slider's float to a whole number, 3.9 to 3. ShowTotal() is enough here;
    // ShowChoice() would set the slider's limits again while it is being moved.
    choice.SetQuantity(static_cast<uint32_t>(value.current));
    ShowTotal();
  });
  // Comes after ShowMembers(), which creates the rows that ShowChoice() goes through.
  ShowChoice();
}

void GuildWarehouseRewardSelectDialogView::ShowMembers() {
  std::vector<size_t> places(choice.Receivers().size());
  // The rows hold places instead of copies of the receivers: three members give 0, 1, 2. Each
  // redraw thus reads the current selection from `choice`, as long as the order of receivers stays
  // the same.
  std::iota(places.begin(), places.end(), 0);
  rows.emplace(*memberList);
  rows->SetList(
      places, [this](GuildWarehouseWHRewardSelectNodeView& view, size_t place) { view.Set(choice.Receivers()[place]); },
      [this](GuildWarehouseWHRewardSelectNodeView& view, size_t) {
        subscriptions << view.ObserveTap().Subscribe([this, &view](auto) { Toggle(view); });
      });
}

void GuildWarehouseRewardSelectDialogView::Toggle(const GuildWarehouseWHRewardSelectNodeView& row) {
  // Toggle() returns the text key of the reason why the member can't be chosen, or null if the
  // change was made.
  const char* const objection = choice.Toggle(rows->GetPair(row)->model);
  objection ? audio::SeHelper::Reject() : audio::SeHelper::Select();
  if (objection) ui::GeneralMessage::Instance().PostFront(Term(objection));
  ShowChoice();
}

void GuildWarehouseRewardSelectDialogView::ShowChoice() {
  for (const auto& [row, place] : rows->GetPairs())
    if (row) row->SetSelected(choice.Receivers()[place].isSelected);
  selectedMembers->SetText(std::to_string(choice.Count()));
  // The highest quantity is read again after each change of the selection, before the total is
  // shown.
  sliderQuantity->SetLimit(1, static_cast<float>(choice.MaxQuantity()));
  ShowTotal();
  // One of the two buttons is shown at a time: with 2 of 5 members selected, only Clear is
  // offered.
  buttonSelectAll->Object().SetActive(choice.Count() == 0);
  buttonClear->Object().SetActive(choice.Count() > 0);
}

void GuildWarehouseRewardSelectDialogView::ShowTotal() {
  total->SetText(app::ToCommaString(static_cast<int64_t>(choice.Total())));
  // Both conditions are needed. Members without the right can try out a selection but can't send
  // it.
  buttonOk->SetInteractable(choice.IsCovered() && IsLeader());
}

Task<> GuildWarehouseRewardSelectDialogView::Confirm() {
  const auto reply =
      co_await net::GuildWarehouseApi::WarehousePresentAsync(choice.SelectedPlayers(), itemId, choice.Quantity());
  const auto code = ApiErrorCode::Get(reply->error());
  ui::GeneralMessage::Instance().Post(Term(ResultTerm(code)));
  // An error answers false as well, so GuildWarehouseView::Present() doesn't reload then.
  SendResult(code == ApiErrorCode::None);
}

}  // namespace guild
