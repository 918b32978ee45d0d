#include "features/battle/sequence/battle_variation.h"

#include "features/battle/characters/presentation/battle_arena_presenter.h"
#include "features/battle/commands/buttons/player_command_view_controller.h"
#include "features/battle/flow/rules/hero_charge_model.h"
#include "features/battle/flow/variations/battle_variations.h"
#include "features/battle/flow/variations/hero_charge_interactor.h"
#include "features/battle/hud/battle_ui_view.h"
#include "features/battle/hud/options/battle_option_view.h"
#include "features/battle/hud/ranking/damage_ranking_view.h"
#include "features/battle/hud/sub_status/battle_arena_ui_view.h"
#include "features/battle/sequence/battle_setup.h"
#include "features/battle/stage/clock/battle_time_presenters.h"
#include "features/battle/stage/clock/battle_time_views.h"
#include "features/battle/stage/variations/battle_field_gimick_status_view.h"
#include "features/battle/stage/variations/battle_field_mark_presenter.h"
#include "features/battle/stage/variations/battle_hero_presenter.h"
#include "features/battle/stage/variations/battle_hero_ui_view.h"
#include "features/battle/stage/variations/battle_treasure_presenter.h"
#include "features/battle/stage/variations/battle_treasure_ui_view.h"
#include "master/master_util.h"
#include "master/queries/dungeons.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "proto/enum_battle.pb.h"

namespace battle {

using master::MasterUtil;
using proto::ContentsType;

template <class T, class... Arguments>
T& BattleVariation::Own(Arguments&&... arguments) {
  const auto part = std::make_shared<T>(std::forward<Arguments>(arguments)...);
  parts.push_back(part);
  return *part;
}

BattleVariation::BattleVariation(const BattleSetup& setup, BattleUIView& uiView, const InputInteractable& input,
                                 const CharacterStatusBinder& statusBinder) {
  BattleFieldData& field = *setup.field;
  presenter = &Own<BattleVariationUI>();
  ConfigureClock(setup, uiView);
  switch (master::FindContents(*field.Stage().master)->type()) {
    case ContentsType::BattleField:
      ConfigureBattlefield(field, uiView);
      break;
    case ContentsType::Treasure:
      ConfigureTreasure(field, uiView);
      break;
    case ContentsType::Hero:
      ConfigureHero(field.Stage().areaId, uiView, input);
      break;
    case ContentsType::GuildDungeon:
    case ContentsType::HolyBeast:
    case ContentsType::Gods:
      Own<RaidVariation>(field.EnemyTeam(), *uiView.damageRankingView);
      break;
    case ContentsType::Fortress:
      ConfigureGvg(setup, uiView);
      break;
    case ContentsType::Arena:
      presenter = &Own<BattleArenaPresenter>(*uiView.battleArenaUIView, statusBinder);
      uiView.playerCommandViewController->HidePotion();
      break;
    case ContentsType::Demo:
      uiView.optionView->SetAllButtonsInteractable(false);
      uiView.playerCommandViewController->HidePotion();
      break;
    default:
      break;
  }
}

BattleVariation::~BattleVariation() {
  subscriptions.Dispose();
  while (!parts.empty()) parts.pop_back();
}

void BattleVariation::ConfigureClock(const BattleSetup& setup, BattleUIView& uiView) {
  BattleFieldData& field = *setup.field;
  const auto contents = master::FindContents(*field.Stage().master);
  const auto limit = static_cast<float>(contents->battle_time_limit());
  const auto countDownOn = [&](BattleBasicTimeLimitView& view) {
    subscriptions << BattleTimeLimitUIPresenter::CreateFromLimitTime(view, limit, field);
  };
  switch (contents->type()) {
    case ContentsType::BattleField:
    case ContentsType::Demo:
      return;
    case ContentsType::GuildDungeon:
    case ContentsType::HolyBeast:
    case ContentsType::Gods:
    case ContentsType::Fortress:
    case ContentsType::Island:
      subscriptions << BattleTimeLimitUIPresenter::CreateFromCloseTs(*uiView.battleTimeLimitView,
                                                                     setup.args->response->closeTs);
      return;
    case ContentsType::TowerExTimeAttack:
      subscriptions << BattleTimeElapsedUIPresenter::CreateFromTotalTime(*uiView.battleTimeElapsedView, field);
      return;
    case ContentsType::Arena:
      return countDownOn(uiView.battleArenaUIView->GetTimeLimitView());
    case ContentsType::Treasure:
    case ContentsType::Hero:
      return countDownOn(*uiView.battleTimeLimitView);
    default:
      if (limit != 0) countDownOn(*uiView.battleTimeLimitView);
  }
}

void BattleVariation::ConfigureBattlefield(BattleFieldData& field, BattleUIView& uiView) {
  constexpr int kWavesInRound = 3;
  const auto config = master::EquipmentDungeonConfigMaster::FindByDifficulty(field.Stage().difficulty);
  auto& marks =
      Own<BattleFieldMarkPresenter>(*uiView.battleFieldGimickStatusView, field, kWavesInRound, config->round_time());
  subscriptions << BattleFieldBattleBroker::ObservableStatusSync().Subscribe(
      [&marks](float elapsed) { marks.SetMidwayStartView(elapsed); });
  presenter = &marks;
}

void BattleVariation::ConfigureTreasure(BattleFieldData& field, BattleUIView& uiView) {
  auto& treasure =
      Own<BattleTreasurePresenter>(*uiView.battleTreasureUIView, BattleTreasurePresenter::ClearRanks(), field);
  subscriptions << TreasureBattleBroker::ObservableStatusSync().Subscribe(
      [&treasure](const auto& status) { treasure.SetTreasureBattleStatus(*status); });
  presenter = &treasure;
}

void BattleVariation::ConfigureHero(uint32_t areaId, BattleUIView& uiView, const InputInteractable& input) {
  const auto constant = [](const char* key) { return MasterUtil::GetConstantValue<uint32_t>(key); };
  auto& model = Own<HeroChargeModel>(areaId, constant("hero_charge_limit"),
                                     std::vector{constant("hero_charge_price_1"), constant("hero_charge_price_2")});
  auto& hero = Own<BattleHeroPresenter>(*uiView.battleHeroUIView, model);
  Own<HeroChargeInteractor>(input, model, hero);
  presenter = &hero;
}

void BattleVariation::ConfigureGvg(const BattleSetup& setup, BattleUIView& uiView) {
  uiView.optionView->SetActiveMenu(false);
  Own<GvgVariation>(std::vector<const TeamData*>{&setup.field->AllyTeam(), &setup.field->EnemyTeam()}, setup.warEnd,
                    *uiView.damageRankingView);
}

}  // namespace battle
