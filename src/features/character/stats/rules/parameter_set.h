// A value for some of the stat kinds. It is a flat array, so building and copying one never allocates.
//
//   set[Parameter::Hp] += 100;
//   for (const auto& [kind, value] : set) …   // in the order of the enumeration

#pragma once

#include <array>
#include <bitset>
#include <initializer_list>
#include <optional>
#include <utility>

#include "features/character/stats/rules/parameter.h"

namespace character {

template <class Value>
class ParameterMap {
 public:
  using value_type = std::pair<Parameter, Value>;

  class const_iterator {
   public:
    const_iterator(const ParameterMap& map, uint32_t from) : map(&map), index(from) { SkipAbsent(); }
    value_type operator*() const { return {static_cast<Parameter>(index), map->values[index]}; }
    const_iterator& operator++() {
      ++index;
      SkipAbsent();
      return *this;
    }
    bool operator==(const const_iterator&) const = default;

   private:
    void SkipAbsent() {
      while (index < kParameterCount && !map->present[index]) ++index;
    }

    const ParameterMap* map;
    uint32_t index;
  };

  ParameterMap() = default;
  ParameterMap(std::initializer_list<value_type> entries) {
    for (const auto& [kind, value] : entries) (*this)[kind] = value;
  }

  // Adds the kind if it is absent.
  Value& operator[](Parameter kind) {
    present.set(Index(kind));
    return values[Index(kind)];
  }
  bool Contains(Parameter kind) const { return present.test(Index(kind)); }
  // Zero for an absent kind.
  Value Get(Parameter kind) const { return values.at(Index(kind)); }
  std::optional<Value> Find(Parameter kind) const { return Contains(kind) ? std::optional(Get(kind)) : std::nullopt; }

  ParameterMap& operator+=(const ParameterMap& other) {
    present |= other.present;
    for (size_t i = 0; i < kParameterCount; ++i) values[i] += other.values[i];
    return *this;
  }
  bool operator==(const ParameterMap&) const = default;

  bool empty() const { return present.none(); }
  size_t size() const { return present.count(); }
  const_iterator begin() const { return {*this, 0}; }
  const_iterator end() const { return {*this, kParameterCount}; }

 private:
  static size_t Index(Parameter kind) { return static_cast<size_t>(kind); }

  std::array<Value, kParameterCount> values{};
  std::bitset<kParameterCount> present;
};

using ParameterSet = ParameterMap<double>;

// The bonus of passive skills for one kind.
struct AdditionalParameter {
  double rate = 0;  // added to the multiplier of a base kind: 0.05 is +5 %
  double add = 0;

  bool operator==(const AdditionalParameter&) const = default;
};
using AdditionalParameterSet = ParameterMap<AdditionalParameter>;

}  // namespace character
