// Points, sizes, rectangles, colours and the transform from one node's space to another's.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

struct Point {
    float x = 0, y = 0;
    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    friend Point operator*(Point a, float factor) { return {a.x * factor, a.y * factor}; }
    bool operator==(const Point&) const = default;
    float length() const { return std::hypot(x, y); }
};

struct Size {
    float width = 0, height = 0;
    friend Size operator*(Size a, float factor) { return {a.width * factor, a.height * factor}; }
    bool operator==(const Size&) const = default;
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    Rect() = default;
    Rect(float left, float bottom, float w, float h) : x(left), y(bottom), width(w), height(h) {}
    Rect(Point corner, Size size) : x(corner.x), y(corner.y), width(size.width), height(size.height) {}

    float right() const { return x + width; }
    float top() const { return y + height; }
    Point corner() const { return {x, y}; }
    Point centre() const { return {x + width / 2, y + height / 2}; }
    Size size() const { return {width, height}; }
    bool operator==(const Rect&) const = default;
    // Edges count: a point on the border is inside, and rectangles that only touch intersect.
    bool contains(Point point) const {
        return point.x >= x && point.x <= right() && point.y >= y && point.y <= top();
    }
    bool intersects(const Rect& other) const {
        return x <= other.right() && other.x <= right() && y <= other.top() && other.y <= top();
    }
    Rect intersection(const Rect& other) const {
        const float left = std::max(x, other.x), bottom = std::max(y, other.y);
        return {left, bottom, std::max(0.0f, std::min(right(), other.right()) - left),
                std::max(0.0f, std::min(top(), other.top()) - bottom)};
    }
    // The smallest rectangle that contains both rectangles.
    Rect united(const Rect& other) const {
        const float left = std::min(x, other.x), bottom = std::min(y, other.y);
        return {left, bottom, std::max(right(), other.right()) - left, std::max(top(), other.top()) - bottom};
    }
};

struct Color {
    std::uint8_t red = 255, green = 255, blue = 255;
    bool operator==(const Color&) const = default;
};

// x' = a x + c y + tx, y' = b x + d y + ty
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Point apply(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // The smallest upright rectangle around the transformed `rect`.
    Rect apply(const Rect& rect) const {
        const Point p[] = {apply(Point{rect.x, rect.y}), apply(Point{rect.right(), rect.y}),
                           apply(Point{rect.x, rect.top()}), apply(Point{rect.right(), rect.top()})};
        const auto [left, right] = std::minmax({p[0].x, p[1].x, p[2].x, p[3].x});
        const auto [bottom, top] = std::minmax({p[0].y, p[1].y, p[2].y, p[3].y});
        return {left, bottom, right - left, top - bottom};
    }
    // Returns the transform that applies `inner` first, then `*this`.
    Transform operator*(const Transform& inner) const {
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    // A scale of 0 has no inverse: every point is then mapped far away, so that no touch hits the node.
    Transform inverse() const {
        constexpr float kNowhere = 1e30f;
        const float determinant = a * d - b * c;
        if (determinant == 0)
            return {0, 0, 0, 0, kNowhere, kNowhere};
        const float f = 1 / determinant;
        return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
    }
};

}  // namespace engine
