#include "features/guild/castle/dialogs/facility_detail_dialog.h"

#include "app/currency.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/rx/time.h"
#include "engine/ui/canvas.h"
#include "engine/ui/slider.h"
#include "engine/ui/theme.h"
#include "features/guild/castle/facility/facility_status_view.h"
#include "features/guild/castle/facility/guild_castle_material_view.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "master/master_cache.h"
#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"
#include "pmaster/guild.pb.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/buttons/buttons.h"
#include "ui/dialogs/open_closable.h"
#include "ui/texts/time_utils.h"

namespace guild {

using app::Term;
using engine::Task;

Task<FacilityResult> GuildCastleFacilityDetailDialogView::Ask(Castle castle, Facility facility) {
  return ui::AskClosable<GuildCastleFacilityDetailDialogView>([=](auto& view) { view.Setup(castle, facility); });
}

GuildCastleFacilityDetailDialogView::GuildCastleFacilityDetailDialogView() = default;
GuildCastleFacilityDetailDialogView::~GuildCastleFacilityDetailDialogView() = default;

void GuildCastleFacilityDetailDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(FacilityResult::Closed); });
  buttonLvUp->SetCurrencyType(static_cast<uint32_t>(app::Currency::Dodo));
  RunOn(buttonLvUp->ObserveClick(), [this] { return TapButtonLvup(); });
  RunOn(buttonLvUpShortcut->ObserveClick(), [this] { return TapButtonShortcut(); });
}

void GuildCastleFacilityDetailDialogView::Setup(Castle castle, Facility facility) {
  this->castle = std::move(castle);
  this->facility = facility;
  Refresh();
  // Another leader may build meanwhile.
  subscriptions << rx::Interval(0.2).Subscribe([this](auto) { Refresh(); });
}

void GuildCastleFacilityDetailDialogView::Refresh() {
  level = castle->GetFacilityLv(facility);
  const uint32_t max = GuildCastle::GetFacilityMaxlv(facility);
  const uint32_t release = castle->GetReleaseFacilityLv(facility);
  const bool canGrow = release == 0 && master::MasterCache::GetGuildFacilityLv(facility, level + 1);
  canGrow ? status->ShowNextLevel(facility, level) : status->ShowLevel(facility, level);
  maxLv->SetText(Term("Guild/FacilityMaxLevel", max));

  const bool isCapped = canGrow && level >= castle->GetLevelCap(facility);
  textLockLvInfomation->Object().SetActive(release != 0 || isCapped);
  if (release != 0) textLockLvInfomation->SetText(Term("Guild/FacilityReleaseInfo", release));
  if (isCapped) {
    textLockLvInfomation->SetText(facility == proto::GuildFacilityType::Obelisk
                                      ? Term("Guild/BuildOpeningInfoObelisk", level + 1)
                                      : Term("Guild/BuildOpeningInfo"));
  }
  control->SetAlpha(canGrow ? 1 : 0.4f);
  control->SetInteractable(canGrow);
  buttonLvUp->SetInteractable(canGrow && !isCapped);
  canGrow ? ShowCosts() : HideCosts();

  const bool isBuilding = castle->IsBuilding(facility);
  rootBuilding->SetActive(isBuilding);
  rootTimeRequired->SetActive(canGrow && !isBuilding);
  buttonLvUp->Object().SetActive(!isBuilding);
  buttonLvUpShortcut->Object().SetActive(isBuilding);
  if (isBuilding) ShowRemainingTime();
}

void GuildCastleFacilityDetailDialogView::ShowCosts() {
  const auto next = master::MasterCache::GetGuildFacilityLv(facility, level + 1);
  const pmisc::Guild& guild = castle->Guild();
  materialWood->SetNeedLv(next->wood_quantity(), guild.wood());
  materialStone->SetNeedLv(next->stone_quantity(), guild.stone());
  materialMetal->SetNeedLv(next->iron_quantity(), guild.iron());
  materialCrystal->SetNeedLv(next->crystal_quantity(), guild.crystal());
  textTimeRequired->SetText(ui::TimeUtils::RemainingTimeToText(next->build_time()));
  buttonLvUp->SetPriceText(app::ToCommaString(next->required_dodo()));
  buttonLvUp->SetTextColor(engine::ThemeColor(guild.dodo() < next->required_dodo() ? "bad" : "text"));
}

void GuildCastleFacilityDetailDialogView::HideCosts() {
  for (const auto* material : {&materialWood, &materialStone, &materialMetal, &materialCrystal})
    (*material)->HideQuantity();
  buttonLvUp->SetPriceText("-");
}

void GuildCastleFacilityDetailDialogView::ShowRemainingTime() {
  const double seconds = castle->RemainingBuildSeconds(facility).value_or(0);
  buttonLvUpShortcut->SetInteractable(seconds > 0);
  textRemainingTime->SetText(ui::TimeUtils::RemainingTimeToText(static_cast<uint32_t>(seconds)));
  sliderRemainingTime->SetValue(castle->BuildProgress(facility));
}

Task<> GuildCastleFacilityDetailDialogView::TapButtonLvup() {
  if (const char* const fault = castle->FindLevelUpFault(facility, GuildUtils::OwnRole()))
    co_return co_await ui::Inform(Term(fault));
  const uint32_t asked = level;
  if (!co_await ui::Confirm(Term("Guild/CastleConfirmFacilityLvup", GuildCastle::GetFacilityName(facility)))) co_return;
  // Another leader may have finished that level meanwhile, and the next one costs more.
  if (level != asked) co_return co_await ui::Inform(Term("Guild/CastleFacilityLvupError"));
  const auto reply = co_await net::GuildFacilityApi::LevelUpStartAsync(facility);
  if (net::ApiErrorCode::Get(reply->error()) != net::ApiErrorCode::None)
    co_await ui::Inform(Term("Guild/CastleFacilityLvupError"));
  SendResult(FacilityResult::Changed);
}

Task<> GuildCastleFacilityDetailDialogView::TapButtonShortcut() {
  if (!GuildUtils::May(GuildRight::BuildCastle))
    co_return co_await ui::Inform(Term("Guild/CastleFacilityLvupErrorPermission"));
  SendResult(FacilityResult::Rush);
}

}  // namespace guild
