/*
 * Runs the arena's main screen. StartAsync fetches the season, builds the models from it,
 * subscribes the views to them and connects the buttons; from then on clicks start the flows for
 * ranking, profiles, rewards, team and battles. The order in StartAsync counts, since the ranking
 * model needs the season and the subscriptions need both models and the reward list. The latest
 * ranking and team power are kept from their streams for the choice of a rival. When the player
 * leaves through a profile, the scene's argument keeps what to reopen.
 */
#include "features/dungeons/arena/screen/dungeon_arena_root_behaviour.h"

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/job_deck_queries.h"
#include "audio/bgm_helper.h"
#include "audio/se_helper.h"
#include "engine/rx/sources.h"
#include "engine/scene/build.h"
#include "features/battle/entry/battle_entry_interactor.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/rewards/dialogs/combat_power_detail_dialog_view.h"
#include "features/common/rewards/item_get.h"
#include "features/common/unlocks/content_transition.h"
#include "features/dungeons/arena/players/dungeon_arena_battle_history_dialog.h"
#include "features/dungeons/arena/ranks/dungeon_arena_rank_dialog.h"
#include "features/dungeons/arena/rewards/dungeon_arena_daily_reward_dialog.h"
#include "features/items/equipment/boosts/equipment_boost_dialogs.h"
#include "features/social/profiles/player_profile_dialog_events.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "master/master_util.h"
#include "net/errors/api_error_code.h"
#include "net/errors/proto_error.h"
#include "pmaster/contents.pb.h"
#include "proto/enum_battle.pb.h"
#include "scene/args/economy_args.h"
#include "scene/navigation/scene.h"
#include "scene/tutorials/tutorial_context.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"

