#include "features/guild/hall/top/guild_joined_top_view.h"

#include "app/clock/app_date_time.h"
#include "app/context/guild_context.h"
#include "app/stored_data/player_queries.h"
#include "audio/bgm_helper.h"
#include "engine/rx/time.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_event.h"
#include "features/guild/hall/dialogs/guild_login_dialog.h"
#include "features/guild/hall/dialogs/guild_setting_dialog.h"
#include "features/guild/hall/dialogs/weekly_contribution_dialog.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_args.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/gvg/bidding/rules/bidding_schedule.h"
#include "master/look_up.h"
#include "master/queries/contents.h"
#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"
#include "pmaster/contents.pb.h"
#include "pmaster/gvg.pb.h"
#include "proto/common.pb.h"
#include "proto/enum_reward.pb.h"
#include "proto/guild_contents.pb.h"
#include "scene/args/economy_args.h"
#include "scene/args/social_args.h"
#include "scene/back_key_event.h"
#include "scene/navigation/transition.h"
#include "schema/each_row.h"
#include "schema/enumeration.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/items_dialog.h"
#include "ui/dialogs/until_closed.h"
#include "ui/messages/general_message.h"

namespace guild {
namespace {

using app::Currency;
using app::Term;
using net::ApiErrorCode;

scene::SceneArgPtr MembersArg() {
  const auto arg = std::make_shared<scene::GuildMembersArgs>();
  arg->guildId = GuildUtils::OwnGuild()->guild().id();
  return arg;
}

scene::SceneArgPtr MissionsArg() {
  const auto arg = std::make_shared<scene::MissionArgs>();
  arg->missionRestoreData.type = scene::MissionArgs::MissionType::GuildPersonal;
  arg->bgmCueName = audio::BgmHelper::kGuildCueName;
  return arg;
}

bool HasDungeonEvent() {
  const auto contents = master::ContentsMaster::FindInPeriodByType(proto::ContentsType::GuildDungeon);
  if (!contents || !app::IsTutorialDone(*app::StoredContext::Instance().Get<puser::Player>())) return false;
  const dungeons::DungeonEventContent event(contents->id());
  return event.IsInEventMonster() || event.IsInEventArea();
}

scene::SceneArgPtr NoArg() { return {}; }

// False if the war's dates can't be read.
bool IsWarOpen() {
  const auto now = app::AppDateTime::Now();
  const auto war = master::Find<pmaster::Gvg>(gvg::kBiddingGvgId);
  if (!war || !master::IsInPeriod(*war, now)) return false;
  try {
    gvg::GvGBiddingDates::At(now);
    return true;
  } catch (const std::exception&) {
    schema::LogLeftOut(&*war);
    return false;
  }
}

}  // namespace

void GuildJoinedTopView::Start(std::shared_ptr<GuildJoinedTopArgs> arg) {
  fightPower = character::ParameterFactory::CreateByTotal({.useCache = true})->Power();
  ShowMenu(false);
  ConnectButtons();
  ShowEvents();
  subscriptions << GuildBadge::Observe().Subscribe([this](const auto& badge) { ShowBadges(badge); })
                << rx::Interval(0.2).Subscribe([this](auto) { ShowEvents(); });
  Run(Welcome(std::move(arg)));
}

void GuildJoinedTopView::ShowMenu(bool isShown) {
  shortcuts->SetActive(!isShown);
  menu->SetActive(isShown);
  backKey = isShown ? scene::BackKeyEvent::RedirectTo(*buttonCloseMenu) : rx::Disposable();
}

// The menu button's badge is for the entries inside the menu. Other badges are on buttons beside it.
void GuildJoinedTopView::ShowBadges(const GuildBadge& badge) {
  const struct {
    engine::Ref<ui::BadgeView>& view;
    bool isShown;
  } badges[] = {{badgeMenu, badge.isWeeklyMission || badge.isLogin},
                {badgeMenuCastle, badge.isCastle},
                {badgeMenuMission, badge.isMission},
                {badgeMenuWeeklyMission, badge.isWeeklyMission},
                {badgeMenuLogin, badge.isLogin},
                {badgeMember, badge.isMember},
                {badgeShop, badge.isShop}};
  for (const auto& each : badges) each.isShown ? each.view->Show(0) : each.view->Hide();
}

void GuildJoinedTopView::ShowEvents() {
  const auto now = app::AppDateTime::Now();
  const proto::GuildDetail& guild = *GuildUtils::OwnGuild();
  const bool isWarOpen = IsWarOpen();
  for (size_t i = 0; i < events.size(); ++i) {
    const auto event = static_cast<GuildEvent>(i);
    events[i]->Show(event, event != GuildEvent::War || isWarOpen ? TextOf(event, guild, now) : "");
  }
  iconEventGuildDungeon->SetActive(HasDungeonEvent());
  leaderMark->SetActive(guild.gvg_leader_field_id() != 0);
  warMark->SetActive(isWarOpen && gvg::GvGBiddingDates::At(now).IsInBattle(now));
}

void GuildJoinedTopView::ConnectButtons() {
  const struct {
    engine::Ref<engine::Button>& button;
    const char* scene;
    scene::SceneArgPtr (*arg)() = NoArg;
  } ways[] = {{buttonGuildMember, "guild_members", MembersArg},
              {buttonGuildCastle, "guild_castle"},
              {buttonGuildMission, "mission", MissionsArg},
              {buttonGuildAchievements, "guild_achievements"},
              {buttonRanking, "ranking", GuildRankingArg},
              {buttonGuildShop, "guild_shop"},
              {buttonGuildWarehouse, "guild_warehouse"},
              {buttonGuildHistory, "guild_history"},
              {buttonGuildDungeon, "dungeon_guild"},
              {buttonHolyBeast, "dungeon_holybeast"},
              {buttonWar, "gvg_bidding"},
              {buttonWarTraining, "gvg_training"}};
  for (const auto& way : ways) {
    subscriptions << way.button->ObserveClick().Subscribe(
        [scene = way.scene, arg = way.arg](auto) { scene::Transition::Jump(scene, arg()); });
  }
  const char* const scenes[kGuildEvents] = {"dungeon_guild", "dungeon_holybeast", "gvg_bidding", "gvg_training"};
  for (size_t i = 0; i < kGuildEvents; ++i)
    subscriptions << events[i]->ObserveTap().Subscribe([scene = scenes[i]](auto) { scene::Transition::Jump(scene); });
  buttonWar->Object().SetActive(IsWarOpen());
  RunOn(buttonLogin->ObserveClick(), [] { return GuildLoginDialogView::Open(); });
  RunOn(buttonGuildSetting->ObserveClick(), [this] { return OpenSetting(); });

  subscriptions << buttonMenuOpen->ObserveClick().Subscribe([this](auto) { ShowMenu(true); })
                << buttonCloseMenu->ObserveClick().Subscribe([this](auto) { ShowMenu(false); })
                << buttonContribution->ObserveClick().Subscribe([](auto) { WeeklyContributionDialogView::Open(); })
                << buttonGuildSymbol->ObserveClick().Subscribe([](auto) {
                     if (HasRight(schema::Known<net::GuildMemberType>(GuildUtils::OwnGuild()->role()),
                                  GuildRight::EditSettings))
                       scene::Transition::Jump("guild_formed_after");
                     else
                       ui::OpenOk(Term("Guild/SymbolChangeDialogErrorPermission"));
                   });
}

engine::Task<> GuildJoinedTopView::OpenSetting() {
  co_await LoadOwnGuild();
  const auto result = co_await GuildSettingDialogView::Ask();
  if (result == GuildSettingResult::ChangesSymbol) scene::Transition::Jump("guild_formed_after");
  if (result != GuildSettingResult::LeftGuild) co_return;
  const auto arg = std::make_shared<GuildManagementOfficeArgs>();
  arg->beforePower = fightPower;
  scene::Transition::Next("guild_management_office", arg);
}

engine::Task<> GuildJoinedTopView::Welcome(std::shared_ptr<GuildJoinedTopArgs> arg) {
  if (const uint32_t before = std::exchange(arg->beforePower, 0); before != 0) {
    ui::GeneralMessage::Instance().Post(Term("Guild/TopMessageGuildJoin", GuildUtils::OwnGuild()->guild().name()));
    ui::GeneralMessage::Instance().ChangeFightingPower(static_cast<int>(before), static_cast<int>(fightPower));
  }
  if (GuildUtils::OwnGuild()->is_logined() == 0) co_await ReceiveLoginReward();
  if (std::exchange(arg->isOpenSettingDialog, false)) co_await OpenSetting();
}

// The bonus can be received once a day, if anybody logged in on the day before.
engine::Task<> GuildJoinedTopView::ReceiveLoginReward() {
  const auto summary = co_await net::GuildLoginApi::SummaryAsync();
  if (ApiErrorCode::Get(summary->error()) != ApiErrorCode::None) co_return;
  const auto result = co_await net::GuildLoginApi::LoginDailyAsync();
  if (ApiErrorCode::Get(result->error()) != ApiErrorCode::None) co_return;

  const auto sum = [&](proto::RewardItemCategory::Enum kind) {
    uint64_t total = 0;
    for (const auto& reward : result->rewards())
      if (reward.target_type() == static_cast<uint32_t>(kind)) total += reward.quantity();
    return total;
  };
  using Kind = proto::RewardItemCategory;
  const auto dialog =
      ui::ConfirmReceiveItemDialog::Builder()
          .SetContent({.body = Term("Guild/TopDialogDoneReceiveLoginReward", summary->yesterday_login_member_count()),
                       .items = {ui::DialogItem::Of(Currency::Dodo, sum(Kind::Dodo)),
                                 ui::DialogItem::Of(Currency::GuildCoin, sum(Kind::GuildCoin)),
                                 ui::DialogItem::Of(Currency::GuildCastleBox, sum(Kind::Item))},
                       .end = Term("Guild/LabelEndDialogDoneReceiveLoginReward")})
          .SetPositiveButton(Term("OK"))
          .SetBackKeyButton(ui::BackKeyButton::Positive)
          .BuildOnWindow();
  co_await ui::UntilClosed(dialog);
}

}  // namespace guild
