#pragma once

#include "engine/text/format.h"
#include "gallery/gallery.h"
#include "proto/stored_data.pb.h"

namespace gallery {

// Puts the player into the first guild, by default as its leader; 0 is a plain member.
inline void JoinGuild(Gallery& gallery, int role = 1) {
  gallery.world.Player().Merge(engine::Format(
      "proto.StoredData {{ guild_info {{ guild_id: 1 guild_name: 'Lantern Watch' guild_symbol: 3 guild_symbol_frame: 2 "
      "guild_symbol_frame_color: 0x1f8a94ff guild_member_role: {0} }} }}",
      role));
}

}  // namespace gallery
