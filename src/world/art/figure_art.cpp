/*
 * Builds the asset bundles of avatars, monsters, NPCs and war figures from master data and sample
 * models. MakeFigureBundles hands one FigureBundles to AddAvatars and AddOthers, which find the
 * rows and call its Add methods; these collect text by bundle name and path, and Pack turns the
 * collection into files at the end. Timelines start as templates in the art file "actions", are
 * filled in with a character's Style and are cached, since many characters move alike. Parts,
 * timelines and monster prefabs that are there already are kept, so the same one may be asked for
 * repeatedly.
 */
#include "world/art/figure_art.h"

#include <set>

#include "app/asset_names/action_names.h"
#include "app/asset_names/asset_names.h"
#include "engine/io/asset_bundle.h"
#include "engine/text/format.h"
#include "figures/actions/character_state.h"
#include "figures/actions/state_asset_names.h"
#include "figures/avatars/avatar_parts.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/npc.pb.h"
#include "pmaster/skill.pb.h"
#include "world/art/figure_models.h"

namespace world {
namespace {

using figures::AvatarPartNames;
using figures::CharacterType;
using figures::StateAssetNames;

// Finds rows by their message type and not by the table's name, in the order of the descriptor's
// fields. The pointers lead into `tables`, which must outlive them and must hold generated
// messages for the cast.
template <class Row>
std::vector<const Row*> TableRows(const google::protobuf::Message& tables) {
  std::vector<const Row*> rows;
  const auto& access = *tables.GetReflection();
  for (int table = 0; table < tables.GetDescriptor()->field_count(); ++table) {
    const auto* const field = tables.GetDescriptor()->field(table);
    // For a scalar field message_type() is null, so it is skipped too. A field that passes has to
    // be repeated.
    if (field->message_type() != Row::descriptor()) continue;
    for (int row = 0; row < access.FieldSize(tables, field); ++row)
      rows.push_back(&static_cast<const Row&>(access.GetRepeatedMessage(tables, field, row)));
  }
  return rows;
}

// How a character moves.
struct Style {
  std::string rig = "Humanoid", attack = "slash", fall = "fall";
  std::string entrance = {};  // the state in which a boss enters
};

// Bosses have states that other monsters lack, so monsters.txt gives them this variation.
constexpr uint32_t kBossVariation = 2;

// Replaces the names of shared parts by their tracks, and completes clips that "use" a shared one.
Json Assemble(const Json& actions, const Json& timeline) {
  Json assembled = timeline;
  Json& tracks = assembled["tracks"] = Json::array();
  for (const Json& track : timeline["tracks"]) {
    if (track.is_string())
      std::ranges::copy(actions["parts"].at(track.get<std::string>()), std::back_inserter(tracks));
    else
      tracks.push_back(track);
  }
  // This runs after the parts are filled in, so that clips inside shared parts may use shared
  // clips too. A shared clip that itself says "use" isn't resolved further.
  for (Json& track : tracks) {
    for (Json& clip : track["clips"]) {
      if (!clip.contains("use")) continue;
      Json whole = actions["clips"].at(clip["use"].get<std::string>());
      // The clip's own fields win over the shared ones: a shared {"a": 1, "b": 2} and a clip
      // {"use": "x", "b": 3} give {"a": 1, "b": 3}. Without the erase, "use" would be copied into
      // the result.
      clip.erase("use");
      whole.update(clip);
      clip = std::move(whole);
    }
  }
  return assembled;
}

// Returns the bones below `parent` as the children of a prefab.
Json NodesUnder(const Json& bones, const std::string& parent) {
  // Each call searches the whole list for one parent, so the bones need no order here. Roots have
  // an empty parent. Positions stay relative to the parent, unlike those of RestBones.
  Json nodes = Json::array();
  for (const Json& bone : bones) {
    if (bone["parent"] == parent)
      nodes.push_back(
          {{"@name", bone["name"]}, {"@position", bone["position"]}, {"@children", NodesUnder(bones, bone["name"])}});
  }
  return nodes;
}

class FigureBundles {
 public:
  explicit FigureBundles(const std::filesystem::path& folder) : art(folder) {}

  void AddParts(const pmaster::EquipmentCharacter& character) {
    for (const auto& [id, names] : AvatarPartsOf(character)) AddPart(names, id);
  }