namespace dungeons {

using app::StoredContext;
using app::Term;

engine::Task<> DungeonArenaRootBehaviour::StartAsync(scene::Scene& scene) {
  common::HeaderMenuPresenter::Connect(
      scene, *header, {.title = Term("Dungeon/Arena"), .help = proto::FunctionalTutorialID::DungeonArena});
  arg = scene.GetOrMakeArg<DungeonArenaArgs>();
  scene.SetArg(arg);
  // Takes what the last visit left and empties the argument in one step, so that it is reopened
  // once. The scene holds the same object, which OpenProfile fills again if the player leaves from
  // there.
  const auto reopened = std::exchange(*arg, {});

  model = std::make_unique<DungeonArenaModel>();
  // The contents, the stage, the ranking model and the season's texts below depend on this answer.
  co_await model->GetArenaSeason();
  if (const auto contents = model->ArenaContents()) audio::BgmHelper::PlayById(contents->bgm_id());
  if (const auto stage = model->ArenaStage()) {
    const auto entry = std::make_shared<battle::ArenaBattleEntryInteractor>();
    entry->SelectStage({&*stage});
    // This member is weak. Without a stage it stays empty, and Fight then does nothing.
    battleEntry = entry;
    // The function does nothing when called; its capture keeps the entry alive until the scene
    // drops its subscriptions.
    scene.Subscriptions() << [entry] {};  // ends before the scene's assets are released
  }
  rankingModel = std::make_unique<DungeonArenaRankingModel>(*model->ArenaSeason());
  try {
    co_await rankingModel->GetTopRankingData();
  } catch (const engine::Cancelled&) {
    // The arena also opens without its ranking.
  }

  // Needed before ShowModels, whose handler for the user data dereferences the list. In the same
  // way the character view has to exist before ShowTeam.
  dailyRewards = std::make_shared<const DungeonArenaDailyRewardList>(DungeonArenaDailyRewardModel::CreateList());
  characterView = engine::Build<DungeonArenaCharacterView>();
  ShowModels();
  ShowTeam();
  ConnectButtons();
  rankingView->Setup(*rankingModel);
  rankingView->Object().SetActive(false);
  // Both can be set, when the profile was opened from the ranking page. Setup has to come before
  // this, as OpenRanking loads through the model given there.
  if (reopened.ranking) OpenRanking(*reopened.ranking);
  if (reopened.profile) Run(OpenProfile(*reopened.profile));
  scene.Run(Arrive());
}

void DungeonArenaRootBehaviour::ShowModels() {
  const DungeonBoostContent boost(proto::BoostSourceMain::ArenaDailyReward);
  subscriptions << boost.IsBoostObservable().Subscribe([this](bool is) { topView->SetDailyRewardBoostIcon(is); });
  // The badge is judged anew with each emission, together with the points on display, so the two
  // rest on the same record.
  subscriptions << model->ObserveUserData().Subscribe([this](const DungeonArenaUserData& player) {
    topView->SetUserData(player);
    topView->SetDailyRewardBadge(DungeonArenaDailyRewardModel::IsReceivable(*dailyRewards, player));
  });
  subscriptions << rankingModel->ObserveMyRanking().Subscribe([this](const auto& mine) {
    // Kept as well as shown, because OpenRivalSelect passes the order on.
    myRanking = mine;
    topView->SetRanking(mine);
  });
  subscriptions << rankingModel->ObserveTopRankerList().Subscribe(
      [this](const auto& rankers) { topView->SetRankers(rankers); });
  // Held in a member so that the source of the power lives on after this method.
  teamParameter = character::ObservableParameterFactory::CreateByTotal(/*isJobDeckArena=*/true);
  subscriptions << teamParameter->ObservePowerChanged().Subscribe([this](uint32_t power) {
    teamPower = power;
    topView->SetPlayerCP(power);
  });
  // The rank and the season are set once here, not observed like the values above.
  topView->SetRank(DungeonArenaRankModel(model->UserData().totalArenaPoint));
  topView->SetSeason(*model->ArenaSeason());
  topView->StartButton().SetBattleStartCheck(model->BattleStartCheck());
  topView->StartButton().SetButtonTextObservable(rx::Return(app::LocalizedFormatString("Dungeon/LabelOpponentSelect")));
}

void DungeonArenaRootBehaviour::ConnectButtons() {
  // For actions that finish at once. Those that return a task go through RunOn below instead.
  const auto on = [this](const engine::Ref<engine::Button>& button, auto action) {
    subscriptions << button->ObserveClick().Subscribe([action](auto) { action(); });
  };
  on(topView->arenaRankButton,
     [this] { dialog = DungeonArenaRankDialog::Open(DungeonArenaRankModel(model->UserData().totalArenaPoint)); });
  on(topView->combatPowerDetailButton, [this] {
    // The model is built at the click, so it reflects the points of that moment and not those at
    // the screen's start.
    const DungeonArenaRankModel rank(model->UserData().totalArenaPoint);
    std::map<proto::TargetParam::Enum, double> gains;
    // Without a rank detail the map stays empty, and the dialog opens with no gains from the
    // arena.
    if (rank.NowArenaRankDetail()) {
      for (const auto& buff : rank.NowArenaRankDetail()->buffStatusList) gains[buff.targetStatus] = buff.statusValue;
    }
    dialog = ui::OpenClosable<common::CombatPowerDetailDialogView>([gains](auto& view) { view.Setup(gains); });
  });
  on(topView->rankingButton, [this] { OpenRanking(net::ArenaRankingType::All); });
  on(topView->historyButton, [this] { dialog = DungeonArenaBattleHistoryDialog::Open(); });
  on(topView->arenaBoostButton, [this] { OpenBoosts(); });
  on(topView->dailyRewardButton, [this] { OpenDailyReward(); });
  on(topView->arenaExchangeButton, [] {
    const auto exchange = std::make_shared<scene::EventSceneArgs>();
    exchange->focusEventMasterId = master::MasterUtil::GetConstantValue<uint32_t>("pvp_exchange_id");
    // An id of 0 stands for no event, and the exchange is then told to focus none.
    exchange->focusEvent = exchange->focusEventMasterId != 0;
    common::ContentTransition::Jump(common::ContentType::Exchange, exchange);
  });
  subscriptions << topView->StartButton().OnClickStartObservable().Subscribe([this](auto) { OpenRivalSelect(); });
  RunOn(topView->teamFormationRegistrationButton->ObserveClick(), [this] { return RegisterTeam(); });
  // The same handler serves the rankers on the first page and the rows of the ranking.
  const auto open = [this](const DungeonArenaRankingPlayerData& player) { return OpenProfile(player); };
  RunOn(topView->ObserveRankerIconClick(), open);
  RunOn(rankingView->ObservePlayerSelect(), open);
}

// ---- the team

void DungeonArenaRootBehaviour::ShowTeam() {
  // The team is read from the stored data at each call, so RegisterTeam can use this method to
  // show the new one.
  const DungeonArenaTeam team(StoredContext::Instance());
  topView->SetTeam(team);
  characterView->ChangeCharacter(team);
}

engine::Task<> DungeonArenaRootBehaviour::RegisterTeam() {
  const auto deck = app::CurrentJobDeck(StoredContext::Instance());
  const auto arena = StoredContext::Instance().Get<puser::Arena>();  // none before the first battle
  auto& message = ui::GeneralMessage::Instance();
  // Registering the deck that is already the arena's ends here with a message, without a question
  // or a request.
  if (arena && arena->job_deck_id() == deck->id()) co_return message.Post(Term("Ranking/ArenaTeamIsCurrentDeck"));
  if (!co_await ui::Confirm(Term("Ranking/LabelQuestionTeamFormationRegistration"), Term("Ranking/LabelRegistration")))
    co_return;
  // If the request throws, the steps below are skipped: the team on display stays and no success
  // is announced.
  co_await net::RankingApi::TeamFormationRegistration(deck->id());
  ShowTeam();
  message.Post(Term("Ranking/ArenaTeamRegistered"));
}

// ---- ranking and profiles

void DungeonArenaRootBehaviour::OpenRanking(net::ArenaRankingType type) {
  topView->Object().SetActive(false);
  // The characters are hidden and not cleared, so they needn't load again when the player comes
  // back.
  characterView->SetActiveCharacters(false);
  rankingView->Open(type);
  // The action undoes the steps above: the ranking goes, then the characters and the first page
  // return.
  header->BackButton().AddInteruptAction([this] {
    rankingView->Object().SetActive(false);
    characterView->SetActiveCharacters(true);
    topView->Object().SetActive(true);
  });
}

engine::Task<> DungeonArenaRootBehaviour::OpenProfile(DungeonArenaRankingPlayerData player) {
  using Launcher = social::PlayerProfileDialogLauncher;
  // A dummy is looked up by its rank alone. It must leave here, before row.player is dereferenced
  // for an id.
  if (player.dummy) co_return co_await Launcher::LaunchArena(player.row.rankData.rank);
  const uint64_t playerId = player.row.player->player->player_id();
  // Subscribed before the launch, because the player may leave while the dialog is still being
  // awaited. A new profile replaces the subscription of the one before.
  profileLeft = social::PlayerProfileDialogEvents::Instance().ObserveLeft(playerId).Subscribe([this, player](auto) {
    arg->profile = player;
    // From the friends' ranking both that type and the player are stored; from a ranker's icon on
    // the first page, the player alone.
    if (rankingView->Object().IsActive()) arg->ranking = rankingView->CurrentRankingType();
  });
  co_await Launcher::Launch(playerId);
}

// ---- boosts and rewards

void DungeonArenaRootBehaviour::OpenBoosts() {
  dialog = ui::Owned(items::EquipmentBoostDialog::Open(items::EquipmentBoostRepository::CreateForArena()));
}

void DungeonArenaRootBehaviour::OpenDailyReward() {
  // The dialog gets streams instead of values, so it can follow changes while it is open.
  dialog =
      DungeonArenaDailyRewardDialog::Open(dailyRewards, {model->ObserveUserData(), rankingModel->ObserveMyRanking()},
                                          [this] { Run(ReceiveDailyReward()); });
}

// Asks before receiving a reward while today's remaining battles could still reach a better one.
engine::Task<bool> DungeonArenaRootBehaviour::ConfirmDailyReward() {
  const auto* const next =
      DungeonArenaDailyRewardModel::FindNextReward(*dailyRewards, model->UserData().dailyArenaPoint);
  const auto check = model->BattleStartCheck();
  // With no better reward, or no free battle left, waiting gains nothing and the answer is yes at
  // once. At 300 points, with the next reward at 500 and a free battle left, the player is asked
  // and the question names 500.
  if (!next || !check || !check->IsFreePossible()) co_return true;
  co_return co_await ui::Confirm(Term("Dungeon/ArenaDailyRewardEarly", next->requiredPoint),
                                 Term("Dungeon/ArenaReceive"));
}

engine::Task<> DungeonArenaRootBehaviour::ReceiveDailyReward() {
  if (!co_await ConfirmDailyReward()) co_return;
  const auto points = co_await model->ReceiveDailyReward();
  // No points means that the reward wasn't given; the player is told so and nothing is presented.
  if (!points) {
    const auto title = net::ProtoError::GetDialogTitle(net::ApiErrorCode::RewardSessionError);
    co_return co_await ui::Inform(net::ProtoError::Concat(title, Term("ServerError/Body8001")));
  }
  // The reward is chosen by the points that the request returned, not by the user data, whose
  // daily points return to zero by themselves.
  const auto* const reward = DungeonArenaDailyRewardModel::FindRewardByDailyArenaPoint(*dailyRewards, *points);
  // Where no reward matches the points, or it has no contents, there is nothing to present.
  if (!reward || reward->contentList.empty()) co_return;
  co_await common::ItemGet::Open(reward->BoostedContentList(), {.rewardDeliveryType = reward->DeliveryType()});
}

// ---- battles

void DungeonArenaRootBehaviour::OpenRivalSelect() {
  // A player without a ranking is passed on with order 0. The power is the last one that the
  // team's stream emitted.
  dialog = DungeonArenaRivalSelectDialog::Open(rivalModel, {myRanking ? myRanking->order : 0, teamPower},
                                               [this](const DungeonArenaRival& rival) { Fight(rival); });
}

// The season may have ended while the player was choosing.
void DungeonArenaRootBehaviour::Fight(const DungeonArenaRival& rival) {
  const auto entry = battleEntry.lock();
  if (!entry) return;  // the player is leaving
  // Checked at the moment of the choice, before the sound and the start, so a season that is over
  // leads to a message alone.
  if (!model->IsInSeason()) {
    ui::OpenOk(Term("Ranking/EndOfSeasonErrorOver"));
    return;
  }
  audio::SeHelper::BattleStart();
  entry->Start({rival.playerSummary.player_id(), rival.dummy});
}

// ---- arrival

engine::Task<> DungeonArenaRootBehaviour::Arrive() {
  // Awaited one after the other, so the tutorial doesn't start until the flow for the last season
  // has finished.
  co_await ShowBestOfLastSeason();
  co_await scene::TutorialContext::LaunchIfNotDone(proto::FunctionalTutorialID::DungeonArena);
}

// The dialog is shown once for each season that has ended.
engine::Task<> DungeonArenaRootBehaviour::ShowBestOfLastSeason() {
  using Key = app::SaveDataKey;
  auto& saved = app::SaveData::Instance();
  const auto shownBefore = saved.GetData<uint32_t>(Key::DungeonArenaSeasonResultKey_Obsolete, 0);
  const uint32_t seasonId = model->ArenaSeason()->pre_season().id();
  // The value under the old key is the default for the new one. If the old key holds 7 and the new
  // one nothing, season 7 counts as shown, while season 8 goes on. An id of 0 means that there is
  // no season before.
  if (seasonId == 0 || seasonId == saved.GetData<uint32_t>(Key::DungeonArenaSeasonResultKey, shownBefore)) co_return;
  const auto rankers = co_await rankingModel->GetPreviousTopRankingData();
  // Nothing is saved in this case, so the next visit asks for the rankers again.
  if (rankers.empty()) co_return;
  // Saved before the dialog opens, so that it isn't shown a second time if the player quits while
  // it is up.
  saved.SetData(Key::DungeonArenaSeasonResultKey, seasonId);
  saved.SaveSync();
  co_await DungeonArenaDisplayTopRankerAfterEndSeasonView::Open(rankers, seasonId);
}

}  // namespace dungeons
