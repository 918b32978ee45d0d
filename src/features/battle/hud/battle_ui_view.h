// The battle screen. It has all views, slides the menus in and out, and plays the banners. It has a canvas of its own:
// `Build<BattleUIView>()`.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace engine {
class Button;
class RectTransform;
}  // namespace engine

namespace ui {
class GeneralMessageView;
}

namespace common {
class DeviceStatus;
}

namespace social {
class SimpleChat;
}

namespace battle {

class AppearBossNameView;
class BattleAdvView;
class BattleArenaUIView;
class BattleBasicTimeLimitView;
class BattleDeckData;
class BattleFailureView;
class BattleFieldGimickStatusView;
class BattleHeroUIView;
class BattleOptionView;
class BattlePlayerProfileView;
class BattleStageInfoView;
class BattleTimeElapsedView;
class BattleTreasureUIView;
class DamageLabelListView;
class DamageRankingView;
class DamageReserveLabelListView;
class EntryStageNameView;
class FadingText;
class IntrudeMessageView;
class MenuTween;
class PartyBonusView;
class PlayerCommandViewController;
class PlayerStatusView;
class PossessionView;
class PotionMenuViewController;
class ScreenFadeView;
class ScreenFlashView;
class StatusBossRootView;
class SubStatusEnemyDeckView;
class SubStatusEnemyView;
class SubStatusPlayerView;

class BattleUIView : public engine::Component {
 public:
  BattleUIView();
  ~BattleUIView() override;

  // The area of the whole screen, with its origin in the middle. Sub-status views are placed in it.
  engine::RectTransform& UiContainer() const;

  // `dt` is in seconds of battle logic.
  void UpdateGauges(float dt);

  // Shows the two buttons of a repeat run while `isActive` is true. They are hidden before this call.
  void BindBattleAround(const rx::Observable<bool>& isActive, std::function<void()> openDialog,
                        std::function<void()> enterLowBatteryMode);
  void SetLowBatteryMode(bool enable);

  // The device status is hidden before this call.
  void ShowDeviceStatus();
  void ShowChat();
  void ShowProfile(const BattleDeckData& deck);  // waits for the profile to arrive

  // Ignored if the menus are in that state already, unless `isForce` is true.
  engine::Task<> PlayMenuObjectsAnimation(bool isEnter, bool isForce = false);
  void SkipMenuObjectsAnimation(bool isEnter, bool isForce = false);
  void HideMenu();

  // The following functions slide the menus in, then play a banner.
  engine::Task<> PlayArenaStart();
  engine::Task<> PlayStartWave();
  engine::Task<> PlayNextWave();
  engine::Task<> PlayStartEventWave();
  engine::Task<> PlayNextEventWave();
  engine::Task<> PlayStartRareWave();
  engine::Task<> PlayNextRareWave();

  engine::Task<> PlayVictory();  // doesn't move the menus
  engine::Task<> PlayDefeat();

  // ---- its views

  engine::Ref<PlayerStatusView> playerStatusView{this, "playerStatusView"};
  engine::RefList<PlayerStatusView> playerOthersStatusViews{this, "playerOthersStatusViews", 7};
  engine::RefList<SubStatusPlayerView> subStatusPlayerViews{this, "subStatusPlayerViews", 8};
  engine::RefList<SubStatusEnemyView> subStatusEnemyViews{this, "subStatusEnemyViews", 9};
  engine::RefList<SubStatusEnemyDeckView> subStatusEnemyDeckViews{this, "subStatusEnemyDeckViews", 8, engine::Optional};
  engine::Ref<StatusBossRootView> statusBossRootView{this, "statusBossRootView"};
  engine::Ref<BattleOptionView> optionView{this, "optionView"};
  engine::Ref<BattleStageInfoView> stageInfo{this, "stageInfo"};
  engine::Ref<BattleAdvView> battleAdvView{this, "battleAdvView"};
  engine::Ref<EntryStageNameView> entryStageNameView{this, "entryStageNameView"};
  engine::Ref<AppearBossNameView> appearBossNameView{this, "appearBossNameView"};
  engine::Ref<BattleFailureView> battleFailureView{this, "battleFailureView"};
  engine::Ref<PartyBonusView> partyBonusView{this, "partyBonusView"};
  engine::Ref<ui::GeneralMessageView> waitForOtherPlayers{this, "waitForOtherPlayers"};
  engine::Ref<IntrudeMessageView> intrudeMessageView{this, "intrudeMessageView"};
  engine::Ref<DamageRankingView> damageRankingView{this, "damageRankingView"};
  engine::Ref<PlayerCommandViewController> playerCommandViewController{this, "playerCommandViewController"};
  engine::Ref<PotionMenuViewController> potionMenuViewController{this, "potionMenuViewController"};
  engine::Ref<PossessionView> possessionView{this, "possessionView"};
  engine::Ref<DamageLabelListView> damageLabelList{this, "damageLabelList"};
  engine::Ref<DamageReserveLabelListView> damageReserveLabelList{this, "damageReserveLabelList"};
  engine::Ref<ScreenFadeView> screenFade{this, "screenFade"};
  engine::Ref<ScreenFlashView> screenFlash{this, "screenFlash"};
  engine::Ref<BattleBasicTimeLimitView> battleTimeLimitView{this, "battleTimeLimitView"};
  engine::Ref<BattleTimeElapsedView> battleTimeElapsedView{this, "battleTimeElapsedView"};
  engine::Ref<BattleHeroUIView> battleHeroUIView{this, "battleHeroUIView"};
  engine::Ref<BattleTreasureUIView> battleTreasureUIView{this, "battleTreasureUIView"};
  engine::Ref<BattleFieldGimickStatusView> battleFieldGimickStatusView{this, "battleFieldGimickStatusView"};
  engine::Ref<BattleArenaUIView> battleArenaUIView{this, "battleArenaUIView", engine::Optional};

 private:
  void Attached(bool isCopy) override;
  void Created() override;
  void Started() override;
  engine::Task<> PlayWaveBanner(std::string text, const char* color);
  engine::Task<> PlayBanner(FadingText& banner, std::string text, const char* color);

  engine::RefList<MenuTween> menuTweens{this, "menuTweens", 2};
  engine::Ref<FadingText> waveBanner{this, "waveBanner"};
  engine::Ref<FadingText> victoryEffect{this, "victoryEffect"};
  engine::Ref<engine::Button> battleAroundButton{this, "battleAroundButton"};
  engine::Ref<engine::Button> lowBatteryButton{this, "lowBatteryButton"};
  engine::Ref<common::DeviceStatus> deviceStatus{this, "deviceStatus"};
  engine::Ref<social::SimpleChat> simpleChat{this, "simpleChat"};
  // Created when it is first shown, because it is large and rarely used.
  engine::Weak<BattlePlayerProfileView> profile;
  bool isEnterMenuObjectAnimation = false;
};

}  // namespace battle
