#include "features/social/chat/requests/recruitment.h"

#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "features/common/unlocks/rules/dungeon_names.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "master/queries/dungeons.h"
#include "net/api/battle_api.h"
#include "net/api/guild_contents_api.h"
#include "pmaster/contents.pb.h"
#include "pmaster/guild.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "streaming/party.pb.h"

namespace social {
namespace {

using app::Term;
using common::DungeonNameRepository;
using engine::Task;
using proto::ContentsType;

// Returns the first stage that isn't cleared and the raid there. None if the dungeon has closed.
Task<std::optional<std::pair<uint32_t, uint32_t>>> EnterGuildDungeon(ChatAttachment attachment) {
  const auto& names = DungeonNameRepository::Get(attachment.stageId);
  const auto dungeon = master::GuildDungeonMaster::FindByArea(names.stage->area_id(), names.stage->difficulty());
  if (!dungeon) co_return std::nullopt;
  const auto top = co_await net::DungeonGuildApi::Entry(attachment.stageId, attachment.raidId, true);
  const auto entry = top->guild_dungeon_raid().find(dungeon->id());
  if (entry == top->guild_dungeon_raid().end()) co_return std::nullopt;
  uint32_t next = 0;
  for (const auto& [stage, status] : entry->second.stage_list()) {
    if (status != proto::GuildDungeonStatus::Clear && (next == 0 || stage < next)) next = stage;
  }
  co_return std::pair(next, entry->second.guild_dungeon().raid_id());
}

Task<bool> Rescue(party::PartyInstance& party, uint32_t stageId, uint32_t raidId, uint64_t guildId) {
  const auto visibility = party::RoomProperty::With(LumoParty::RoomVisibility::Guild);
  const bool isIn = co_await party.ConnectAndRescueRoomAsync(raidId, visibility);
  if (isIn) co_await party.RescueRaidAsync(stageId, raidId, guildId);
  co_return isIn;
}

Task<bool> AnswerCallForHelp(party::PartyInstance& party, ChatAttachment attachment) {
  const auto& contents = DungeonNameRepository::Get(attachment.stageId).contents;
  const auto type = contents ? contents->type() : ContentsType::None;
  switch (type) {
    case ContentsType::GuildDungeon: {
      const auto target = co_await EnterGuildDungeon(attachment);
      if (!target) co_return false;
      co_return co_await Rescue(party, target->first, target->second, attachment.guildId);
    }
    case ContentsType::HolyBeast:
      co_await net::DungeonHolyBeastApi::Entry(attachment.stageId, attachment.raidId);
      co_return co_await Rescue(party, attachment.stageId, attachment.raidId, attachment.guildId);
    case ContentsType::Gods:
      co_return co_await Rescue(party, attachment.stageId, attachment.raidId, 0);
    default:
      engine::LogWarning(engine::Format("Can't rescue contents type:{0}.", int(type)));
      co_return false;
  }
}

}  // namespace

std::string RecruitmentText(const ChatAttachment& attachment, const std::string& message) {
  std::string conditions;
  if (attachment.jobLevel != 0) conditions += Term("Chat/RequiredJobLv", attachment.jobLevel).ToString() + " ";
  if (attachment.power != 0) conditions += Term("Chat/RequiredPower", engine::Format("{0:#,0}", attachment.power));
  return conditions.empty() ? message : conditions + "\n" + message;
}

std::string RecruitmentDifficulty(const ChatAttachment& attachment) {
  return attachment.stageId == 0 ? "" : DungeonNameRepository::Get(attachment.stageId).Difficulty();
}

Task<std::string> RecruitmentTitle(ChatAttachment attachment, uint64_t authorId) {
  const std::string recruit = Term("Chat/Recruit");
  if (attachment.stageId == 0) co_return Term("Chat/NoStageFormat", recruit, Term("Chat/NoStage").ToString());
  const auto& names = DungeonNameRepository::Get(attachment.stageId);
  const std::string header = attachment.raidId == 0 ? recruit : Term("Chat/Reinforcement").ToString();
  const std::string guild = co_await names.Guild(authorId);
  co_return Term("Chat/DungeonNameFormat", header, guild, guild.empty() ? "" : "\n", names.name);
}

Task<JoinResult> JoinRecruiter(ChatAttachment attachment) {
  auto& party = party::CurrentParty::Get();
  if (party.IsInRoom()) {
    if (!party.IsLeader() || attachment.raidId == 0) co_return JoinResult::AlreadyJoined;
    co_await party.RescueRaidAsync(attachment.stageId, attachment.raidId, attachment.guildId);
    co_return JoinResult::InLobby;
  }
  if (attachment.raidId == 0) party.UpdateLocalPlayerStatus();
  const bool isIn = attachment.raidId == 0 ? co_await party.ConnectAndJoinRoomAsync(attachment.partyId)
                                           : co_await AnswerCallForHelp(party, attachment);
  co_return isIn ? JoinResult::InLobby : JoinResult::Failed;
}

}  // namespace social