  void AddAvatarStates(app::Weapon::Type weapon, int timelineType) {
    const StateAssetNames unique = StateAssetNames::ForUniqueStates(weapon, timelineType);
    for (const std::string& name : unique.timelines) AddBaseState(unique.bundle, name, StyleOf(weapon));
    // The names for type 0 tell which states have a unique form. These are left out of the base
    // bundle whatever `timelineType` is.
    const auto replaced = StateAssetNames::ForUniqueStates(weapon, 0).timelines;
    const StateAssetNames base = StateAssetNames::ForAvatar(weapon);
    for (const std::string& name : base.timelines) {
      if (std::ranges::find(replaced, name) == replaced.end()) AddBaseState(base.bundle, name, StyleOf(weapon));
    }
  }

  void AddAvatarSkill(app::Weapon::Type weapon, uint32_t jobId, const pmaster::ActiveSkillGroup& group) {
    using enum app::SkillType;
    const auto type = static_cast<app::SkillType>(group.skill_type());
    if (type != Weapon && type != Job && type != Chara) return;
    const std::string name = figures::SkillStateFormatter::ForAvatar(weapon, jobId).Format(group);
    AddTimeline(name, name, SkillAction(group), type == Chara ? Style() : StyleOf(weapon));
  }

  // `size` scales the model.
  void AddMonster(uint32_t modelId, uint32_t variation, float size = 1) {
    const SampleModel model = MonsterModel(art, modelId);
    const StateAssetNames states = StateAssetNames::ForMonster(std::to_string(modelId), variation);
    Style style{.rig = model.data["rig"], .fall = "vanish"};
    if (variation == kBossVariation) {
      style.fall = "bossFall";
      // The entrance is also what marks a boss for AddBaseState, so it must not be empty.
      style.entrance = model.data.value("entrance", "enter");
    }
    for (const std::string& name : states.timelines) AddBaseState(states.bundle, name, style);
    // The timelines come before this check, since a further variation can add states to a bundle
    // that has its prefab. The prefab doesn't depend on the variation, and the size of the first
    // call stays.
    if (bundles[states.bundle].contains(PrefabPath(modelId))) return;

    // The prefab of avatars, with the monster's bones and size.
    Json prefab = AvatarSkeleton();
    for (Json& component : prefab["@components"]) {
      if (component.contains("statusOffset")) component["statusOffset"][1] = model.data["height"];
      if (component.contains("radius")) component["radius"] = model.data["radius"];
      if (component.contains("distance")) component["distance"] = model.data["height"];
    }
    // Child 0 holds the mesh and child 1 the tree of bones. Just the first root is taken, so a
    // monster's bones must hang from a single one.
    prefab["@children"][1] = NodesUnder(model.data["bones"], "")[0];
    MeshOf(prefab) = MonsterMesh(model, model.data["primitives"]);
    // AddForms copies child 0, so it has to run before Enlarged, which puts the whole prefab one
    // level deeper.
    if (model.data.contains("forms")) AddForms(prefab, model);
    bundles[states.bundle][PrefabPath(modelId)] = Enlarged(std::move(prefab), size).dump();
  }

  // Adds a townsperson without a hat, in one of the outfits.
  void AddNpc(uint32_t modelId) {
    const StateAssetNames states = StateAssetNames::ForNpc(std::to_string(modelId));
    for (const std::string& name : states.timelines) AddBaseState(states.bundle, name, {});

    const size_t look = BoneIndex(modelId);
    bundles[states.bundle][PrefabPath(modelId)] = Person(look, look, modelId % 10, {"b", "l"}).dump();
  }

  // Adds the figures that walk on the war field. They are larger, since the camera is far above them.
  void AddWarFigures() {
    constexpr float kWarFigureSize = 10;
    constexpr size_t kOutfitsByJob[] = {0, 2, 1, 5, 2, 1, 3, 0, 0, 4, 4, 1, 6};
    // Jobs count from 1, the array from 0. The division job / 7 gives variant 0 to jobs 1 to 6 and
    // variant 1 to jobs 7 to 13.
    for (size_t job = 1; job <= std::size(kOutfitsByJob); ++job) {
      for (const int gender : {0, 1, 2}) {
        const std::string name = engine::Format("6310{0:D2}{1}", job, gender);
        Json prefab = Person(kOutfitsByJob[job - 1], job + static_cast<size_t>(gender), job / 7, {"h", "b", "l", "d"});
        bundles[name][name + "00.prefab"] = Enlarged(std::move(prefab), kWarFigureSize).dump();
      }
    }
    for (const uint32_t beast : {1302712, 1302713, 1302714}) AddMonster(beast, 1, kWarFigureSize);
  }

