/*
 * Turns the badge conditions of many features into streams of integers and writes them into
 * BadgePolling, keyed by content type. A constant table pairs each content type with a function
 * that builds its stream, and the constructor goes through that table once, subscribing to each
 * stream and passing its values to SetState. Yes-or-no conditions become 1 or 0, while chat yields
 * a count and the corps entry adds up states that BadgePolling already holds. Some streams ask
 * their question again on a tick each second, others when data changes. The subscriptions belong
 * to the updater and end with it.
 */
#include "features/home/hub/rules/main_menu_badges_updater.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/loop/callback_list.h"
#include "features/character/achievement_equipment/rules/equipment_achievements.h"
#include "features/character/animas/rules/anima.h"
#include "features/character/decks/rules/deck_badge.h"
#include "features/character/growth/rules/elixir.h"
#include "features/character/jobs/rules/job_badge.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/dungeons/stages/rules/badges/dungeon_badge.h"
#include "features/economy/gacha/rules/gacha_badge.h"
#include "features/economy/passes/rules/advertisement_badge.h"
#include "features/economy/passes/rules/advertising_portal.h"
#include "features/economy/passes/rules/vip.h"
#include "features/economy/shop/rules/shop_badges.h"
#include "features/goals/achievements/rules/achievement_rank.h"
#include "features/goals/achievements/rules/achievement_repository.h"
#include "features/goals/events/rules/event_model.h"
#include "features/guild/hall/rules/guild_badge.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "features/social/lobby/rules/relief_rewards.h"
#include "features/social/mercenaries/rules/mercenaries.h"
#include "features/social/titles/rules/player_titles.h"
#include "net/chat/realtime_context.h"
#include "proto/stored_data.pb.h"

