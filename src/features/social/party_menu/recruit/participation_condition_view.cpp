#include "features/social/party_menu/recruit/participation_condition_view.h"

#include "app/save_data/save_data.h"
#include "app/text/number_text.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/dungeons/stages/rules/dungeon_stage.h"
#include "ui/alerts/alert_dialog.h"

namespace social {

namespace {

constexpr auto kPowerKey = app::SaveDataKey::PartyParticipationConditionCP;
constexpr auto kJobLevelKey = app::SaveDataKey::PartyParticipationConditionLv;

}  // namespace

void ParticipationConditionView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); })
                << okButton->ObserveClick().Subscribe([this](auto) { Decide(); })
                << powerToggle->ObserveOn().Subscribe([this](bool isOn) { requiredPower->SetInteractable(isOn); })
                << jobLvToggle->ObserveOn().Subscribe([this](bool isOn) { requiredJobLv->SetInteractable(isOn); });
}

void ParticipationConditionView::Setup(const RequiredStats& current) {
  const auto& saved = app::SaveData::Instance();
  powerToggle->SetOn(current.power != 0);
  jobLvToggle->SetOn(current.jobLevel != 0);
  requiredPower->SetText(std::to_string(saved.GetData(kPowerKey, current.power)));
  requiredJobLv->SetText(std::to_string(saved.GetData(kJobLevelKey, current.jobLevel)));

  yourPower->SetText(app::ToCommaString(dungeons::DungeonStage::CurrentBattlePower()));
  yourJobLv->SetText(std::to_string(character::PlayerJob::CurrentJob().Level()));
}

void ParticipationConditionView::Decide() {
  RequiredStats stats;
  const std::string objection =
      stats.Read({requiredPower->String(), powerToggle->IsOn()}, {requiredJobLv->String(), jobLvToggle->IsOn()});
  if (!objection.empty()) {
    ui::OpenOk(objection);
    return;
  }
  auto& saved = app::SaveData::Instance();
  if (stats.power != 0) saved.SetData(kPowerKey, stats.power);
  if (stats.jobLevel != 0) saved.SetData(kJobLevelKey, stats.jobLevel);
  SendResult(stats);
}

}  // namespace social
