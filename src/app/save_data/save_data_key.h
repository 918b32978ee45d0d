// Numeric keys of the saved data. Saved files contain the numbers: never change or reuse one.

#pragma once

#include <cstdint>

namespace app {

enum class SaveDataKey : uint32_t {
  // the installation
  ApplicationUID = 1,
  UsePolicyRevKey = 2,
  SelectedPlayerId = 3,
  ChatSetting = 4,
  CurrentWorldChannel = 5,
  UseTermRevKey = 6,
  ObbVersion = 7,
  AboutAccountReset = 8,
  MasterVersion = 10,
  ResourceVersion = 11,
  ApiWorld = 12,
  PlayerIdMaked = 13,
  ApiWorldNumber = 14,
  DungeonAbyssSelectAreaKey_Obsolete = 15,
  DungeonArenaSeasonResultKey_Obsolete = 16,
  AccountIntroProgress = 51,
  TutorialStep = 60,

  // sound and screens
  BgmVolume = 100,
  SeVolume = 101,
  VoiceVolume = 102,
  ShortCutSceneName = 103,
  TierSettings = 104,
  FriendSortOrder = 200,
  FriendSortKey = 201,
  AdvAutoMode = 301,
  CollectiveSaleSetting = 400,
  EquipmentSaleSetting = 401,
  CharacterTopParametersOpened = 410,
  InventorySortSettings = 420,
  RuneSortSettings = 430,
  RuneEquipmentSortSettings = 433,
  CharacterFilterSettings = 440,
  FavoriteCharacterFilterSettings = 441,
  FavoriteStylishFilterSettings = 442,
  CharacterSyntheticFilterSettings = 443,
  EquipmentSyntheticFilterSettings = 444,
  SkillBoardScale = 500,

  // guild
  GuildMembersSortOrder = 1000,
  GuildMembersSortKey = 1001,
  GuildWarehouseSortOrder = 1010,
  GuildWarehouseSortKey = 1011,
  GuildSearchSortOrder = 1100,
  GuildSearchSortKey = 1101,
  GuildSearchFreeOnly = 1102,
  GuildSearchAdvanced = 1103,

  // battle; the prefixes take a content type
  AutoModeKey = 1200,
  HighSpeedKey = 1210,
  TapedHighSpeedButton = 1211,
  AutoModeKeyPrefix = 1220,
  HighSpeedKeyPrefix = 1252,
  CameraTypeStatic = 1290,

  // missions
  MissionGuildSharedListFilter = 1300,
  MissionSortOrderMission = 1310,
  MissionSortGuildSharedMission = 1311,
  MissionNotifyManager = 1312,

  // review prompts and attribution; the last takes a chapter
  AppReviewChecFlagkKey = 1400,
  AppReviewLastCheckKey = 1401,
  AppReviewCompleteRorizTrigger = 1410,
  AdTargetPlayerId = 1501,
  AdMaxTrackingPower = 1502,
  AdMaxTrackingEquipmentEnhancement = 1503,
  AdMaxTrackingClearStory = 1600,

  // the settings screen
  Configurations_Graphics_AutoSleeping = 2180,
  ConfigurationsBattleSkillCutinCamera = 2190,
  ConfigurationsBattleResultAuto = 2191,
  ConfigurationsBattleResultAutoSkip = 2192,
  ConfigurationsShowFeedChat = 2193,
  ConfigurationsShowFeedTicker = 2194,
  ConfigurationsShowDispBeginnerGuide = 2195,
  ConfigurationsBattleSettingsHoldingEachContents = 2196,
  ConfigurationsBattlePlayerPassiveNotification = 2197,
  ConfigurationsBattleBossCastGaugeEffect = 2198,
  ConfigurationsBattleBossTargetingEffect = 2199,

  // parties
  PartyParticipationConditionCP = 3000,
  PartyParticipationConditionLv = 3001,

