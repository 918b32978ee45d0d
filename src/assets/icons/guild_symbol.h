// A guild's symbol: a sign on a plate with a coloured background.

#pragma once

#include "assets/icons/texture_maker.h"

namespace engine {
class RawImage;
}
namespace proto {
class GuildSummary;
}

namespace assets {

struct GuildSymbolData {
  uint32_t symbolId = 0, plateId = 0;
  uint32_t bgColorRGBA = 0;  // 0xRRGGBBAA
  // These textures must be loaded before the symbol is first drawn.
  engine::TexturePtr symbol = {}, plate = {}, background = {};

  static GuildSymbolData FromSummary(const proto::GuildSummary& guild);
  engine::Color BackgroundColor() const;
  std::string GetCacheKey() const;
  bool IsDifference(const GuildSymbolData& other) const { return GetCacheKey() != other.GetCacheKey(); }
};

class GuildSymbolView : public engine::Component {
 public:
  GuildSymbolView();
  void SetView(const GuildSymbolData& data);

 private:
  engine::Ref<engine::RawImage> bg{this, "bg"}, plate{this, "plate"}, symbol{this, "symbol"};
};

struct GuildSymbolTextureMaker : TextureMaker<GuildSymbolView, GuildSymbolData> {};

}  // namespace assets
