// Single facts about a player, for the rows of player lists and for profiles.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/values/date_time.h"
#include "features/character/stats/rules/parameter.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "net/api/enumerations.h"

namespace common {

struct OnlineStatus;

// Combat power.
class CPView : public engine::Component {
 public:
  void SetValue(uint32_t value);

 private:
  engine::Ref<engine::Text> cpValue{this, "cpValue"};
};

class GuildContributeView : public engine::Component {
 public:
  void SetValue(uint32_t points);

 private:
  engine::Ref<engine::Text> value{this, "value"};
};

// Marks a guild's leader and deputies.
class GuildMemberIconView : public engine::Component {
 public:
  void SetType(net::GuildMemberType type);

 private:
  engine::Ref<engine::SceneObject> masterIcon{this, "masterIcon"}, subMasterIcon{this, "subMasterIcon"};
};

class GuildInfoView : public engine::Component {
 public:
  void Setup(const std::string& name, const assets::GuildSymbolData& symbol, net::GuildMemberType type);
  void SetEnableButton(bool isEnabled) { guildSymbol->EnableButton(isEnabled); }
  rx::Observable<rx::Unit> ObserveTapSymbol() const { return guildSymbol->ObserveOnTapButton(); }

 private:
  engine::Ref<GuildSymbolIconView> guildSymbol{this, "guildSymbol"};
  engine::Ref<GuildMemberIconView> guildMemberIcon{this, "guildMemberIcon"};
  engine::Ref<engine::Text> guildName{this, "guildName"};
};

class OnlineStatusView : public engine::Component {
 public:
  void Setup(std::string_view lastLogin);  // a server date
  void Setup(engine::DateTime lastLogin);

 private:
  void Show(const OnlineStatus& online);

  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> onlineText{this, "onlineText"};
};

// A job with its level.
class JobMIconView : public engine::Component {
 public:
  void Setup(uint32_t job, uint64_t level);

 private:
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> lv{this, "lv"};
};

// A bonus to one stat.
class PassiveParameterView : public engine::Component {
 public:
  void Setup(character::Parameter kind, double bonus);

 private:
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> parameterName{this, "parameterName"}, value{this, "value"};
};

class ElixirSNodeView : public engine::Component {
 public:
  uint32_t Type() const { return type; }
  void Setup(uint32_t elixirRank, uint32_t level);

 private:
  engine::Setting<uint32_t> type{this, "type"};  // which elixir the layout means
  engine::Ref<engine::Text> rank{this, "rank"}, lv{this, "lv"};
};

}  // namespace common
