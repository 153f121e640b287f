#pragma once

#include <array>

#include "engine/draw/Sprite.h"

enum class Blend {
    Normal,
    Additive, // only brightens, as light does
    Multiply, // only darkens, as tinted glass does
};

struct Vertex {
    Vector2 position;
    Vector2 uv; // (0, 0) is the texture's top left corner, (1, 1) its bottom right one
    Color color;
};

namespace Internal {

/// Triangles that the graphics processor draws in one go. Its pixels count from the top left.
struct Batch {
    struct Corner {
        Vector2 position;
        Vector2 uv;
        std::array<uint8_t, 4> rgba; // alpha is multiplied in; what adds light has none
    };

    Ref<Texture> texture;
    int halvings = 0; // of the texture's size
    bool multiplies = false;
    Rect clip;
    std::vector<Corner> corners;
    std::vector<int> indices;
};

/// Where a graphic lands on the screen.
struct Placement {
    Matrix localToScreen;
    Rect rect;  // the object's, in its own space
    Rect clip;  // in whole pixels of the screen
    Color tint; // of the controls above; it holds whatever tint the graphic chooses

    /// The part of the clip that a local rectangle leaves; around it, if it is turned.
    Rect ClipTo(Rect localRect) const;
};

} // namespace Internal

/// What one graphic paints with, in its object's own space. Both sides of a triangle show, and what cannot be seen
/// is dropped.
class Painter {
public:
    Painter(std::vector<Internal::Batch>& batches, const Internal::Placement& placement);

    /// The object's rectangle.
    Rect GetRect() const { return _placement.rect; }

    /// How many pixels of the screen one unit covers, along the axis on which that is more.
    float GetPixelsPerUnit() const;

    /// The nearest point that lies on a corner of the screen's pixels.
    Vector2 SnapToPixel(Vector2 point) const;

    /// For sparing the work on what is off the screen or clipped away.
    bool CanSee(Rect area) const;

    // These hold for what the graphic paints afterwards. Tint and blend start as the graphic's own.
    void SetTint(Color tint) { _tint = tint; }
    void SetBlend(Blend blend) { _blend = blend; }
    void ClipTo(Rect area) { _placement.clip = _placement.ClipTo(area); }

    /// Three indices make a triangle. Without a texture the colours alone are drawn.
    /// Throws `IndexOutOfRange` for an index that has no vertex.
    void DrawTriangles(const Ref<Texture>& texture, std::span<const Vertex> vertices, std::span<const int> indices);

    /// `part` is in texture coordinates.
    void DrawTexture(const Ref<Texture>& texture, Rect area, Rect part = {0, 0, 1, 1}, Color color = Color::White);
    void DrawSprite(const Sprite& sprite, Rect area, Color color = Color::White);
    void FillRect(Rect area, Color color = Color::White);

private:
    Internal::Batch::Corner ToCorner(const Vertex& vertex) const;
    Internal::Batch& BatchFor(const Ref<Texture>& texture, int halvings);

    std::vector<Internal::Batch>& _batches;
    Internal::Placement _placement;
    float _screenHeight;
    Color _tint;
    Blend _blend = Blend::Normal;
};
