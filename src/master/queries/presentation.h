// Queries on tutorials, movies, tips, banners, advertisements and the anima book.

#pragma once

#include <array>
#include <string>

#include "master/master_data.h"

namespace pmaster {
class Advertising;
class AnimaArea;
class AnimaPage;
class Banner;
class FunctionalTutorial;
class Movie;
class Tips;
}  // namespace pmaster

namespace master {

// The stages of the first play, in their order.
struct TutorialStage {
  static constexpr std::array<uint32_t, 14> Ids{111001, 111002, 111003, 111004, 111005, 111006, 111007,
                                                111008, 111009, 111010, 111011, 111012, 111013, 112001};
  static constexpr uint32_t DemoId = 5161001;

  static uint32_t At(int index);  // ArgumentOutOfRange beyond them
  static uint32_t Adv1() { return At(0); }
  static uint32_t Battle1() { return At(1); }
  static uint32_t Battle5() { return At(11); }
};

struct TutorialMaster {
  static Rows<pmaster::FunctionalTutorial> FindAll();
  static RowPtr<pmaster::FunctionalTutorial> FindByPk(uint32_t id);
  static List<pmaster::FunctionalTutorial> AllByOrdered();  // by priority
};
// Returns the ids of the tutorial's pictures.
std::vector<uint32_t> GetResourceIds(const pmaster::FunctionalTutorial& tutorial);

struct MovieMaster {
  enum class ViewType : uint32_t { TutorialIntro1 = 1, TutorialIntro2 = 2, Tutorial1 = 3 };

  static Rows<pmaster::Movie> FindAll();
  static RowPtr<pmaster::Movie> FindByViewType(ViewType viewType);
  // The id of its file as a text; empty without a movie.
  static std::string FindByViewTypeToResourceId(ViewType viewType);
};

struct TipsMaster {
  enum class ViewType : uint32_t { BattleResult = 1, Download = 2 };

  static Rows<pmaster::Tips> FindAll();
  static Rows<pmaster::Tips> FindAllByViewType(ViewType viewType);
};

struct BannerMaster {
  static Rows<pmaster::Banner> FindAll();
};

struct AdvertisingMaster {
  static Rows<pmaster::Advertising> FindAllByAdType(uint32_t type);  // a proto::AdvertisingType::Enum
};

struct AnimaAreaMaster {
  static Rows<pmaster::AnimaArea> GetAll();
};
struct AnimaPageMaster {
  static Rows<pmaster::AnimaPage> FindAllByAnimaAreaId(uint32_t animaAreaId);
};

}  // namespace master
