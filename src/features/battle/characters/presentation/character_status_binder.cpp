#include "features/battle/characters/presentation/character_status_binder.h"

#include "engine/text/format.h"
#include "engine/ui/rect_transform.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/characters/presentation/character_tap_area.h"
#include "features/battle/flow/members/profile_broker.h"
#include "features/battle/hud/battle_ui_view.h"
#include "features/battle/hud/conditions/deck_condition_icon.h"
#include "features/battle/hud/status/battle_player_profile_view.h"
#include "features/battle/hud/status/player_status_view.h"
#include "features/battle/hud/sub_status/sub_status_boss_view.h"
#include "features/battle/hud/sub_status/sub_status_enemy_view.h"
#include "features/battle/hud/sub_status/sub_status_player_view.h"
#include "features/battle/stage/camera/camera_manager.h"
#include "features/battle/stage/hits/boss_hate_target_presenter.h"
#include "features/battle/stage/labels/damage_label_list_view.h"
#include "features/battle/state/rules/team_data.h"
#include "figures/presets/battle_settings.h"
#include "realtime/messages/profile.h"

namespace battle {
namespace {

// Passes a stream to a view for as long as both the character and the view exist.
template <class View>
class ViewBinding {
 public:
  ViewBinding(BattleCharacterController& controller, View& view) : owner(controller.GetModelDisposer()), view(view) {}

  template <class T, class Show>
  void On(const rx::Observable<T>& stream, Show show) const {
    owner << stream.Subscribe([view = view, show](const T& value) {
      if (view) std::invoke(show, *view, value);
    });
  }
  template <class T, class Show>
  void On(const rx::Subject<T>& subject, Show show) const {
    On(subject.Observe(), show);
  }
  template <class End>
  void OnRelease(End end) const {
    owner << [view = view, end] {
      if (view) std::invoke(end, *view);
    };
  }

