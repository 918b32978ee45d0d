#include "world/art/art_catalogue.h"

#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/text/format.h"
#include "engine/values/color_text.h"

namespace world {
namespace {

// Swatches lie in four columns and two rows, in the order of their names.
constexpr size_t kSwatchColumns = 4;

const Json& Wrapped(const Json& list, size_t index) { return list.at(index % list.size()); }

Json SwatchCentre(const Json& paints, const std::string& paint) {
  const auto index = static_cast<size_t>(std::distance(paints.begin(), paints.find(paint)));
  return {(double(index % kSwatchColumns) + 0.5) / kSwatchColumns, index < kSwatchColumns ? 0.75 : 0.25, 0, 0};
}

void Paint(Json& primitive, const Json& paints, Painting painting) {
  if (!primitive.contains("paint")) return;
  const std::string paint = primitive["paint"];
  const engine::Color color = engine::ParseColor(paints.at(paint).get<std::string>()).value();
  if (paint == "glow" && !primitive.contains("face")) primitive["face"] = "Light";
  primitive.erase("paint");
  if (painting == Painting::Swatches)
    primitive["uv"] = SwatchCentre(paints, paint);
  else
    primitive["color"] = {color.r, color.g, color.b};
}

Json Mirrored(Json primitive) {
  const auto negate = [](Json& number) { number = -number.get<double>(); };
  negate(primitive["position"][0]);
  if (primitive.contains("angles")) {
    negate(primitive["angles"][1]);
    negate(primitive["angles"][2]);
  }
  auto& bone = primitive["bone"].get_ref<std::string&>();
  if (bone.ends_with('R')) bone.back() = 'L';
  return primitive;
}

Json PlacedAtBone(Json primitive, const Json& bones) {
  const auto bone = std::ranges::find_if(bones, [&](const Json& each) { return each["name"] == primitive["bone"]; });
  if (bone == bones.end()) throw engine::FormatError("No bone for the sample primitive " + primitive.dump());
  for (size_t axis = 0; axis < 3; ++axis)
    primitive["position"][axis] = primitive["position"][axis].get<double>() + (*bone)["position"][axis].get<double>();
  return primitive;
}

}  // namespace

const Json& ArtCatalogue::File(const std::string& name) {
  constexpr bool kThrows = true, kHasComments = true;
  if (!files.contains(name))
    files[name] = Json::parse(engine::ReadFile(folder / (name + ".json")).value(), nullptr, kThrows, kHasComments);
  return files[name];
}

SampleModel ArtCatalogue::Model(const std::string& file, size_t model, size_t variant) {
  const Json& data = Wrapped(File(file).at("models"), model);
  Json paints = File("paints");
  paints.update(data.value("paints", Json::object()));
  paints.update(Wrapped((data.contains("variants") ? data : File(file)).at("variants"), variant));
  return {data, paints};
}

std::string ArtCatalogue::Texture(const SampleModel& model) const {
  if (model.data.contains("picture"))
    return ReplaceAll(engine::ReadFile(folder / model.data["picture"].get<std::string>()).value(), "$glow",
                      model.paints["glow"].get<std::string>());
  std::string picture = R"(<svg viewBox="0 0 4 2" width="64" height="32">)";
  size_t index = 0;
  for (const Json& color : model.paints) {
    picture += engine::Format(R"(<rect x="{0}" y="{1}" width="1" height="1" fill="#{2}"/>)", index % kSwatchColumns,
                              index / kSwatchColumns, color.get<std::string>());
    ++index;
  }
  return picture + "</svg>";
}

Json MakeMeshAsset(const Json& primitives, const Json& bones, const Json& paints, Painting painting) {
  Json placed = Json::array();
  for (Json primitive : primitives) {
    Paint(primitive, paints, painting);
    if (primitive.erase("mirror") > 0) placed.push_back(PlacedAtBone(Mirrored(primitive), bones));
    placed.push_back(PlacedAtBone(std::move(primitive), bones));
  }
  return {{"bones", bones}, {"primitives", std::move(placed)}};
}

std::string ReplaceAll(std::string text, std::string_view placeholder, std::string_view value) {
  for (size_t at = text.find(placeholder); at != std::string::npos; at = text.find(placeholder, at + value.size()))
    text.replace(at, placeholder.size(), value);
  return text;
}

}  // namespace world
