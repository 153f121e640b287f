#pragma once

#include <map>

#include "engine/draw/Gpu.h"
#include "engine/files/Resources.h"
#include "engine/math/Geometry.h"

/// A picture that can be drawn, smoothly at any size. It needs no display until it first is.
class Texture final : public Asset {
public:
    explicit Texture(Bitmap bitmap) : _bitmap(std::move(bitmap)) {}

    /// A .png or .jpg file of the resources.
    static Ref<Texture> Load(const String& path);

    /// From the content of a PNG or JPEG file; none, without a word, for anything else.
    static Ref<Texture> Decode(const Bytes& bytes);

    /// One for `OffScreen` to draw into, of at least one pixel. It has no bitmap, and shows nothing at first.
    static Ref<Texture> CreateTarget(int width, int height);
    bool IsTarget() const { return _targetWidth > 0; }

    /// Textures by name, for those who show one and do not know its maker. They are not kept alive; none if unknown.
    static Ref<Texture> GetGlobal(const String& name);
    static void SetGlobal(const String& name, const Ref<Texture>& texture);

    /// In pixels.
    int GetWidth() const { return IsTarget() ? _targetWidth : _bitmap.GetWidth(); }
    int GetHeight() const { return IsTarget() ? _targetHeight : _bitmap.GetHeight(); }
    Vector2 GetSize() const { return {float(GetWidth()), float(GetHeight())}; }

    const Bitmap& GetBitmap() const { return _bitmap; }

    /// The pixels for changing or replacing, until the texture is next drawn.
    Bitmap& ChangeBitmap();

private:
    friend class Internal::Gpu;

    struct Copy {
        Internal::GpuTexture onGpu;
        bool isCurrent = false;
    };

    Bitmap _bitmap;
    int _targetWidth = 0;
    int _targetHeight = 0;
    std::map<int, Copy> _copies; // by the number of times that the size is halved
};
