#include "features/guild/castle/dialogs/facility_rush_dialog.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/rx/time.h"
#include "engine/ui/canvas.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "features/guild/castle/rules/build_rush.h"
#include "master/master_util.h"
#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"
#include "proto/guild_contents.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/open_closable.h"
#include "ui/texts/time_utils.h"

namespace guild {
namespace {

using app::Term;
using engine::Task;
using ui::TimeUtils;

uint32_t SecondsPerItem() { return master::MasterUtil::GetConstantValue<uint32_t>("guild_facitily_lvup_item_sec"); }

}  // namespace

Task<FacilityResult> GuildCastleFacilityLvUpShortcutDialogView::Ask(Castle castle, Facility facility) {
  return ui::AskClosable<GuildCastleFacilityLvUpShortcutDialogView>([=](auto& view) { view.Setup(castle, facility); });
}

GuildCastleFacilityLvUpShortcutDialogView::GuildCastleFacilityLvUpShortcutDialogView() = default;
GuildCastleFacilityLvUpShortcutDialogView::~GuildCastleFacilityLvUpShortcutDialogView() = default;

void GuildCastleFacilityLvUpShortcutDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(FacilityResult::Closed); });
  RunOn(buttonOk->ObserveClick(), [this] { return TapButtonLvup(); });
}

void GuildCastleFacilityLvUpShortcutDialogView::Setup(Castle castle, Facility facility) {
  this->castle = std::move(castle);
  this->facility = facility;
  mostItems = std::max(this->castle->Guild().facility_item_count(), 1u);
  sliderUseItemQuantity->SetLimit(1, static_cast<float>(mostItems));
  sliderUseItemQuantity->SetValue(1);
  Refresh();
  subscriptions << sliderUseItemQuantity->ObserveValue().Subscribe([this](auto) { ShowResult(); })
                << rx::Interval(0.2).Subscribe([this](auto) { Refresh(); });
}

uint32_t GuildCastleFacilityLvUpShortcutDialogView::RemainingSeconds() const {
  return static_cast<uint32_t>(castle->RemainingBuildSeconds(facility).value_or(0));
}

uint32_t GuildCastleFacilityLvUpShortcutDialogView::UsedItems() const {
  return castle->Guild().facility_item_count() == 0 ? 0 : static_cast<uint32_t>(sliderUseItemQuantity->Value());
}

void GuildCastleFacilityLvUpShortcutDialogView::Refresh() {
  const uint32_t seconds = RemainingSeconds(), held = castle->Guild().facility_item_count();
  textItemQuantity->SetText(app::ToSymbolNumber(held));
  textRemainingTime->SetText(TimeUtils::RemainingTimeToText(seconds));
  sliderRemainingTime->SetValue(castle->BuildProgress(facility));
  const bool canChoose = held > 0 && seconds >= SecondsPerItem();
  control->SetAlpha(canChoose ? 1 : 0.4f);
  control->SetInteractable(canChoose);
  if (const uint32_t most = MostRushItems(held, SecondsPerItem(), seconds); most != mostItems) {
    mostItems = most;
    sliderUseItemQuantity->SetLimit(1, static_cast<float>(most));
  }
  ShowResult();
}

void GuildCastleFacilityLvUpShortcutDialogView::ShowResult() {
  const uint32_t saved = RushSeconds(UsedItems(), SecondsPerItem(), RemainingSeconds());
  textItemResult->SetText("(-" + TimeUtils::RemainingTimeToText(saved) + ")");
}

Task<> GuildCastleFacilityLvUpShortcutDialogView::TapButtonLvup() {
  if (UsedItems() == 0) co_return co_await ui::Inform(Term("Guild/CastleShortcutFacilityLvupErrorNotEnoughItem"));
  if (RemainingSeconds() == 0) co_return co_await ui::Inform(Term("Guild/CastleShortcutFacilityLvupErrorAlready"));
  if (!co_await ui::Confirm(Term("Guild/CastleConfirmShortcutFacilityLvup", UsedItems()))) co_return;
  const auto reply = co_await net::GuildFacilityApi::LevelUpRushAsync(facility, UsedItems());
  if (net::ApiErrorCode::Get(reply->error()) != net::ApiErrorCode::None)
    co_await ui::Inform(Term("Guild/CastleShortcutFacilityLvupError"));
  SendResult(FacilityResult::Changed);
}

}  // namespace guild
