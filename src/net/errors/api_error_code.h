// The server's error codes for refused requests. They are in the `error` of otherwise successful replies, and in the
// error of a ProtoRequestException.

#pragma once

#include <cstdint>

namespace pcommon {
class Error;
}

namespace net {

struct ApiErrorCode {
  enum Code : int32_t {
    None = 0,
    AccountNotFound = 1013,
    PlayerLimitError = 3001,
    PlayerNickNameDupe = 3002,

    FriendLimitError = 5001,
    TargetFriendLimitError = 5002,
    FriendRequestLimitError = 5003,
    FriendApprovalLimitError = 5004,
    FriendBlockedError = 5005,
    NoneFriendRequestTargetError = 5006,
    NoneFriendRequestError = 5007,
    DuplicateFriendRequestError = 5008,
    UselessFriendRequestError = 5009,
    MissionDuplicateError = 5011,
    MissionResourceError = 5012,
    MissionPermissionError = 5013,
    DebugAPINotSupport = 5014,
    NoneFriendRequestIsFriendError = 5015,
    FriendInsulateNotFriendError = 5016,
    SendYellInterval = 6001,
    DuplicateSendYell = 6002,
    NoSendYellError = 6003,

    GuildPermissionError = 7001,
    GuildMemberLimitError = 7002,
    GuildYellLimitError = 7003,
    NoGuildMemberError = 7004,
    OtherGuildMemberError = 7005,
    UpdateGuildSymbolError = 7006,
    WarehouseSlotLimitError = 7007,
    WarehouseNoContentsError = 7008,
    CreateJoinIntervalError = 7009,
    DuplicateGuildNameError = 7010,
    FacilityLvUpItemError = 7011,
    FacilityLvUpItemShortage = 7012,
    GuildSymbolIntervalError = 7013,
    GuildDeletedError = 7014,
    GuildRewardReceivedError = 7015,
    GuildRequiredError = 7016,
    GuildDungeonHelpError = 7017,
    GuildDungeonFinishError = 7023,
    GuildDungeonAllClear = 7024,
    GuildNoRequestError = 7025,
    WarehouseGiftTotalCountError = 7026,
    WarehouseGiftPersonalCountError = 7027,
    WarehouseGiftItemCountError = 7028,
    NoUseGuildItemError = 7029,
    GuilDungeonOpenPermissionError = 7030,
    NoAddOrRemoveGuildMemberInGvgError = 7031,
    NoBreakupGuildInGvgError = 7032,
    GuildBoardMaxError = 7033,
    GuildEventNotJoined = 7034,
    GuildDungeonAlreadyResetError = 7046,
    GuildDonationMemberLimitError = 7049,

    RewardSessionError = 8001,
    TermExpireError = 8002,
    ArenaInBattleError = 8003,
    BackgroundBattleAbortError = 8004,

    ShopGuildPaymentError = 9001,
    ShopLimitError = 9002,
    ShopConditionError = 9003,
    ShopGuildBuffMaxError = 9004,
    ExpiredTimeError = 9006,
    ItemExchangeLimitError = 9007,
    ShopGuildBufAlreadyLvError = 9008,
    MercenaryNotFoundError = 9009,

    GvgBidError = 10001,
    GvgBidNotEnoughDodoError = 10002,
    GvgBidOntOfTermError = 10003,
    GvgBidLessMaxValueError = 10004,
    GvgBidLeaderError = 10005,
    GvgBiddingOtherFieldError = 10006,
    GvgResignLeaderTermError = 10007,
    GvgNoLeaderError = 10008,
    GvgBidAlreadyHaveHighestBidError = 10009,
    GvgNoBattleFieldError = 10010,
    GvgBattleFieldFinishError = 10011,
    GvgOutOfServiceError = 10012,
    GvgCPLimitError = 10013,
    GveTermError = 11001,
    GveRoundSessionError = 11012,
    GveInSessionError = 11013,

    HolyBeastSummonPermissionError = 13001,
    HolyBeastSummonDuplicateError = 13002,
    HolyBeastFinishError = 13003,
    HolyBeastMaxMemberError = 13004,
    HolyBeastExpiredError = 13006,

    ChatPermissionError = 15001,
    CharacterTopDeleteOrganizationError = 16002,

    GvgPracticeError = 18001,
    GvgPracticeVoteNotFound = 18002,
    GvgPracticeVoteApproved = 18003,
    GvgPracticeEntryCanceledError = 18004,
    GvgPracticeEntryOpponentDecidedError = 18005,
    GvgPracticeEntryPenaltyError = 18006,
    CannotBreakupGuildInGvgPracticeError = 18007,
  };

  // A code without an enumerator is returned as its number. A reply without an error has the code None.
  static Code Get(const pcommon::Error& error);
};

}  // namespace net
