/*
 * Turns a guild's symbol into three layered pictures and a cache key; FromSummary fills in only
 * the numbers, so the textures must be added before SetView.
 */
#include "assets/icons/guild_symbol.h"

#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "proto/guild.pb.h"

namespace assets {

GuildSymbolData GuildSymbolData::FromSummary(const proto::GuildSummary& guild) {
  return {guild.symbol(), guild.symbol_frame(), guild.symbol_frame_color()};
}

engine::Color GuildSymbolData::BackgroundColor() const {
  // Place 3 is the highest byte: 0x11223344 gives 0x11, 0x22, 0x33 and 0x44, in this order.
  const auto byte = [this](int place) { return static_cast<uint8_t>(bgColorRGBA >> (8 * place)); };
  return engine::Color::From({byte(3), byte(2), byte(1), byte(0)});
}

// The dots keep the ids 1 and 23 apart from 12 and 3.
std::string GuildSymbolData::GetCacheKey() const {
  return engine::Format("guild symbol {0}.{1}.{2}", symbolId, plateId, bgColorRGBA);
}

GuildSymbolView::GuildSymbolView() = default;

void GuildSymbolView::SetView(const GuildSymbolData& data) {
  bg->SetTexture(data.background);
  plate->SetTexture(data.plate);
  symbol->SetTexture(data.symbol);
  bg->SetColor(data.BackgroundColor());
}

}  // namespace assets
