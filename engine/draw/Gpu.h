#pragma once

#include <memory>
#include <span>

#include "engine/draw/Bitmap.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;
class Texture;

namespace Internal {

struct Batch;

/// A texture in the graphics processor's memory. It expires when its `Gpu` goes.
class GpuTexture {
public:
    GpuTexture() = default;
    GpuTexture(const std::shared_ptr<SDL_Renderer>& renderer, int access, int width, int height);

    /// Null when there is none, or no longer.
    SDL_Texture* Get() const { return _texture.get_deleter().renderer.expired() ? nullptr : _texture.get(); }
    bool Holds(int width, int height) const;

private:
    struct Release {
        void operator()(SDL_Texture* texture) const;

        std::weak_ptr<SDL_Renderer> renderer;
    };

    std::unique_ptr<SDL_Texture, Release> _texture;
};

/// The graphics processor, as it draws for one window.
class Gpu {
public:
    /// Throws an `Error` when the window cannot be drawn to.
    Gpu(SDL_Window* window, bool waitsForRefresh);

    /// Draws a frame of the given size and shows it stretched over the window.
    void Show(std::span<const Batch> batches, int width, int height);

    /// Draws a frame of the given size where nobody sees it, and reads it back.
    Bitmap Capture(std::span<const Batch> batches, int width, int height);

    /// Replaces all that a target shows.
    void DrawInto(Texture& target, std::span<const Batch> batches);

private:
    void DrawAside(GpuTexture& target, std::span<const Batch> batches, int width, int height);
    void Draw(std::span<const Batch> batches);
    SDL_Texture* Upload(const Batch& batch);

    std::shared_ptr<SDL_Renderer> _renderer;
    int _longestSide = 0; // of a texture
    GpuTexture _aside;
};

} // namespace Internal