  std::map<uint32_t, std::string> Pack() const {
    std::map<uint32_t, std::string> files;
    for (const auto& [name, contents] : bundles) {
      std::vector<engine::Asset> assets;
      for (const auto& [path, content] : contents) assets.push_back({path, "", content, ""});
      // The name must be the resource id in decimal: stoul throws if it doesn't start with a
      // number.
      files[static_cast<uint32_t>(std::stoul(name))] = engine::PackAssetBundle(name, assets);
    }
    return files;
  }

 private:
  // Returns a copy of the avatars' skeleton whose mesh collects the clothes, hair and face as
  // primitives. They can be joined because each is made for the bones that this mesh already has.
  Json Person(size_t outfit, size_t look, size_t variant, std::initializer_list<const char*> clothes) {
    Json prefab = AvatarSkeleton();
    const auto wear = [&](SampleModel model, const char* mesh) {
      if (!model.data["meshes"].contains(mesh)) return;
      model.paints["skin"] = "f0cdb0";
      const Json part =
          MakeMeshAsset(model.data["meshes"][mesh], MeshOf(prefab)["bones"], model.paints, Painting::VertexColors);
      std::ranges::copy(part["primitives"], std::back_inserter(MeshOf(prefab)["primitives"]));
    };
    for (const char* const mesh : clothes) wear(art.Model("outfits", outfit, variant), mesh);
    // Look 7 with variant 2 gives hair 7 % 3 = 1 in variant 9.
    constexpr size_t kStylesForAnybody = 3;
    wear(art.Model("hair", look % kStylesForAnybody, look + variant), "ha1");
    wear(art.Model("faces", 0, look), "plain");
    return prefab;
  }

  static Json MonsterMesh(const SampleModel& model, const Json& primitives) {
    return MakeMeshAsset(primitives, RestBones(model.data["bones"]), model.paints, Painting::VertexColors);
  }

  // Adds a node for each form of a monster, with the parts that only this form has.
  static void AddForms(Json& prefab, const SampleModel& model) {
    Json shown = Json::array();
    for (const Json& primitives : model.data["forms"]) {
      Json node = prefab["@children"][0];
      node["@name"] = "form" + std::to_string(shown.size());
      node["mesh"] = MonsterMesh(model, primitives);
      // The name is read here because the node is moved away in the next step. FormChangeView gets
      // a list for each form, such as [["form0"], ["form1"]].
      shown.push_back(Json::array({node["@name"]}));
      prefab["@children"].push_back(std::move(node));
    }
    prefab["@components"].push_back({{"@type", "FormChangeView"}, {"forms", std::move(shown)}});
  }

  static Json Enlarged(Json prefab, float size) {
    if (size == 1) return prefab;
    // The scale sits on the old root, which becomes the child of a new root without a scale. With
    // size 1 there is no such extra level.
    prefab["@scale"] = {size, size, size};
    return {{"@children", Json::array({std::move(prefab)})}};
  }

  static Json& MeshOf(Json& prefab) { return prefab["@children"][0]["mesh"]; }
  // ToBoneId has to give at least 1 here, as 0 would turn into a huge index.
  static size_t BoneIndex(uint32_t modelId) {
    return static_cast<size_t>(app::ToBoneId(static_cast<int>(modelId)) - 1);
  }
  static std::string PrefabPath(uint32_t modelId) { return app::ToAssetName(static_cast<int>(modelId)) + ".prefab"; }

  Style StyleOf(app::Weapon::Type weapon) {
    // Weapon types count from 1 and models from 0, so type 3 takes model 2. Types 0 and 1 both
    // take model 0.
    return {.attack = art.Model("weapons", static_cast<size_t>(std::max(weapon - 1, 0)), 0).data["attack"]};
  }

  void AddPart(const AvatarPartNames& names, uint32_t modelId) {
    if (bundles.contains(names.bundle)) return;
    const SampleModel model = AvatarPartModel(art, modelId);
    auto& bundle = bundles[names.bundle];
    bundle[names.texture + ".svg"] = art.Texture(model);
    for (const figures::MeshInfo& mesh : names.meshes) {
      if (!model.data["meshes"].contains(mesh.name)) continue;
      bundle[mesh.name + ".mesh"] =
          MakeMeshAsset(model.data["meshes"][mesh.name], AvatarBones(), model.paints, Painting::Swatches).dump();
    }
  }

  std::string SkillAction(const pmaster::ActiveSkillGroup& group) {
    return art.File("actions")["skills"].value(std::to_string(group.state_num()), "strike");
  }

