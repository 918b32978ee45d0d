/*
 * Fills one character's slot from battle data and keeps its gauge, frame and size up to date.
 * Setup or SetupBlank first decides whether the slot is blank; SetActive reads that flag, so it
 * has to be called after them. The active character, a reserved switch and the targeting by a boss
 * all change the frame through ShowFrame, which works it out again from the stored state.
 * LateUpdate handles what takes time: the change of scale and the countdown of the boss colour.
 */
#include "features/battle/hud/status/player_character_status_view.h"

#include "app/settings/configurations.h"
#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "engine/log.h"
#include "engine/ui/theme.h"
#include "features/battle/state/rules/battle_character_data.h"
#include "ui/buttons/long_press.h"

namespace battle {

void PlayerCharacterStatusView::Setup(const BattleCharacterData& data) {
  isBlank = false;
  if (playerName) playerName->SetText(data.characterName);
  if (jobLevel) jobLevel->SetText(app::Term("Battle/LabelLevel", data.level));
  ShowJob(data);
  hpGauge->SetRatio(data.hp.DisplayRatio(), true);
  UpdateThinner(data.hp.IsDisplayEmpty());
  damageReaction->Initialize();
  raceIcon->SetRace(data.types.race, true);
  awakeningFrame->Setup(data.awakeningLevel);
  bossTargetEffect->SetActive(false);
  isEnableBossTargetingEffect = app::IsSwitchedOn(app::SaveDataKey::ConfigurationsBattleBossTargetingEffect);
}

void PlayerCharacterStatusView::ShowJob(const BattleCharacterData& data) {
  // Job id 0 is accepted only for raid characters and monsters, whose icon is then hidden. For
  // others the error is logged and the icon keeps its earlier state.
  if (data.jobId == 0 && !data.IsRaid() && !data.IsMonster()) return engine::LogError("Invalid job character.");
  jobIcon->Object().SetActive(data.jobId != 0);
  if (data.jobId != 0) jobIcon->SetSprite(assets::ResourceContext::Instance().JobIcon(data.jobId));
}

void PlayerCharacterStatusView::SetupBlank() {
  isBlank = true;
  jobIcon->Object().SetActive(false);
  hpGauge->SetRatio(0, true);
  UpdateThinner(true);
  raceIcon->SetBlank();
  HideCharacterIcon();
  SetCurrentCharacter(false);
}

void PlayerCharacterStatusView::SetActive(bool active) { Object().SetActive(active && (!isBlank || isShowEvenBlank)); }

void PlayerCharacterStatusView::SetCharacterIcon(engine::TexturePtr texture, const engine::Color& background) {
  characterIcon->SetTexture(std::move(texture));
  characterBg->SetColor(background);
  ShowCharacterIcon();
}

void PlayerCharacterStatusView::SetHp(const Life& life) {
  // The gauge still holds the earlier ratio here, so the comparison has to come before SetRatio. A
  // drop from 0.8 to 0.5 sets the reaction; healing or an unchanged ratio does not.
  if (hpGauge->GetRatio() > life.DisplayRatio()) damageReaction->Set();
  hpGauge->SetRatio(life.DisplayRatio(), false);
  UpdateThinner(life.IsDisplayEmpty());
}

void PlayerCharacterStatusView::EnableTargetIcon(bool active) {
  targetIcon->SetActive(active);
  if (active) targetIcon->Restart();
}

void PlayerCharacterStatusView::PlayBossTarget() {
  if (!isEnableBossTargetingEffect) {
    // With the effect switched off, the frame colour replaces it for bossTargetDuration seconds.
    // The time is set before ShowFrame because ShowFrame picks the colour from it.
    bossTargetTime = bossTargetDuration;
    ShowFrame();
  } else if (isCurrent) {
    bossTargetEffect->Restart();
  }
}

void PlayerCharacterStatusView::SetCurrentCharacter(bool value) {
  isCurrent = value;
  ShowFrame();
}

void PlayerCharacterStatusView::SetSwitch(bool value) {
  isSwitch = value;
  ShowFrame();
}

void PlayerCharacterStatusView::ShowFrame() {
  frameImage->Object().SetActive(isSwitch || isCurrent);
  // A reserved switch takes priority over the boss colour, which takes priority over the normal
  // one.
  frameImage->SetColor(engine::ThemeColor(isSwitch ? "attributeWater" : bossTargetTime > 0 ? "bad" : "heading"));
}

void PlayerCharacterStatusView::LateUpdate() {
  // Animates a switch: the active character's slot grows, and the others shrink.
  constexpr float kReserveScale = 0.95f;
  const float wanted = isCurrent ? 1 : kReserveScale;
  if (scale != wanted) {
    // The clamp limits the step without passing the target. With steps of 0.016, the way from 1 to
    // 0.95 takes four frames, the last one shorter.
    scale += std::clamp(wanted - scale, -BattleUiSeconds(), BattleUiSeconds());
    SetScale(scale);
  }

  if (bossTargetTime <= 0) return;
  bossTargetTime -= FrameSeconds();
  // Redraws once, in the frame where the countdown runs out; otherwise the boss colour would stay
  // until the next change of state.
  if (bossTargetTime <= 0) ShowFrame();
}

rx::Observable<rx::Unit> PlayerCharacterStatusView::ObserveClick() const {
  // isCurrent is read when a click arrives, so one subscription stays valid while the active
  // character changes.
  return button->ObserveClick().Where([this](auto) { return isCurrent; });
}

rx::Observable<rx::Unit> PlayerCharacterStatusView::ObserveLongPress() const {
  return ui::OnLongPressAsObservable(*button).Where([](bool isHeld) { return isHeld; }).AsUnit();
}

}  // namespace battle
