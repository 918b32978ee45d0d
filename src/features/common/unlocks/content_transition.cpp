/*
 * Decides by lookup how a content opens. Jump checks the lock and hands over to JumpForce, which
 * tries a scene first, then an address from the master constants, and leaves the rest to a switch
 * of dialogs and web pages. A new content therefore needs an entry in one of the two tables or a
 * case in the switch; otherwise a tap on it only writes an error to the log. Links of the master
 * data take a separate way, through the link parser.
 */
#include "features/common/unlocks/content_transition.h"

#include <map>

#include "app/support_contact.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include "features/common/feature_dialogs.h"
#include "features/common/rewards/dialogs/live_stream_dialog.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "master/master_util.h"
#include "scene/args/social_args.h"
#include "scene/links/transition_util.h"
#include "scene/surroundings.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/web/web_view_request.h"

namespace common {
namespace {

// Several contents share a scene: Rune and LevelUp both give "blacksmith". The name alone can't
// tell them apart, so any difference has to travel in the scene argument. Guild isn't listed
// because GetSceneName asks for its scene at each call.
const std::map<ContentType::Enum, std::string_view> kScenes = {
    {ContentType::Home, "field_normal"},
    {ContentType::Hideout, "field_normal"},
    {ContentType::Lobby, "field_lobby"},
    {ContentType::Gacha, "gacha_top"},
    {ContentType::Shop, "shop"},
    {ContentType::Mission, "mission"},
    {ContentType::Achievement, "achievement"},
    {ContentType::PresentBox, "present_box"},
    {ContentType::Vip, "vip"},
    {ContentType::SeasonPass, "season_pass"},
    {ContentType::Event, "event"},
    {ContentType::Exchange, "event"},
    {ContentType::MiniGame, "event"},
    {ContentType::EventPortal, "event_portal"},
    {ContentType::Ranking, "ranking"},
    {ContentType::Friend, "friend"},
    {ContentType::Settings, "settings"},

    {ContentType::Bag, "character_top"},
    {ContentType::Formation, "character_deck"},
    {ContentType::CorpsManagement, "character_portal"},
    {ContentType::Detachment, "dispatch_corps"},
    {ContentType::CharacterTitle, "character_title"},
    {ContentType::Class, "character_job"},
    {ContentType::TechnicalTraining, "character_elixir"},
    {ContentType::Awakening, "character_awakening"},
    {ContentType::Anima, "anima"},
    {ContentType::AchievementEquipment, "achievement_equipment"},

    {ContentType::Enhancement, "blacksmith"},
    {ContentType::Rune, "blacksmith"},
    {ContentType::Synthetic, "blacksmith"},
    {ContentType::LevelUp, "blacksmith"},
    {ContentType::Proficiency, "blacksmith"},
    {ContentType::RankUp, "blacksmith"},
    {ContentType::SkillUp, "blacksmith"},
    {ContentType::CharacteristicEnhancement, "blacksmith"},
    {ContentType::LimitExceeded, "blacksmith"},
    {ContentType::ChangeLatentAbility, "blacksmith"},

    {ContentType::Quest, "dungeon_top"},
    {ContentType::DailyQuest, "dungeon_top"},
    {ContentType::ExtrasQuest, "dungeon_top"},
    {ContentType::Story, "dungeon_story"},
    {ContentType::LoopQuest, "dungeon_abyss"},
    {ContentType::RequestsQuest, "dungeon_trigger_quest"},
    {ContentType::Arena, "arena_top"},
    {ContentType::MoneyQuest, "dungeon_treasure"},
    {ContentType::WeeklyQuest, "dungeon_weekmonster"},
    {ContentType::GuardQuest, "dungeon_battlefield"},
    {ContentType::AnnihilationQuest, "dungeon_hero"},
    {ContentType::TowerQuest, "dungeon_tower"},
    {ContentType::HazardQuest, "dungeon_king_resurrection"},
    {ContentType::AngelBattleQuest, "dungeon_gods"},
    {ContentType::TowerExtraQuest, "dungeon_tower_extra"},
    {ContentType::TowerExtraAnotherQuest, "dungeon_tower_extra"},
    {ContentType::TowerExtraTimeAttack, "dungeon_tower_extra"},
    {ContentType::RiskDungeon, "dungeon_risk_dungeon"},
};

// The names of the master constants that hold the addresses.
const std::map<ContentType::Enum, std::string_view> kExternalSites = {
    {ContentType::Walkthrough, "Walkthrough_url"},
    {ContentType::Twitter, "twitter_url"},
    {ContentType::Discord, "discord_url"},
};

// A support address, if there is one, is handed to the operating system. Without one, the help
// page opens in the web view.
void OpenSupportPage() {
  if (const auto url = app::TryGetSupportUrl()) {
    engine::AppServices().system->OpenAddress(*url);
    return;
  }
  ui::WebViewRequest::Show(ui::WebViewUrls::GetHelp());
}

// The caller doesn't wait for the answer, so the switch returns while the question is still open.
// The reset follows only a yes.
engine::Task<> AskBackToTitle() {
  if (co_await ui::Confirm(app::Term("Dialog/MesageBackToTitle"))) scene::SoftReset::Exec();
}

// Reached only for contents with neither a scene nor an outside address, so a case for a type
// listed in one of the tables above would never run.
void OpenWithoutScene(ContentType::Enum type) {
  switch (type) {
    case ContentType::Default:
    case ContentType::Party:
    case ContentType::Profile:
    case ContentType::AdvertisingPortal:
    case ContentType::LoginBonus:
      return;  // the menu that shows these opens them itself
    case ContentType::Chat:
      return FeatureDialogs::Instance().openChat();
    case ContentType::Help:
      return OpenSupportPage();
    case ContentType::Notification:
      return ui::WebViewRequest::Show(ui::WebViewUrls::NoticeNewsTop());
    case ContentType::MainTitle:
      return AskBackToTitle().Forget();
    case ContentType::LiveStream:
      return LiveStreamDialog::Show(LiveStreamDialog::Type::GlobalMenu);
    default:
      // A number outside the enumeration has no name, so the number itself is logged.
      const std::string name = ContentType::Enum_IsValid(type) ? ContentType::Enum_Name(type) : std::to_string(type);
      engine::LogError(engine::Format("Undefined action (MainMenuType = {0})", name));
  }
}

}  // namespace

// True means that the content wasn't locked, not that a scene was opened: Chat opens a dialog and
// returns true as well.
bool ContentTransition::Jump(ContentType::Enum type, scene::SceneArgPtr arg) {
  if (TellIfLocked(type)) return false;
  JumpForce(type, std::move(arg));
  return true;
}

// Returns at once; the message with the condition is opened without waiting for the player to
// close it.
bool ContentTransition::TellIfLocked(ContentType::Enum type) {
  if (!ContentLock::IsLock(type)) return false;
  ui::OpenOk(ContentLock::GetUnlockConditionText(type));
  return true;
}

// Skips the lock check, so callers must have settled that question themselves. The order of the
// lookups matters: a type with a scene name never gets as far as the outside addresses or the
// switch.
void ContentTransition::JumpForce(ContentType::Enum type, scene::SceneArgPtr arg) {
  // Replaces whatever argument the caller passed; the ranking scene is given a new one each time.
  if (type == ContentType::Ranking) arg = std::make_shared<scene::RankingArgs>();
  if (const std::string name = GetSceneName(type); !name.empty()) return scene::Transition::Jump(name, std::move(arg));
  if (!IsJumpExternalSite(type)) return OpenWithoutScene(type);
  // Without an address nothing opens, and the player gets no message.
  if (const std::string url = GetUrl(type); !url.empty()) ui::WebViewRequest::Open(url);
}

bool ContentTransition::JumpToLink(const std::string& link) {
  const auto target = scene::TransitionLinkParser::TryParse(link);
  // A link that can't be parsed is put down to an outdated client, and the player is told so.
  if (!target) ui::OpenOk(app::Term("NeedsNewerVersion"));
  // The jump is tried only for a parsed link, and its own result becomes the answer.
  return target && scene::TransitionUtil::JumpToScene(*target);
}

std::string ContentTransition::GetSceneName(ContentType::Enum type) {
  if (type == ContentType::Guild) return scene::GuildSceneName();
  const auto found = kScenes.find(type);
  return found == kScenes.end() ? "" : std::string(found->second);
}

bool ContentTransition::IsJumpExternalSite(ContentType::Enum type) { return kExternalSites.contains(type); }

// The table holds names of constants, not addresses: Discord leads to the constant "discord_url",
// whose value is returned. Shop isn't in the table and gives an empty string, as does a constant
// that is missing.
std::string ContentTransition::GetUrl(ContentType::Enum type) {
  if (!IsJumpExternalSite(type)) return {};
  return master::MasterUtil::TryGetConstantValue<std::string>(kExternalSites.at(type)).value_or("");
}

}  // namespace common
