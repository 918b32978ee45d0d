#include "features/goals/missions/list/mission_list_node_view.h"

#include "app/clock/app_date_time.h"
#include "app/currency.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "features/goals/missions/rules/guild_mission_data.h"
#include "features/goals/missions/rules/mission_kinds.h"
#include "features/goals/missions/rules/mission_lists.h"

namespace goals {

using app::Term;

namespace {

void ShowIf(engine::Component& part, bool isShown) { part.Object().SetActive(isShown); }

bool IsJobExp(const common::Bonus& bonus) { return bonus.type == common::BonusType::JobExp; }

}  // namespace

void MissionListNodeView::Created() {
  const std::pair<engine::Button*, MissionCommand::Kind> buttons[] = {
      {&*receiveBtn, MissionCommand::Receive},   {&*moveBtn, MissionCommand::Go},
      {&*watchAdsButton, MissionCommand::Watch}, {&*acceptBtn, MissionCommand::Accept},
      {&*cancelBtn, MissionCommand::Cancel},     {&*quickClearBtn, MissionCommand::ClearNow},
      {&*openListBtn, MissionCommand::OpenList}};
  for (const auto& [button, kind] : buttons) {
    subscriptions << button->ObserveClick().Subscribe([this, kind](auto) {
      if (onCommand) onCommand({kind, mission});
    });
  }
  rewardsView->OpenDetailsOnTap();
}

void MissionListNodeView::Set(MissionPtr value) {
  mission = std::move(value);
  selectedRoot->SetActive(mission != nullptr);
  ShowIf(*openListBtn, !mission);
  if (!mission) return;

  nameText->SetText(mission->GetTitle());
  descriptionText->SetText(mission->GetDescription());
  noteText->SetText({});
  ShowProgress();
  ShowRewards();
  ShowButtons();
  if (const auto* event = dynamic_cast<const EventMissionData*>(mission.get())) ShowEvent(*event);
  if (const auto* offer = dynamic_cast<const AdvertisingMissionData*>(mission.get())) ShowAdvertising(*offer);
  if (const auto* guild = dynamic_cast<const GuildMissionData*>(mission.get())) ShowGuild(*guild);
  if (const auto* season = dynamic_cast<const SeasonPassMissionData*>(mission.get())) {
    expText->SetText(Term("Mission/SeasonExp", season->GetSeasonExp()));
    // The player receives the reward on the season pass instead.
    clearObj->SetActive(season->GetStatus() != MissionStatus::Progress);
    HideReceive();
  }
  ShowIf(*noteText, !noteText->String().empty());
  ShowIf(*expText, !expText->String().empty());
}

void MissionListNodeView::ShowProgress() {
  const uint32_t current = mission->GetCurrentValue(), target = mission->GetTypeValue();
  const bool lacksTime = mission->ProgressDirection() == MissionProgressDirection::Reverse && current == 0;
  valueText->SetText(lacksTime ? Term("Mission/NoValueOf", target) : Term("Mission/ValueOf", current, target));
  progressRow->SetActive(target != 0);
  gaugeObj->SetActive(mission->IsShowGauge());
  gauge->SetFillAmount(target == 0 ? 1 : float(current) / float(target));
}

void MissionListNodeView::ShowRewards() {
  const auto* const shared = dynamic_cast<const GuildSharedMissionData*>(mission.get());
  auto bonuses = (shared ? shared->GetAllGuildMissionRewards() : mission->GetMissionRewards()).bonusList;
  const auto exp = std::ranges::find_if(bonuses, IsJobExp);
  expText->SetText(exp == bonuses.end() ? std::string() : Term("Mission/Exp", exp->quantity));
  std::erase_if(bonuses, IsJobExp);
  rewardsView->SetBonuses(bonuses);
  boostIcon->SetActive(mission->IsBoosted());
}

void MissionListNodeView::ShowButtons() {
  const MissionStatus status = mission->GetStatus();
  const bool canGo = status == MissionStatus::Progress && mission->IsOwner() && !mission->LinkTarget().empty();
  ShowIf(*receiveBtn, mission->IsComplete() && mission->IsOwner());
  choices->SetActive(true);
  ShowIf(*moveBtn, canGo);
  progressObj->SetActive(status == MissionStatus::Progress && !canGo);
  clearObj->SetActive(status == MissionStatus::Received);
  ShowIf(*acceptBtn, status == MissionStatus::Init);
  acceptBtn->SetInteractable(mission->CanAccept());
  ShowIf(*watchAdsButton, false);
  ShowIf(*cancelBtn, false);
  ShowIf(*quickClearBtn, false);
}

// Hides the button for missions whose reward is received elsewhere.
void MissionListNodeView::HideReceive() {
  ShowIf(*receiveBtn, false);
  choices->SetActive(moveBtn->Object().IsActive() || progressObj->IsActive() || clearObj->IsActive());
}

void MissionListNodeView::ShowEvent(const EventMissionData& event) {
  const int days = (event.GetCloseDate() - app::AppDateTime::Now()).Days();
  const std::string remaining =
      days < 1 ? Term("Mission/LabelEventMissionNearingTheEnd") : Term("Mission/LabelEventMissionRemainingDays", days);
  const auto step = EventMissionPage::Of(event.Master());
  noteText->SetText(Term("Mission/EventStep", step.page, step.total, remaining));
}

void MissionListNodeView::ShowAdvertising(const AdvertisingMissionData& offer) {
  const auto& slot = offer.GetAdvertisement();
  clearObj->SetActive(false);
  HideReceive();
  ShowIf(*watchAdsButton, true);
  watchAdsButton->SetInteractable(offer.IsComplete());
  watchAdsButton->SetCurrencyType(static_cast<uint32_t>(app::Currency::WatchAds));
  watchAdsButton->SetPriceText(Term("WatchAdsRremainingTimes", slot.GetCurrentCount(), slot.GetMaxCount()));
}

void MissionListNodeView::ShowGuild(const GuildMissionData& guild) {
  const bool isInProgress = guild.GetStatus() == MissionStatus::Progress;
  expText->SetText(guild.GuildExp() == 0 ? std::string() : Term("Mission/GuildExp", guild.GuildExp()));
  ShowIf(*cancelBtn, isInProgress && guild.IsOwner());
  ShowClearNow(guild);

  const std::string& name = guild.GetClearedUserName();
  if (guild.GetStatus() == MissionStatus::Init && !guild.CanAccept()) noteText->SetText(Term("Mission/NoMoreToAccept"));
  if (guild.IsOwner() || name.empty()) return;
  noteText->SetText(isInProgress ? Term("Mission/LabelGuildMissionProgress", name)
                                 : Term("Mission/LabelGuildMissionDone", name));
}

void MissionListNodeView::ShowClearNow(const GuildMissionData& guild) {
  const bool isHeld = guild.IsOwner() && guild.GetStatus() == MissionStatus::Progress;
  if (const auto* const shared = dynamic_cast<const GuildSharedMissionData*>(&guild)) {
    ShowIf(*quickClearBtn, isHeld || guild.GetStatus() == MissionStatus::Init);
    quickClearBtn->SetInteractable(shared->HasEnoughtCost());
    quickClearBtn->SetCurrencyType(static_cast<uint32_t>(app::Currency::GuildSandStar));
    quickClearBtn->SetPriceText(Term("Mission/LabelClearNow", shared->GetForceClearCost()));
  } else if (const auto* const personal = dynamic_cast<const GuildPersonMissionData*>(&guild)) {
    ShowIf(*quickClearBtn, isHeld);
    quickClearBtn->SetInteractable(personal->CanPaySkip());
    quickClearBtn->SetCurrencyType(static_cast<uint32_t>(app::Currency::GuildSandStar));
    quickClearBtn->SetPriceText(Term("Mission/LabelClearNow", personal->GetSkipQuantity()));
  }
}

}  // namespace goals
