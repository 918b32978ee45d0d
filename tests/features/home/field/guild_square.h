// Builds the guild's square without a screen, with members from the local world.

#pragma once

#include "engine/scene/build.h"
#include "features/home/field/field_guild_scene.h"
#include "net/api/guild_api.h"
#include "proto/field.pb.h"
#include "proto/guild.pb.h"

namespace home {

inline engine::Task<GuildMemberGenerator::Details> FetchGuildMembers() {
  const auto guild = co_await net::GuildApi::TopOtherAsync(1, {}, 9);
  GuildMemberGenerator::Details members;
  for (const auto& member : guild->field_players()) members.emplace_back(guild, &member);
  co_return members;
}

inline engine::Task<> FillGuildSquare(FieldGuildScene* square) {
  co_await square->StartSceneAsync(1);
  square->Generator().SetFieldPlayerDetailList(co_await FetchGuildMembers());
}

}  // namespace home