  // the graphics tier and the player's deviations from it
  CurrentTier = 100000,
  FrameRate = 100001,
  Resolution = 100002,
  VfxLowSpecMode = 100003,
  EffectDisplayMode = 100004,
  HasSetFirstTier = 100005,
  ShadowType = 100010,
  ShadowQuality = 100011,
  ShadowResolution = 100012,
  ShadowCascades = 100013,
  ShadowCascades2Split = 100014,
  ShadowCascades4Split = 100015,
  EnablePostProcessing = 100020,
  EnableBloom = 100021,
  EnableColorGrading = 100022,
  EnableFootIK = 100051,
  EnableLookAt = 100052,
  EnableClothAnimation = 100053,
  EnableFacialAnimation = 100054,
  AvatarTextureSize = 100055,

  // saved for each player from here on
  PlayerIdData_Start = 3'000'000'000,
  StorySelectStageId = 3'000'001'400,
  WeaponTabCheckDateTimeInInventory = 3'000'002'000,
  ArmorTabCheckDateTimeInInventory = 3'000'002'001,
  AccessoryTabCheckDateTimeInInventory = 3'000'002'002,
  RuneTabCheckDataTimeInInventory = 3'000'002'003,
  ConsumableItemTabCheckDateTimeInInventory = 3'000'002'004,
  NonConsumableItemTabCheckDateTimeInInventory = 3'000'002'005,
  BoxItemTabCheckDateTimeInInventory = 3'000'002'006,
  BreedingItemTabCheckDateTimeInInventory = 3'000'002'007,
  ShowRuneOverflowWarning = 3'000'002'020,
  OfferWallDateTimeOfDisplayed = 3'000'002'103,
  OfferWallDateTimeOfNonDisplay = 3'000'002'104,
  OfferWallDisplayHistory = 3'000'002'105,
  DailyPackContinuePurchase = 3'000'002'200,
  SubEquipmentLastSlotNumber = 3'000'003'000,
  CommandLastSlotNumber = 3'000'003'001,
  MainDeckLastSlotNumber = 3'000'003'002,
  SubDeckLastLevel = 3'000'003'003,
  GvEShowResult = 3'000'006'000,
  GvEShowAssultOrderAlly = 3'000'006'001,
  GvEShowAssultOrderEnemy = 3'000'006'002,
  WorldChatIndex = 3'000'007'000,
  RorizCharaBookCheckDateTime = 3'000'008'000,
  RorizGoodListCheckDateTime = 3'000'008'001,
  RorizLightGoneOut = 3'000'008'002,
  SkillBoardSelectSkill = 3'000'009'000,
  BattleAroundDeadEnd = 3'000'010'000,
  BattleAroundCharacterMaxEnd = 3'000'010'001,
  BattleAroundAccessoryMaxEnd = 3'000'010'002,
  BattleAroundBagMaxEnd = 3'000'010'003,
  BattleAroundLevelMaxEnd = 3'000'010'004,
  BattleAroundLowBatteryMode = 3'000'010'005,
  BattleAroundBackgroundMode = 3'000'010'006,
  MercenaryHireTime = 3'000'010'050,
  AdvertisingPortalBadge = 3'000'011'000,
  DungeonIsClearedFirstAbyss = 3'000'012'000,
  DungeonAbyssSelectAreaKey = 3'000'012'001,
  DungeonArenaSeasonResultKey = 3'000'012'002,
  ResultsToShow = 3'000'013'000,

  // prefixes for the id of a shop, area, stage or advertisement
  ShopTabCheckDateTime = 3'000'040'000,
  DungeonSelectedStageIdPrefix = 3'000'050'000,
  DungeonUnlockedStatePrefix = 3'010'000'000,
  HeroAdvSkipStatePrefix = 3'020'000'000,
  AdvertisingBadgeStatePrefix = 3'030'000'000,
  AdvertisingBadgeStateEnd = 3'030'099'999,

  PlayerIdData_End = 3'999'999'999,
};

// Appends an id to a prefix: SaveDataKey::ShopTabCheckDateTime + shopId.
constexpr SaveDataKey operator+(SaveDataKey prefix, uint32_t id) {
  return static_cast<SaveDataKey>(static_cast<uint32_t>(prefix) + id);
}

// Tells whether the key belongs to the player's file or to the installation's.
constexpr bool IsPlayerDataKey(SaveDataKey key) {
  return SaveDataKey::PlayerIdData_Start <= key && key <= SaveDataKey::PlayerIdData_End;
}

}  // namespace app
