// A few numbers by number, such as the level that a player has last seen of each job:
//
//   auto levels = SaveData::Instance().GetData(SaveDataKey::SubDeckLastLevel, NumberTable());
//   levels[job] = level;
//   SaveData::Instance().SetData(SaveDataKey::SubDeckLastLevel, levels);

#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace app {

struct NumberTable : std::map<uint32_t, uint32_t> {
  using map::map;
};

std::string ToSaveText(const NumberTable& table);
NumberTable FromSaveText(std::string_view text, NumberTable otherwise);

}  // namespace app
