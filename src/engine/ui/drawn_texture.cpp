#include "engine/ui/drawn_texture.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>

#include "engine/errors.h"
#include "engine/ui/layout_values.h"

namespace engine {
namespace {

using Points = std::vector<glm::vec2>;

// The number of pixels over which edges fade, for anti-aliasing.
constexpr float kSoft = 1.5f;

using Corner = ColoredPoint;
using Triangles = std::vector<Corner>;

void AddTriangle(Triangles& triangles, const Corner& a, const Corner& b, const Corner& c) {
  triangles.insert(triangles.end(), {a, b, c});
}

void AddQuad(Triangles& triangles, const Corner& a, const Corner& b, const Corner& c, const Corner& d) {
  AddTriangle(triangles, a, b, c);
  AddTriangle(triangles, c, d, a);
}

struct Shape {
  explicit Shape(const Layout& layout) : layout(layout) {
    std::vector<Color> colors;
    layout["colors"].Read(colors);
    if (colors.empty()) throw FormatError("A shape needs colors.");
    first = colors.front();
    last = colors.back();
  }
  template <class T>
  T Get(std::string_view name) const {
    T value{};
    layout[name].Read(value);
    return value;
  }

  Layout layout;
  Color first, last;
};

// Returns the heights of a ridge's edges at two neighbouring columns, from top to bottom. Each pair of edges encloses a
// part of the ridge: there are several where branches or eaves overhang.
std::vector<glm::vec2> HeightsBetween(const Points& points, float left, float right, float down) {
  std::vector<glm::vec2> heights = {{down, down}};
  for (size_t i = 1; i < points.size(); ++i) {
    const auto [a, b] = std::minmax(points[i - 1], points[i], [](glm::vec2 p, glm::vec2 q) { return p.x < q.x; });
    if (a.x > left || b.x < right) continue;
    const auto at = [&](float x) { return glm::mix(a.y, b.y, (x - a.x) / (b.x - a.x)); };
    heights.emplace_back(at(left), at(right));
  }
  std::ranges::sort(heights, std::greater(), [](glm::vec2 pair) { return pair.x + pair.y; });
  return heights;
}

void DrawRidge(Triangles& triangles, const Shape& shape) {
  const auto points = shape.Get<Points>("ridge");
  const auto down = shape.Get<float>("down");
  float peak = down;
  std::vector<float> columns;
  for (const glm::vec2 point : points) {
    peak = std::max(peak, point.y);
    columns.push_back(point.x);
  }
  std::ranges::sort(columns);
  const auto at = [&](float x, float y) {
    return Corner{{x, y}, Lerp(shape.last, shape.first, peak > down ? (y - down) / (peak - down) : 1)};
  };
  for (size_t column = 1; column < columns.size(); ++column) {
    const float left = columns[column - 1], right = columns[column];
    if (left == right) continue;
    const auto heights = HeightsBetween(points, left, right, down);
    for (size_t i = 1; i < heights.size(); i += 2) {
      const glm::vec2 top = heights[i - 1], bottom = heights[i];
      AddQuad(triangles, at(left, bottom.x), at(left, top.x), at(right, top.y), at(right, bottom.y));
    }
  }
  const auto faded = [&](glm::vec2 point, glm::vec2 outwards) {
    return Corner{point + outwards * kSoft, at(point.x, point.y).color.WithAlpha(0)};
  };
  for (size_t i = 1; i < points.size(); ++i) {
    const glm::vec2 a = points[i - 1], b = points[i];
    if (a == b) continue;
    const glm::vec2 outwards = glm::normalize(glm::vec2(a.y - b.y, b.x - a.x));
    AddQuad(triangles, at(a.x, a.y), faded(a, outwards), faded(b, outwards), at(b.x, b.y));
  }
}

void DrawLine(Triangles& triangles, const Shape& shape) {
  const auto points = shape.Get<Points>("line");
  const float half = shape.Get<float>("width") / 2;
  for (size_t i = 1; i < points.size(); ++i) {
    const glm::vec2 from = points[i - 1], to = points[i];
    const glm::vec2 along = glm::normalize(to - from), side = glm::vec2(-along.y, along.x);
    const auto strip = [&](float a, float alphaA, float b, float alphaB) {
      const auto corner = [&](glm::vec2 end, float distance, float alpha, const Color& color) {
        return Corner{end + side * distance, color.WithAlpha(color.a * alpha)};
      };
      AddQuad(triangles, corner(from, a, alphaA, shape.first), corner(from, b, alphaB, shape.first),
              corner(to, b, alphaB, shape.last), corner(to, a, alphaA, shape.last));
    };
    strip(-half - kSoft, 0, -half, 1);
    strip(-half, 1, half, 1);
    strip(half, 1, half + kSoft, 0);
  }
}

template <class F>
void GoRound(float radius, F each) {
  // The outline deviates from a circle by at most a third of a pixel. More triangles would be slow, as a picture has
  // hundreds of circles.
  constexpr float kLargestRadius = 16384;
  const int steps = std::max(8, static_cast<int>(4 * std::sqrt(std::clamp(radius, 0.f, kLargestRadius))));
  const auto at = [steps](int step) {
    // Avoid horizontal edges between triangles, which would be visible.
    const float angle = 2 * std::numbers::pi_v<float> * (static_cast<float>(step) + 0.5f) / static_cast<float>(steps);
    return glm::vec2(std::cos(angle), std::sin(angle));
  };
  for (int step = 0; step < steps; ++step) each(at(step), at(step + 1));
}

// The colours go from the centre to the edge.
void DrawGlow(Triangles& triangles, const Shape& shape) {
  const auto middle = shape.Get<glm::vec2>("glow");
  const auto radius = shape.Get<float>("radius");
  const float flat = shape.layout["flat"] ? shape.Get<float>("flat") : 1;  // height relative to width
  const auto edge = [&](glm::vec2 way) { return Corner{middle + way * glm::vec2(radius, radius * flat), shape.last}; };
  GoRound(radius, [&](glm::vec2 a, glm::vec2 b) { AddTriangle(triangles, {middle, shape.first}, edge(a), edge(b)); });
}

// The colours go from top to bottom.
void DrawDisc(Triangles& triangles, const Shape& shape) {
  const auto middle = shape.Get<glm::vec2>("disc");
  const auto radius = shape.Get<float>("radius");
  const auto corner = [&](glm::vec2 way, float distance, float alpha) {
    const Color color = Lerp(shape.last, shape.first, way.y / 2 + 0.5f);
    return Corner{middle + way * distance, color.WithAlpha(color.a * alpha)};
  };
  GoRound(radius, [&](glm::vec2 a, glm::vec2 b) {
    AddTriangle(triangles, corner({0, 0}, 0, 1), corner(a, radius, 1), corner(b, radius, 1));
    AddQuad(triangles, corner(a, radius, 1), corner(a, radius + kSoft, 0), corner(b, radius + kSoft, 0),
            corner(b, radius, 1));
  });
}

constexpr struct {
  const char* name;
  void (*draw)(Triangles&, const Shape&);
} kShapes[] = {{"ridge", DrawRidge}, {"line", DrawLine}, {"glow", DrawGlow}, {"disc", DrawDisc}};

}  // namespace

DrawnTexture::DrawnTexture(std::string name, int width, int height, const Layout& shapes)
    : Texture(std::move(name), width, height) {
  constexpr size_t kCornersOfMost = 100;
  triangles.reserve(kCornersOfMost * shapes.Size());
  for (size_t i = 0; i < shapes.Size(); ++i) {
    for (const auto& [kind, draw] : kShapes) {
      if (shapes[i][kind]) draw(triangles, Shape(shapes[i]));
    }
    if (const Layout text = shapes[i]["text"]) {
      const Shape shape(shapes[i]);
      captions.push_back({text.Text(), shape.Get<glm::vec2>("at"), shape.Get<int>("size"), shape.first});
    }
  }
}

}  // namespace engine
