#include "app/settings/configurations.h"

#include <algorithm>
#include <functional>
#include <span>

#include "app/save_data/save_data.h"
#include "app/settings/graphics_settings.h"
#include "engine/errors.h"
#include "engine/text/names.h"
#include "puser/player.pb.h"

namespace app {
namespace {

std::string OnOff(bool isOn) { return isOn ? "On" : "Off"; }
bool IsOn(std::string_view text) { return text == "On"; }

// A setting with several texts, each saved as a number. An unknown text or number means the default, `otherwise`.
struct Choice {
  const char* name;
  std::vector<std::pair<std::string, int>> texts;
  size_t otherwise;
  std::function<int()> current;
  std::function<void(int)> change;

  std::string Text(int number) const {
    const auto found = std::ranges::find(texts, number, &std::pair<std::string, int>::second);
    return (found == texts.end() ? texts[otherwise] : *found).first;
  }
  int Number(const std::string& text) const {
    const auto found = std::ranges::find(texts, text, &std::pair<std::string, int>::first);
    return (found == texts.end() ? texts[otherwise] : *found).second;
  }
};

std::vector<std::pair<std::string, int>> Qualities() {
  std::vector<std::pair<std::string, int>> qualities;
  for (const auto& tier : GraphicsTiers()) qualities.emplace_back(tier.name, std::ssize(qualities));
  return qualities;
}

// The quality comes first, since it also sets the frame rate and the resolution.
const std::vector<Choice>& GraphicsChoices() {
  using Settings = GraphicsSettings;
  static const std::vector<Choice> choices = {
      {"Graphics_Quality", Qualities(), 1, Settings::CurrentTier, Settings::ChangeTier},
      {"Graphics_FrameRateLevel",
       {{"1", 15}, {"2", 20}, {"3", 30}, {"4", 60}},
       3,
       Settings::FrameRate,
       Settings::ChangeFrameRate},
      {"Graphics_ResolutionLevel",
       {{"1", 0}, {"2", 1}, {"3", 2}, {"4", 3}},
       3,
       Settings::Resolution,
       Settings::ChangeResolution},
      {"Graphics_VfxDisplayPolicy",
       {{"DisableAll", 0}, {"DisableOtherPlayers", 1}, {"EnableAll", 2}, {"EnableEnemies", 3}},
       2,
       [] { return int(Settings::EffectDisplayMode()); },
       [](int mode) { Settings::ChangeEffectMode(EffectModes(mode)); }},
      {"Graphics_AutoSleeping",
       {{"Off", 0}, {"On", 1}},
       0,
       [] { return int(Settings::AutoSleeping()); },
       [](int maySleep) { Settings::ChangeAutoSleeping(maySleep); }},
  };
  return choices;
}

// A switch that is saved on the device; `otherwise` is its default.
struct Switch {
  const char* name;
  SaveDataKey key;
  bool otherwise;
};
constexpr Switch kSwitches[] = {
    {"BattleSkillCutinCamera", SaveDataKey::ConfigurationsBattleSkillCutinCamera, true},
    {"BattleResultAuto", SaveDataKey::ConfigurationsBattleResultAuto, true},
    {"BattleResultAutoSkip", SaveDataKey::ConfigurationsBattleResultAutoSkip, false},
    {"BattleSettingsHoldingEachContents", SaveDataKey::ConfigurationsBattleSettingsHoldingEachContents, false},
    {"BattlePlayerPassiveNotification", SaveDataKey::ConfigurationsBattlePlayerPassiveNotification, true},
    {"BattleBossCastGaugeEffect", SaveDataKey::ConfigurationsBattleBossCastGaugeEffect, true},
    {"BattleBossTargetingEffect", SaveDataKey::ConfigurationsBattleBossTargetingEffect, true},
    {"ShowFeedChat", SaveDataKey::ConfigurationsShowFeedChat, true},
    {"ShowFeedTicker", SaveDataKey::ConfigurationsShowFeedTicker, true},
    {"ShowDispBeginnerGuide", SaveDataKey::ConfigurationsShowDispBeginnerGuide, true},
};

// Settings that the server keeps. Each has the same name in its record and in the request that changes it; the rows
// have the request's order.
struct ServerSwitch {
  const char* name;
  const char* field;
};
constexpr ServerSwitch kServerSwitches[] = {
    {"Notifications_All", "push_all"},
    {"Notifications_Friends_Requested", "push_friend_request"},
    {"Notifications_Guilds_Member", "push_guild_member"},
    {"Notifications_Guilds_Role", "push_guild_role_change"},
    {"Notifications_Guilds_Dungeons", "push_guild_dungeon"},
    {"Notifications_Guilds_Others", "push_guild_achievement"},
    {"Notifications_Push_MercenaryExpired", "push_mercenary_contract_expiration"},
    {"Notifications_Push_RorizAPItemExpired", "push_roriz_ap_shortage"},
    {"Notifications_Parties_Invited", "push_party"},
    {"Notifications_GroupChat_All", "push_group_chat"},
    {"Notifications_Push_Guild", "push_new_chat_guild"},
    {"Notifications_Push_Group", "push_new_chat_group"},
    {"Notifications_Push_DirectChat", "push_new_chat_direct"},
    {"Notifications_Push_RecruitParty", "push_new_chat_recruit_party"},
    {"GachaAutoSellWeaponRarity1", "gacha_auto_sell_weapon_rarity1"},
    {"GachaAutoSellWeaponRarity2", "gacha_auto_sell_weapon_rarity2"},
    {"GachaAutoSellWeaponRarity3", "gacha_auto_sell_weapon_rarity3"},
    {"GachaAutoSellArmorRarity1", "gacha_auto_sell_armor_rarity1"},
    {"GachaAutoSellArmorRarity2", "gacha_auto_sell_armor_rarity2"},
    {"GachaAutoSellArmorRarity3", "gacha_auto_sell_armor_rarity3"},
};

bool IsOnAtServer(const puser::Setting& setting, const char* field) {
  return setting.GetReflection()->GetUInt32(setting, setting.GetDescriptor()->FindFieldByName(field)) != 0;
}

}  // namespace

bool IsSwitchedOn(SaveDataKey key) {
  const auto* const found = std::ranges::find(kSwitches, key, &Switch::key);
  if (found == std::end(kSwitches)) throw engine::KeyNotFound(engine::EnumName(key) + " is no switch of the settings.");
  return SaveData::Instance().GetData(key, found->otherwise);
}

Configurations LoadConfigurations(const puser::Setting* onServer) {
  Configurations all;
  for (const auto& choice : GraphicsChoices()) all[choice.name] = choice.Text(choice.current());
  for (const auto& each : kSwitches) all[each.name] = OnOff(IsSwitchedOn(each.key));
  for (const auto& each : kServerSwitches) all[each.name] = OnOff(onServer && IsOnAtServer(*onServer, each.field));
  return all;
}

Configurations LevelsOfQuality(const std::string& quality) {
  const Choice &qualities = GraphicsChoices()[0], &frameRates = GraphicsChoices()[1],
               &resolutions = GraphicsChoices()[2];
  const TierSetting& tier = GraphicsTiers().at(static_cast<size_t>(qualities.Number(quality)));
  return {{frameRates.name, frameRates.Text(tier.frameRate)}, {resolutions.name, resolutions.Text(tier.resolution)}};
}

void ApplyConfigurations(const Configurations& configurations) {
  for (const auto& choice : GraphicsChoices()) choice.change(choice.Number(configurations.at(choice.name)));
  for (const auto& each : kSwitches) SaveData::Instance().SetData(each.key, IsOn(configurations.at(each.name)));
}

std::vector<std::pair<std::string, std::string>> ServerConfigurations(const Configurations& configurations) {
  std::vector<std::pair<std::string, std::string>> form;
  for (const auto& each : kServerSwitches)
    form.emplace_back(each.field, IsOn(configurations.at(each.name)) ? "1" : "0");
  return form;
}

}  // namespace app
