// The sample models of data/world/art. A file lists models and colour variants. A model's primitives are those of
// docs/drawing.md, except that a position is relative to its bone, a "paint" names a colour of paints.json, and
// "mirror" adds the same on the left side.

#pragma once

#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <string>

namespace world {

using Json = nlohmann::json;

// One model in one of its variants.
struct SampleModel {
  const Json& data;
  Json paints;  // hexadecimal digits by name
};

class ArtCatalogue {
 public:
  explicit ArtCatalogue(std::filesystem::path folder) : folder(std::move(folder)) {}

  const Json& File(const std::string& name);  // without ".json"
  // `model` and `variant` count from 0 and wrap around, so that any id has a model.
  SampleModel Model(const std::string& file, size_t model, size_t variant);

  // The model's own picture, or a swatch for each of its paints.
  std::string Texture(const SampleModel& model) const;

 private:
  std::filesystem::path folder;
  std::map<std::string, Json> files;
};

enum class Painting { Swatches, VertexColors };

// A mesh asset. `bones` lists names and rest positions in the mesh.
Json MakeMeshAsset(const Json& primitives, const Json& bones, const Json& paints, Painting painting);

std::string ReplaceAll(std::string text, std::string_view placeholder, std::string_view value);

}  // namespace world
