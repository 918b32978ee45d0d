#include "features/social/chat/rules/chat_attachment.h"

#include <nlohmann/json.hpp>

#include "engine/log.h"
#include "engine/text/format.h"

namespace social {

std::string ChatAttachment::ToJson() const {
  const nlohmann::ordered_json json{{"PartyId", partyId},
                                    {"StageId", stageId},
                                    {"Power", power},
                                    {"JobLevel", jobLevel},
                                    {"RaidId", raidId},
                                    {"GuildId", guildId},
                                    {"ElapsedSeconds", elapsedSeconds}};
  return json.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

ChatAttachment ChatAttachment::FromJson(const std::string& text) {
  try {
    const auto json = nlohmann::json::parse(text);
    return {.partyId = json.value("PartyId", std::string()),
            .stageId = json.value("StageId", uint32_t{0}),
            .power = json.value("Power", uint64_t{0}),
            .jobLevel = json.value("JobLevel", uint32_t{0}),
            .raidId = json.value("RaidId", uint32_t{0}),
            .guildId = json.value("GuildId", uint64_t{0}),
            .elapsedSeconds = json.value("ElapsedSeconds", uint64_t{0})};
  } catch (const nlohmann::json::exception& problem) {
    engine::LogError(engine::Format("json: {0}\n{1}", text, problem.what()));
    return {};
  }
}

}  // namespace social