namespace home {
namespace {

using common::BadgePolling;
using common::ContentType;
using economy::AdvertisementBadge;
using proto::AdvertisingType;
using States = rx::Observable<int>;

States OneIf(const rx::Observable<bool>& flags) {
  return flags.Select([](bool isOn) { return isOn ? 1 : 0; });
}

// CombineLatest emits nothing until both sides have emitted once, and from then on whenever either
// side changes. With 1 and 0 the sum is 1; if the second side then turns to 1, the sum becomes 2.
States Sum(const States& a, const States& b) {
  return a.CombineLatest(b).Select([](const auto& both) { return both.first + both.second; });
}

// Reads a state back from BadgePolling instead of computing it, so a sum built on it also follows
// values that other code sets for that content type.
States StateOf(ContentType::Enum type) { return BadgePolling::Instance().ObserveState(type); }

States BoxesInBag() {
  const auto inventory = std::make_shared<items::LightweightInventory>(app::StoredContext::Instance());
  return OneIf(inventory->ObserveHasBoxItem()).Finally([inventory] {});  // the subscription keeps the inventory alive
}

States LearnableSkills() {
  const auto jobs = std::make_shared<character::JobSimpleBadgeRepository>(app::StoredContext::Instance());
  return OneIf(jobs->ObserveChanged()).Finally([jobs] {});  // the subscription keeps the repository alive
}

States UnseenVideos() {
  // The tick each second drives the check, so the badge can change with time alone, without new
  // data from the server.
  return OneIf(economy::AdvertisingPortalBadge::ObserveBadge(BadgePolling::Instance().ObserveEverySecond()));
}

States MakeableElixirs() { return OneIf(character::ElixirBadge::ObserveBadge(app::StoredContext::Instance())); }

States ClaimableTitles() {
  const auto titles = std::make_shared<social::PlayerTitleRepository>(app::StoredContext::Instance(),
                                                                      BadgePolling::Instance().ObserveEverySecond());
  // The value of the change is ignored; it only prompts a new call of CanGetAny. The lambda can
  // hold a raw pointer because the Finally step below owns the repository for as long as the
  // subscription lasts.
  const auto changes = titles->ObserveChanged().Select([titles = titles.get()](auto) { return titles->CanGetAny(); });
  return OneIf(changes.Finally([titles] {}));  // the subscription keeps the repository alive
}

States FreeDraws() {
  // Either a free draw or an advertisement for a draw is enough. The first value comes only after
  // both sources have emitted, because CombineLatest needs one from each.
  const auto free = economy::GachaBadge::ObserveBadge(BadgePolling::Instance().ObserveEverySecond());
  const auto either = free.CombineLatest(AdvertisementBadge::ObserveBadge(AdvertisingType::Gacha));
  return OneIf(either.Select([](const auto& both) { return both.first || both.second; }));
}

// Advertisements for a menu of the blacksmith count only if that menu is unlocked.
States Offers(AdvertisingType::Enum type, ContentType::Enum menu) {
  // The stored data's delta carries nothing that is used here; it makes the lock check run again,
  // so that unlocking the menu can turn the badge on without a change in the advertisements.
  // StartWith supplies a first value, without which the badge would wait for the next delta.
  const auto changes = AdvertisementBadge::ObserveBadge(type).CombineLatest(
      app::StoredContext::Instance().ObserveStoredDataDelta().AsUnit().StartWith({}));
  return OneIf(changes.Select([menu](const auto& both) { return both.first && !common::ContentLock::IsLock(menu); }));
}

States Achievements() {
  const auto achievements = std::make_shared<goals::AchievementRepository>();
  // The daily bonus has no change stream here, so it is asked for each second and joined with the
  // number of receivable achievements. For example, no receivable achievement but an open daily
  // bonus still gives 1.
  const auto dailyBonus =
      BadgePolling::Instance().ObserveEverySecond().Select(&goals::AchievementPlayer::CanGainDailyBonus);
  const auto either = achievements->ObserveNumberOfReceivableSequences().CombineLatest(dailyBonus);
  return OneIf(either.Select([](const auto& both) { return both.first != 0 || both.second; })).Finally([achievements] {
  });  // the subscription keeps the repository alive
}

States Animas() {
  // The categories are looked up once, when the stream is built, and shared by all ticks; only
  // HasBadge is asked again each second. The shared pointer lets copies of the lambda use the same
  // list.
  const auto categories = std::make_shared<std::vector<character::AnimaCategory>>(character::FindAnimaCategories());
  return BadgePolling::Instance().ObserveEverySecond().Select([categories](const auto&) {
    return std::ranges::any_of(*categories, &character::AnimaCategory::HasBadge) ? 1 : 0;
  });
}

States Mercenaries() {
  return BadgePolling::Instance().ObserveEverySecond().Select(
      [](const auto&) { return social::Mercenary::HasBadge(app::StoredContext::Instance()) ? 1 : 0; });
}

States UnreadChats() {
  // The state is the number of categories with unread messages, not the number of messages: ten
  // messages in one category give 1.
  return net::RealtimeContext::Instance().ObserveUnreadCategories().Select(
      [](const auto& categories) { return int(categories.size()); });
}

States ShopNews() {
  return OneIf(economy::ShopUtil::ShopBadgeObservable(BadgePolling::Instance().ObserveEverySecond()));
}

// Includes events that open later in this session.
States EventGames() {
  // The list of events is fixed when the stream is built; the tick then lets the badge follow
  // their times.
  const auto events = goals::FindGameEventsBeforeTheirEnd(app::AppDateTime::Now());
  return OneIf(goals::EventModel::ObserveBadge(events, BadgePolling::Instance().ObserveEverySecond()));
}

States EquipmentAchievements() {
  const auto& stored = app::StoredContext::Instance();
  // The null delta from StartWith passes this filter, so the first state is computed on
  // subscription. After that, the check runs only for deltas that touch one of the three kinds of
  // equipment achievement data. A new kind of data that affects the badge must be added here too.
  const auto concerns = [](const app::StoredContext::Delta& delta) {
    return !delta || delta->has_achievement_equipment() || delta->has_achievement_equipment_receive() ||
           delta->has_achievement_equipment_stamp();
  };
  return OneIf(stored.ObserveStoredDataDelta().StartWith(nullptr).Where(concerns).Select(
      [&stored](const auto&) { return character::HasEquipmentAchievementBadge(stored, app::AppDateTime::Now()); }));
}

// Pairs a content type with the function that builds its stream. A plain function pointer keeps
// the table constant, so a lambda in a row must not capture anything.
struct BadgeSource {
  ContentType::Enum content;
  States (*observe)();  // emits the current state, then each change
};

// Missions, friends and the season pass aren't listed, because the hub and their screens set their states.
const BadgeSource kBadgeSources[] = {
    {ContentType::Achievement, Achievements},
    {ContentType::AchievementEquipment, EquipmentAchievements},
    {ContentType::Anima, Animas},
    {ContentType::Bag, BoxesInBag},
    {ContentType::Quest, [] { return OneIf(dungeons::DungeonBadge::ObserveBadge()); }},
    {ContentType::Formation, [] { return OneIf(character::DeckBadge::Instance().ObserveBadge()); }},
    {ContentType::Class, LearnableSkills},
    {ContentType::TechnicalTraining, MakeableElixirs},
    {ContentType::CharacterTitle, ClaimableTitles},
    {ContentType::Gacha, FreeDraws},
    {ContentType::AdvertisingPortal, UnseenVideos},
    {ContentType::Vip,
     [] { return OneIf(economy::VipBadge::ObserveBadge(BadgePolling::Instance().ObserveEverySecond())); }},
    {ContentType::Shop, ShopNews},
    // Before the first reply about the guild, the state set by the hub remains.
    {ContentType::Guild, [] { return OneIf(guild::GuildBadge::Observe().Select(&guild::GuildBadge::IsAny)); }},
    {ContentType::Chat, UnreadChats},
    {ContentType::Detachment, Mercenaries},
    {ContentType::MiniGame, EventGames},
    {ContentType::ReliefPoint, [] { return OneIf(social::ReliefRewards::ObserveBadge()); }},
    {ContentType::Enhancement, [] { return Offers(AdvertisingType::OptionSkill, ContentType::ChangeLatentAbility); }},
    {ContentType::Synthetic,
     [] { return Offers(AdvertisingType::EquipmentEvolutionSynthesis, ContentType::Synthetic); }},
    {ContentType::CorpsManagement,
     [] {
       // The nested sums emit once all three states are known. With Class at 1, Enhancement at 0
       // and Synthetic at 1, the state is 2.
       return Sum(StateOf(ContentType::Class), Sum(StateOf(ContentType::Enhancement), StateOf(ContentType::Synthetic)));
     }},
};

}  // namespace

MainMenuBadgesUpdater::MainMenuBadgesUpdater() {
  auto& polling = BadgePolling::Instance();
  for (const BadgeSource& source : kBadgeSources) {
    engine::RunContained([&] {
      // The callback may hold `source` by reference after the loop has moved on, because it refers
      // to a row of the static table and not to a local copy.
      subscriptions << source.observe().Subscribe(
          [&polling, &source](int state) { polling.SetState(source.content, state); });
    });
  }
  // The stored data only tells whether there are presents, so it doesn't replace the count from the hub.
  const auto presents = app::StoredContext::Instance().ObserveStoredData<proto::StoredPresentBoxInfo>();
  subscriptions << presents.Subscribe([&polling](const auto& box) {
    polling.SetStateWhenBigger(ContentType::PresentBox, box->unreceived_present() ? 1 : 0);
  });
}

}  // namespace home