  void AddBaseState(const std::string& bundle, const std::string& name, const Style& style) {
    const Json& actions = art.File("actions");
    // The two characters after the first six are the number of the state, so "05" there means
    // state 5.
    const std::string state = figures::StateName(static_cast<figures::CharacterState>(std::stoi(name.substr(6, 2))));
    // The entrance is set just for bosses. They take their own action where "bossStates" has one,
    // and share "states" for the rest.
    const bool isOwn = !style.entrance.empty() && actions["bossStates"].contains(state);
    AddTimeline(bundle, name, actions[isOwn ? "bossStates" : "states"][state], style);
  }

  void AddTimeline(const std::string& bundle, const std::string& name, const std::string& action, const Style& style) {
    // The placeholders are replaced in the name first, so an action "$attack" leads to the
    // timeline of the weapon's attack, and "$fall" of a boss to "bossFall".
    std::string timeline = ReplaceAll(ReplaceAll(action, "$attack", style.attack), "$entrance", style.entrance);
    timeline = ReplaceAll(timeline, "$fall", style.fall);
    // The key needs neither fall nor entrance, as both are already filled into the timeline's
    // name. A new entry is empty, which is the sign to build it.
    std::string& text = timelines[style.rig + "/" + style.attack + "/" + timeline];
    if (text.empty()) {
      const Json& actions = art.File("actions");
      // The text is replaced after Assemble, so that placeholders in shared parts and clips are
      // filled in too.
      text = ReplaceAll(Assemble(actions, actions["timelines"].at(timeline)).dump(), "$attack", style.attack);
      text = ReplaceAll(text, "$rig", "Motions/" + style.rig);
    }
    bundles[bundle].try_emplace(name + ".timeline", text);
  }

  ArtCatalogue art;
  std::map<std::string, std::string> timelines;                       // by style and name
  std::map<std::string, std::map<std::string, std::string>> bundles;  // contents by path
};

void AddAvatars(FigureBundles& bundles, const google::protobuf::Message& tables) {
  std::map<uint32_t, app::Weapon::Type> weapons;
  std::set<std::pair<app::Weapon::Type, int>> stateSets;
  for (const auto* character : TableRows<pmaster::EquipmentCharacter>(tables)) {
    bundles.AddParts(*character);
    weapons[character->id()] = static_cast<app::Weapon::Type>(character->weapon_type());
    stateSets.emplace(weapons[character->id()], character->weapon_timeline_type());
  }
  for (const auto& [weapon, timelineType] : stateSets) bundles.AddAvatarStates(weapon, timelineType);

  // Only weapons stand at the front of a deck's line, but they may use any skill.
  constexpr uint32_t kWeaponCategory = 1;
  std::set<std::pair<app::Weapon::Type, uint32_t>> fronts;
  for (const auto* equipment : TableRows<pmaster::Equipment>(tables)) {
    // `weapons` was filled by the loop over characters. An unknown character gives weapon type 0,
    // since operator[] adds a zero entry.
    if (equipment->equipment_category() == kWeaponCategory)
      fronts.emplace(weapons[equipment->equipment_character_id()], equipment->job_id());
  }
  for (const auto* group : TableRows<pmaster::ActiveSkillGroup>(tables)) {
    for (const auto& [weapon, jobId] : fronts) bundles.AddAvatarSkill(weapon, jobId, *group);
  }
}

void AddOthers(FigureBundles& bundles, const google::protobuf::Message& tables) {
  // Variation 1 is made even if the table has no rows.
  std::set<uint32_t> variations{1};
  for (const auto* row : TableRows<pmaster::MonsterModelVariation>(tables)) variations.insert(row->variation());

  std::set<std::pair<CharacterType, uint32_t>> models;
  for (const auto* monster : TableRows<pmaster::Monster>(tables))
    models.emplace(static_cast<CharacterType>(monster->character_type()), monster->model_id());
  for (const auto* npc : TableRows<pmaster::Npc>(tables))
    models.emplace(static_cast<CharacterType>(npc->character_type()), npc->model_id());

  for (const auto& [type, modelId] : models) {
    if (modelId < kSmallestModelId) continue;
    if (type == CharacterType::Npc) bundles.AddNpc(modelId);
    if (type != CharacterType::Monster) continue;
    for (const uint32_t variation : variations) bundles.AddMonster(modelId, variation);
  }
}

}  // namespace

std::map<uint32_t, std::string> MakeFigureBundles(const google::protobuf::Message& tables,
                                                  const std::filesystem::path& folder) {
  FigureBundles bundles(folder);
  AddAvatars(bundles, tables);
  AddOthers(bundles, tables);
  bundles.AddWarFigures();
  return bundles.Pack();
}

}  // namespace world