 private:
  rx::CompositeDisposable& owner;
  engine::Weak<View> view;
};

template <class View>
View& ViewAt(const engine::RefList<View>& views, int index, const BattleCharacterController& controller) {
  if (index >= 0 && index < static_cast<int>(views.size())) return *views[index];
  throw engine::ArgumentOutOfRange(engine::Format("Deck {0} needs status view {1}, but the battle screen has only {2}.",
                                                  controller.GetId(), index, views.size()),
                                   "index");
}

glm::vec2 SubStatusPosition(const glm::vec3& world, const engine::RectTransform& container) {
  const glm::vec2 ratio = figures::BattleSettings::Settings().subStatusScreenRangeRatio;
  const engine::Rect screen = container.Rect();
  return engine::Rect::Between(screen.Min() * ratio, screen.Max() * ratio)
      .Clamp(CameraManager::ConvertPositionWorldToScreenLocal(world, container));
}

template <class View>
void BindTapsAndConditions(BattleCharacterController& controller, View& view) {
  controller.GetModelDisposer() << view.ObserveClick().Subscribe(
      [&controller](auto) { controller.events.touched.OnNext({}); });

  const ViewBinding binding(controller, view);
  auto icons = std::make_shared<DeckConditionIcon>(*controller.Deck());
  binding.On(icons->ObserveChanged(),
             [icons = icons.get()](View& shown, auto) { shown.SetCondition(icons->IconDatas()); });
  binding.On(icons->ObservePopup(), &View::PopCondition);
  controller.GetModelDisposer() << [icons = std::move(icons)]() mutable { icons.reset(); };
}

void BindBreakGauge(const ViewBinding<SubStatusViewEnemy>& binding, const BreakPoint& gauge) {
  binding.On(gauge.ObserveSubtruct(), [](auto& view, float ratio) { view.SetBreakPoint(ratio, false); });
  binding.On(gauge.ObserveAdd(), [](auto& view, float ratio) { view.SetBreakPoint(ratio, true); });
  binding.On(gauge.ObserveBreak(), [](auto& view, auto) { view.SetBreakState(true); });
  binding.On(gauge.ObserveReturnBreak(), [](auto& view, auto) { view.SetBreakState(false); });
  binding.On(gauge.currentRecoveryTime.Observe(), &SubStatusViewEnemy::SetCurrentRecoveryTime);
}

// A long press shows another player's profile, which the server is asked for once.
void BindProfile(BattleCharacterController& controller, const PlayerStatusView& status,
                 BattlePlayerProfileView& popup) {
  BattleDeckData& deck = *controller.Deck();
  if (deck.IsPlayer() || deck.profile.IsNever()) return;

  const ViewBinding binding(controller, popup);
  binding.On(MultiplayProfileBroker::ObserveProfile(), [&deck](auto& view, const auto& profile) {
    if (profile->id != deck.id) return;
    deck.profile.profile = profile;
    view.Show(deck);
  });
  binding.On(status.ObserveLongPress(), [&deck](auto& view, auto) {
    if (deck.profile.IsEmpty())
      MultiplayProfileBroker::RequestProfile(deck.id);
    else
      view.Show(deck);
  });
}

void BindSlot(BattleCharacterController& controller, const BattleCharacterCore& core, PlayerCharacterStatusView& slot,
              DamageReserveLabelListView& labels) {
  const BattleCharacterData& data = core.Data();
  const uint8_t index = data.deckIndex;
  if (core.Icon()) slot.SetCharacterIcon(core.Icon(), data.weapon.bgColor);
  slot.ShowCharacterIcon();

  const ViewBinding binding(controller, slot);
  binding.On(controller.Deck()->activeIndex.Observe().CombineLatest(controller.ObserveTargetSelected()),
             [index](auto& view, const auto& now) { view.EnableTargetIcon(now.first == index && now.second); });
  binding.On(data.hp.ObserveValueChanged(), [&data](auto& view, auto) { view.SetHp(data.hp); });
  binding.On(controller.events.bossTarget, [](auto& view, auto) { view.PlayBossTarget(); });
  binding.On(controller.events.reserveDamageLabel, [index, &labels](auto& view, const auto& label) {
    if (label.first == index) labels.Play(label.second, view.GetDamageLabelPosition());
  });
}

}  // namespace

CharacterStatusBinder::CharacterStatusBinder(BattleUIView& uiView, const CharacterSupplier& supplier,
                                             BossHateTargetPresenter& bossHate, BattleVariationOption option,
                                             bool isGvg)
    : uiView(uiView), supplier(supplier), bossHate(bossHate), option(option), isGvg(isGvg) {}

void CharacterStatusBinder::Bind(const ControllerPtr& controller) const {
  const BattleDeckData& deck = *controller->Deck();
  if (!deck.types.isAllyMember) return BindEnemy(*controller);
  BindToPlayerUI(*controller, StatusViewOf(*controller),
                 ViewAt(uiView.SubStatusPlayerViews(), deck.Index(), *controller));
}

// The local player has a view of their own, so the others close up.
PlayerStatusView& CharacterStatusBinder::StatusViewOf(const BattleCharacterController& ally) const {
  if (ally.IsPlayer()) return uiView.PlayerStatusView();
  const int index = ally.Deck()->Index();
  const bool isAfterPlayer = BattleDeckData::IdToIndex(supplier.PlayerCharacterId()) <= index;
  return ViewAt(uiView.PlayerOthersStatusViews(), isAfterPlayer ? index - 1 : index, ally);
}

// Bosses are counted among bosses only.
int CharacterStatusBinder::IndexInTeam(const BattleCharacterController& enemy) const {
  int index = 0;
  for (const DeckPtr& deck : supplier.GetTeam(TeamData::IdToTeamNo(enemy.GetId())).Decks()) {
    if (deck->id == enemy.GetId()) break;
    if (deck->IsBoss() || !enemy.Data().IsBoss()) ++index;
  }
  return index;
}

void CharacterStatusBinder::BindEnemy(BattleCharacterController& enemy) const {
  const int index = IndexInTeam(enemy);
  if (enemy.Data().IsBoss()) {
    BindDataToUI(enemy, uiView.StatusBossRootView().Setup(index, enemy.Data()));
    bossHate.Bind(index, enemy);
  } else if (isGvg && !enemy.Deck()->IsMonster()) {
    BindDataToUI(enemy, ViewAt(uiView.SubStatusEnemyDeckViews(), index, enemy).Setup(*enemy.Deck()));
  } else {
    BindDataToUI(enemy, ViewAt(uiView.SubStatusEnemyViews(), index, enemy).Setup(enemy.Data()));
  }
}

void CharacterStatusBinder::BindCharacterDataToUI(BattleCharacterController& controller, SubStatusView& view) const {
  CharacterTapArea::Of(uiView.UiContainer().Object()).Add(controller.weak_from_this());
  const ViewBinding binding(controller, view);
  binding.On(controller.ObserveInformationUiVisibilityChanged(), &SubStatusView::SetActive);
  binding.On(controller.ObservePlayingSkillCutIn().Skip(1), [&controller](auto& shown, bool isCutin) {
    shown.SetActive(!isCutin && controller.IsInformationUiVisible());
  });
  binding.On(controller.ObserveTargetSelected(), &SubStatusView::EnableTargetIcon);
  binding.On(controller.ObserveStatusPosition(),
             [&container = uiView.UiContainer()](auto& shown, const glm::vec3& world) {
               shown.SetPosition(SubStatusPosition(world, container));
             });
  binding.On(controller.events.fateCount, &SubStatusView::PlayFateCount);
  binding.On(controller.events.statusMessage, &SubStatusView::SetStatusMessage);
  binding.OnRelease([](SubStatusView& shown) {
    shown.SetActive(false);
    shown.Dispose();
  });

  ViewBinding(controller, uiView.DamageLabelList())
      .On(controller.events.damageLabel, [&controller](auto& labels, const DamageLabel& label) {
        const glm::vec3 spine = controller.GetLocation(figures::LocationType::EffectSpineCenter).Transform().Position();
        labels.Play(label, spine, controller.ModelParent(), controller.CharacterSize());
      });
}

void CharacterStatusBinder::BindToPlayerUI(BattleCharacterController& controller, PlayerStatusView& status,
                                           SubStatusPlayerView& subStatus) const {
  status.Setup(*controller.Deck());
  subStatus.Setup(*controller.Deck());
  if (!controller.Options().isShowUI) return;

  BindCharacterDataToUI(controller, subStatus);
  const ViewBinding floating(controller, subStatus);
  floating.On(controller.events.passiveSkillMessage, &SubStatusPlayerView::PopPassiveSkillMessage);
  floating.On(controller.events.balloonMessage, &SubStatusPlayerView::SetBalloonMessage);

  status.SetActive(true);
  const ViewBinding panel(controller, status);
  panel.OnRelease([](PlayerStatusView& shown) { shown.SetActive(false); });
  panel.On(controller.events.passiveSkillNotification, [](auto& shown, const PassiveSkillNotice& notice) {
    shown.PopPassiveSkillNotification(notice.passiveId, notice.equipmentId);
  });
  BindTapsAndConditions(controller, status);
  BindProfile(controller, status, uiView.BattlePlayerProfileView());
  for (const auto& core : controller.Characters())
    BindSlot(controller, *core, status.Slot(core->Data().deckIndex), uiView.DamageReserveLabelList());
}

void CharacterStatusBinder::BindDataToUI(BattleCharacterController& controller, SubStatusViewEnemy& view) const {
  if (!controller.Options().isShowUI) return;
  BindCharacterDataToUI(controller, view);
  BindTapsAndConditions(controller, view);

  const ViewBinding binding(controller, view);
  for (const CharacterPtr& data : controller.Deck()->characters) {
    binding.On(data->hp.ObserveValueChanged(),
               [&data = *data](auto& shown, auto) { shown.SetHp(data.deckIndex, data.hp); });
    if (data->HasBreakGauge()) BindBreakGauge(binding, data->breakPoint);
  }
  if (option.isHideEnamyNameInBattle)
    binding.On(controller.ObserveInBattleChanged(), &SubStatusViewEnemy::UpdateNameAlpha);
  binding.On(controller.ObserveSkillCastStart(), [](auto& shown, const CastSkill& cast) {
    shown.SetCastSkill(cast.data->name, cast.time, cast.data->isSubDamage, cast.data->castEffectType);
  });
  binding.On(controller.ObserveSkillCastExit(), [](auto& shown, auto) { shown.ResetCastSkill(); });
}

}  // namespace battle
