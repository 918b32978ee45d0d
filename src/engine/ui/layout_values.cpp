#include "engine/ui/layout_values.h"

#include <algorithm>
#include <cmath>
#include <glm/vec2.hpp>

#include "engine/errors.h"
#include "engine/graphics/image_file.h"
#include "engine/graphics/model_texture.h"
#include "engine/ui/drawn_texture.h"
#include "engine/ui/theme.h"

namespace engine {

void ReadValue(const Layout& layout, Color& value) {
  value = layout.IsText() ? ThemeColor(layout.Text()) : kWhite;
  if (layout.IsText()) return;
  float* const channels[] = {&value.r, &value.g, &value.b, &value.a};
  const size_t given = layout.Size() == 3 ? 3 : 4;
  for (size_t i = 0; i < given; ++i) layout[i].Read(*channels[i]);
}

void ReadValue(const Layout& layout, Rect& value) {
  glm::vec4 numbers;
  layout.Read(numbers);
  value = {numbers.x, numbers.y, numbers.z, numbers.w};
}

void ReadValue(const Layout& layout, Border& value) {
  glm::vec4 numbers;
  layout.Read(numbers);
  value = {numbers.x, numbers.y, numbers.z, numbers.w};
}

void ReadValue(const Layout& layout, TexturePtr& value) {
  if (layout.IsText()) return void(value = LoadTexture(layout.Text()));
  if (const Layout image = layout["image"]) return void(value = LoadTexture(image.Text()));
  if (const Layout svg = layout["svg"])
    return void(value = DecodeTexture(layout["name"] ? layout["name"].Text() : "inline SVG", svg.Text()));
  if (const Layout glyph = layout["glyph"])
    return void(value = TintedGlyph(glyph.Text(), ThemeColor(layout["color"] ? layout["color"].Text() : "white")));
  if (const Layout from = layout["from"]) return ReadFrom(from, [&](const Layout& file) { file.Read(value); });
  glm::vec2 size(0);
  layout["size"].Read(size);
  const auto name = layout["name"].Text();
  if (std::max({std::abs(size.x), std::abs(size.y), size.x * size.y}) > kMostPixels)
    throw FormatError("The texture " + name + " is too large.");
  const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
  if (const Layout shapes = layout["shapes"])
    value = std::make_shared<DrawnTexture>(name, width, height, shapes);
  else if (layout["model"])
    value = std::make_shared<ModelTexture>(name, width, height, layout);
  else
    value = std::make_shared<Texture>(name, width, height);
}

void ReadValue(const Layout& layout, SpritePtr& value) {
  TexturePtr texture;
  layout.Read(texture);
  Border border;
  if (const Layout given = layout["border"]) given.Read(border);
  value = Sprite::Of(std::move(texture), border);
}

void ReadValue(const Layout& layout, MaterialPtr& value) {
  if (layout.IsText()) return void(value = std::make_shared<Material>(layout.Text()));
  value = std::make_shared<Material>("");
  ReadIfGiven(layout, "name", value->name);
  ReadIfGiven(layout, "shader", value->shader);
  const Layout values = layout["values"];
  for (const std::string& property : values.Names()) {
    const auto set = [&](auto read) {
      values[property].Read(read);
      value->Set(property, read);
    };
    if (property.find("Color") != std::string::npos) {
      set(Color());
    } else if (property.find("Tex") != std::string::npos) {
      set(TexturePtr());
    } else {
      values[property].IsList() ? set(glm::vec4()) : set(0.f);
    }
  }
}

}  // namespace engine
